// Starts the client again: it can't do so itself while it still holds the instance lock.

#include "instance.h"
#include "maccontrol.h"

#include <QCoreApplication>
#include <QDebug>

namespace {

constexpr std::chrono::seconds OLD_CLIENT_ENDS_WITHIN{20};

} // namespace

int main(int argc, char* argv[])
{
    setApplicationIdentity();
    const QCoreApplication application(argc, argv);

    InstanceLock lock;
    if (lock.take(OLD_CLIENT_ENDS_WITHIN) == InstanceLock::Held) {
        qCritical() << "the client still runs";
        return 0;
    }
    // The new client wants it.
    lock.release();
    MacControl::restartApp();
    return 0;
}
