#pragma once

#include <QString>

class QWidget;

/// What the client asks of the desktop itself.
class MacControl
{
public:
    /// Whether another client runs with these settings. If not, this process is the one client until it ends.
    static bool isAppRunning();
    /// The next one may start, although this process still shows something.
    static void letNextRun();

    /// Starts the client that lies beside this program. One that still runs would only be raised.
    static void restartApp();
    /// Has it started once this process has ended, however long that takes. It finds this link.
    static void restartAfterEnd(const QString& link);
    /// The link that the client was started with, or that the one before it left. It may hold secrets, so it disappears
    /// from where others could read it.
    static QString takeLink(int argc, char** argv);

    /// Starts a visit to another service, which outlives this process. Neither the link nor the settings stand where
    /// others could read them. False when it can't be started.
    static bool startVisit(const QString& link, const QByteArray& settings);
    /// The settings that this process was started with as a visit; empty at home. No program that it starts finds them.
    static QByteArray takeVisit();
    /// As a visit: its meeting is over, and the user may go to another one, however long this process still takes.
    static void leaveVisit();

    /// Starts the program when the user signs in to the computer, or no longer does.
    static void setAutoStart(const QString& program, bool enable);

    /// Whether the computer is connected to any network. QOR_ASSUME_NETWORK in the environment makes it true, for a
    /// service on this very machine.
    static bool isNetworkAvailabel();

    static void showMiniSize(QWidget* window);
    /// Counts as a move of the mouse, once.
    static void keepDisplayAwake();

    // The window manager draws the frames here, and there is no badge to write on.
    static void setFrameLessWindowForMac(QWidget*) {}
    static void setMoveWindowForMac(QWidget*) {}
    static void setMoveAndResizeWindowForMac(QWidget*) {}
    static void setWindowModality(QWidget*) {}
    static void setDockTitle(const QString&) {}
};
