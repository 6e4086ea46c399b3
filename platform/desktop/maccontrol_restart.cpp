// Apart from the rest, so that the relauncher needs neither windows nor the network.

#include "maccontrol.h"

#include "instance.h"

#include <cstring>
#include <QCoreApplication>
#include <QDebug>
#include <QProcess>

namespace {

/// The environment belongs to the user alone, and arguments to everybody.
constexpr char LEFT_LINK[] = "QOR_LEFT_LINK";
constexpr char VISIT[] = "QOR_VISIT";

/// Gives the process's id, or 0 when it can't be started.
qint64 startBeside(const QString& name, const QStringList& arguments, const QMap<QString, QString>& secrets = {})
{
    QProcess process;
    process.setProgram(QCoreApplication::applicationDirPath() + '/' + name);
    process.setArguments(arguments);
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    for (const QString& secret : secrets.keys()) {
        environment.insert(secret, secrets[secret]);
    }
    process.setProcessEnvironment(environment);
    qint64 id = 0;
    if (!process.startDetached(&id)) {
        qCritical() << "can't start" << process.program();
        return 0;
    }
    return id;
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
    return beginVisit([&] {
        return startBeside("Qorcloud", {}, {{LEFT_LINK, link}, {VISIT, QString::fromUtf8(settings)}});
    });
}

QByteArray MacControl::takeVisit()
{
    const QByteArray settings = qgetenv(VISIT);
    qunsetenv(VISIT);
    return settings;
}
