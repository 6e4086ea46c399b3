#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "logic/wqconfctrl.h"

#include <gtest/gtest.h>
#include <QMetaMethod>

namespace {

/// Qt drops a signal between threads when a parameter isn't registered under the name that the signal uses.
TEST(MetaTypes, coverEverySignal)
{
    for (const QMetaObject* type : {&AppSignals::staticMetaObject, &WqConnectManager::staticMetaObject,
                                    &WqConfCtrl::staticMetaObject, &WqAppContext::staticMetaObject}) {
        for (int i = type->methodOffset(); i < type->methodCount(); ++i) {
            const QMetaMethod method = type->method(i);
            for (const QByteArray& parameter : method.parameterTypes()) {
                // A reference can't cross threads, and a pointer may only within one.
                const bool crosses = !parameter.endsWith('&') && !parameter.endsWith('*');
                EXPECT_TRUE(!crosses || QMetaType::type(parameter)) << method.methodSignature().data();
            }
        }
    }
}

} // namespace
