/*
 * Handles requests to the desktop: one client at a time, starting at sign-in, network state,
 * windows and the screen saver. isAppRunning() takes a process-wide lock that letNextRun()
 * releases. Failures to lock or to write the sign-in entry are only logged.
 */
#include "maccontrol.h"

#include "networkfact.h"

#include "instance.h"

#include <algorithm>
#include <QDebug>
#include <QDir>
#include <QNetworkInterface>
#include <QProcess>
#include <QSaveFile>
#include <QStandardPaths>
#include <QWidget>

namespace {

/// A word of the "Exec" of a desktop entry: quoted there, and escaped once more as any text of the file.
QString quoted(const QString& word)
{
    // The file's own escaping is undone before that of the quotes, so a dollar sign needs two
    // backslashes before it and a backslash becomes four. A percent sign is doubled, else it would
    // begin a field code: 50% becomes "50%%".
    QString text;
    for (const QChar character : word) {
        if (character == '%') {
            text += '%';
        } else if (QString("\"`$").contains(character)) {
            text += "\\\\";
        } else if (character == '\\') {
            text += "\\\\\\";
        }
        text += character;
    }
    return '"' + text + '"';
}

InstanceLock& ownLock()
{
    static auto& lock = *new InstanceLock;
    return lock;
}

} // namespace

bool MacControl::isAppRunning()
{
    const InstanceLock::Result result = ownLock().take();
    if (result == InstanceLock::Failed) {
        qCritical() << "can't lock" << instanceNames().lockFile;
    }
    // A failed lock is logged and counts as "no other client", so it doesn't stop the start.
    return result == InstanceLock::Held;
}

void MacControl::letNextRun()
{
    ownLock().release();
}

void MacControl::setAutoStart(const QString& program, bool enable)
{
    const QString folder = QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/autostart";
    QDir().mkpath(folder);
    QSaveFile entry(folder + "/qorcloud.autorun.desktop");
    // The desktop's own environment doesn't name it.
    const QString authority = qEnvironmentVariable("SSL_CERT_FILE");
    const QString before = authority.isEmpty() ? QString() : "env " + quoted("SSL_CERT_FILE=" + authority) + ' ';
    // Switching off writes Hidden=true and keeps the file. QSaveFile replaces the old entry only
    // in commit(), so a failed write leaves that one intact.
    const QString text = "[Desktop Entry]\nType=Application\nName=Qorcloud\nExec=" + before + quoted(program) +
                         "\nHidden=" + (enable ? "false" : "true") + '\n';
    if (!entry.open(QIODevice::WriteOnly) || entry.write(text.toUtf8()) < 0 || !entry.flush() || !entry.commit()) {
        qCritical() << "can't write" << entry.fileName() << entry.errorString();
    }
}

bool MacControl::isNetworkAvailabel()
{
    // Never destroyed: another thread may still ask while the process ends.
    static auto& hasNetwork = *new NetworkFact<bool>([] {
        const QList<QNetworkInterface> networks = QNetworkInterface::allInterfaces();
        // A running interface without an address doesn't count.
        return std::any_of(networks.begin(), networks.end(), [](const QNetworkInterface& network) {
            const auto flags = network.flags();
            return flags.testFlag(QNetworkInterface::IsRunning) && !flags.testFlag(QNetworkInterface::IsLoopBack) &&
                   !network.addressEntries().isEmpty();
        });
    });
    return hasNetwork.get() || qEnvironmentVariableIsSet("QOR_ASSUME_NETWORK");
}

void MacControl::showMiniSize(QWidget* window)
{
    window->showMinimized();
}

void MacControl::keepDisplayAwake()
{
    // Detached, so nothing waits for it; callers repeat it to keep the display on.
    QProcess::startDetached("xdg-screensaver", {"reset"});
}
