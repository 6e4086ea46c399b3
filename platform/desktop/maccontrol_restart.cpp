// Apart from the rest, so that the relauncher needs neither windows nor the network.

#include "maccontrol.h"

#include <cstring>
#include <QCoreApplication>
#include <QDebug>
#include <QProcess>

namespace {

/// The environment belongs to the user alone, and arguments to everybody.
constexpr char LEFT_LINK[] = "QOR_LEFT_LINK";

void startBeside(const QString& name, const QStringList& arguments)
{
    const QString program = QCoreApplication::applicationDirPath() + '/' + name;
    if (!QProcess::startDetached(program, arguments)) {
        qCritical() << "can't start" << program;
    }
}

} // namespace

void MacControl::restartApp()
{
    startBeside("Qorcloud", {});
}

void MacControl::restartAfterEnd(const QString& link)
{
    qputenv(LEFT_LINK, link.toUtf8());
    startBeside("startQorcloud", {QString::number(QCoreApplication::applicationPid())});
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
