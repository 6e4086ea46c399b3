#pragma once

#include "qorchat/workmananger.h"

/// A visit to another service: the client as a guest there, for one meeting. It has a process and folders of its own,
/// so that the service can take, send or change nothing of the user's, and it ends with its meeting or when that comes
/// to nothing. It has no login window and no tray icon, doesn't look for updates, and never starts anew.
///
/// At home, start() begins one. Its process makes a Visit in place of the WorkMananger, and gives it the link.
class Visit : public WorkMananger
{
    Q_OBJECT

public:
    Visit();

    /// With the user's language, devices and guest's name. False when it can't be started.
    static bool start(const JoinLink& link);
    /// Keeps what start() gave it. Before anything else is read.
    static void takeSettings(const QByteArray& settings);

    /// Why it is over. Empty when the user knows it.
    QString reason() const { return m_reason; }

    /// Whoever would be back there has ended his visit.
    void showLogin() override;

public slots:
    /// The first is its own.
    void slot_onJoinConfFromWeb(const QString& url) override;
    void slot_onLogout(bool, const QString&) override;
    void slot_onCommonResult(const QString& status, const QString& msg) override;
    void slot_onCommonResultMsgbox(const QString&, const QString& msg) override;

protected:
    void startLater() override;
    void showWindow(bool show) override;
    void onGuestRefused(const QString&, const QString& text) override;

private:
    void onStarted(int result);
    void end(const QString& reason);

    QString m_link;
    QString m_reason;
    bool m_isInMeeting = false;
    bool m_isOver = false;
};
