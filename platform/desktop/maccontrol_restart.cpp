// Apart from the rest, so that the relauncher needs neither windows nor the network.

#include "maccontrol.h"

#include "instance.h"

#include <cstring>
#include <fcntl.h>
#include <QCoreApplication>
#include <QDebug>
#include <QProcess>
#include <unistd.h>
#include <utility>

namespace {

/// The environment belongs to the user alone, and arguments to everybody.
constexpr char LEFT_LINK[] = "QOR_LEFT_LINK";
constexpr char VISIT[] = "QOR_VISIT";
constexpr char VISIT_LOCK[] = "QOR_VISIT_LOCK";

/// What this process has inherited as a visit.
int inheritedLock = -1;

bool startBeside(const QString& name, const QStringList& arguments, const QMap<QString, QString>& secrets = {})
{
    QProcess process;
    process.setProgram(QCoreApplication::applicationDirPath() + '/' + name);
    process.setArguments(arguments);
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    for (const QString& secret : secrets.keys()) {
        environment.insert(secret, secrets[secret]);
    }
    process.setProcessEnvironment(environment);
    const bool isStarted = process.startDetached();
    if (!isStarted) {
        qCritical() << "can't start" << process.program();
    }
    return isStarted;
}

} // namespace

void MacControl::restartApp()
{
    startBeside("Qorcloud", {});
}

void MacControl::restartAfterEnd(const QString& link)
{
    startBeside("startQorcloud", {QString::number(QCoreApplication::applicationPid())}, {{LEFT_LINK, link}});
}

QString MacControl::takeLink(int argc, char** argv)
{
    QString link = qEnvironmentVariable(LEFT_LINK);
    qunsetenv(LEFT_LINK);
    for (char** argument = argv + 1; argument < argv + argc; ++argument) {
        if (std::strstr(*argument, "://")) {
            link = QString::fromUtf8(*argument);
            std::memset(*argument, 0, std::strlen(*argument));
        }
    }
    return link;
}

bool MacControl::startVisit(const QString& link, const QByteArray& settings)
{
    InstanceLock lock(instanceNames().visitLock); // From the end of this function on, the visit alone has it.
    if (lock.take() == InstanceLock::Held) {
        return false;
    }
    fcntl(lock.descriptor(), F_SETFD, 0); // Whatever else the client starts, this thread starts, too.
    return startBeside(
        "Qorcloud", {},
        {{LEFT_LINK, link}, {VISIT, QString::fromUtf8(settings)}, {VISIT_LOCK, QString::number(lock.descriptor())}});
}

QByteArray MacControl::takeVisit()
{
    const QByteArray settings = qgetenv(VISIT);
    if (!settings.isEmpty()) {
        inheritedLock = qEnvironmentVariableIntValue(VISIT_LOCK);
        fcntl(inheritedLock, F_SETFD, FD_CLOEXEC);
    }
    qunsetenv(VISIT);
    qunsetenv(VISIT_LOCK);
    return settings;
}

void MacControl::leaveVisit()
{
    if (inheritedLock >= 0) {
        close(std::exchange(inheritedLock, -1));
    }
}
