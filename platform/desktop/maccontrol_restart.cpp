// Apart from the rest, so that the relauncher needs neither windows nor the network.

#include "maccontrol.h"

#include <QCoreApplication>
#include <QDebug>
#include <QProcess>

void MacControl::restartApp()
{
    const QString program = QCoreApplication::applicationDirPath() + "/Qorcloud";
    if (!QProcess::startDetached(program, {})) {
        qCritical() << "can't start" << program;
    }
}
