#pragma once

#include <QObject>

/// The business facade: the one object through which the client reaches the service.
class WqQorUIInterface : public QObject
{
    Q_OBJECT

signals:
    // What became of a setting of the user's profile.
    void sig_onProfileSetLang(bool ok, QString lang);
    void sig_onProfileSetAutoLog(bool ok, bool autoLogin);
    void sig_onProfileSetMeetingAskVoice(bool ok, bool meetingAskVoice);
};
