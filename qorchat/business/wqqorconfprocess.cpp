#include "business/wqqorconfprocess.h"

#include "confsdk_names.h"

WqQorConfProcess::WqQorConfProcess(QObject* parent)
    : QObject(parent)
{
}

/// The reply tells nothing that the client needs.
void WqQorConfProcess::confSyncdata(const QString&, bool)
{
    addDeal(QORCLOUD::CONF::SYNCDATA, [](const QJsonObject&) {});
}
