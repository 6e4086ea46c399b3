#pragma once

#include <QObject>

/// The settings that the server keeps for the user.
class WqQuivvelProfile : public QObject
{
    Q_OBJECT

public:
    explicit WqQuivvelProfile(QObject* parent = nullptr)
        : QObject(parent)
    {
    }

    /// There are no defaults to write.
    void writeDefault() {}

    QString getLang() const { return m_lang; }
    void setLang(const QString& value) { m_lang = value; }
    bool getAutoLogin() const { return m_autoLogin; }
    void setAutoLogin(bool value) { m_autoLogin = value; }
    /// A meeting asks about sound when the user joins.
    bool getMeetingAskVoice() const { return m_meetingAskVoice; }
    void setMeetingAskVoice(bool value) { m_meetingAskVoice = value; }

private:
    QString m_lang;
    bool m_autoLogin = true;
    bool m_meetingAskVoice = true;
};
