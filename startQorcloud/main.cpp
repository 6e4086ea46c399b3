// Starts the client again: it can't do so itself while it still runs. The argument is its process id.

#include "maccontrol.h"

#include <poll.h>
#include <QCoreApplication>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

/// However long it takes: it may still have to write what the user has said.
void waitForEnd(pid_t process)
{
    pollfd end{int(syscall(SYS_pidfd_open, process, 0)), POLLIN, 0};
    while (end.fd >= 0 && poll(&end, 1, -1) < 0) {
    }
}

} // namespace

int main(int argc, char* argv[])
{
    const QCoreApplication application(argc, argv);
    waitForEnd(QCoreApplication::arguments().value(1).toInt());
    MacControl::restartApp();
    return 0;
}
