#pragma once

#include <QObject>
#include <QVariant>

/// The user's settings in "Setting.ini", shared by all accounts. No other object opens that file. It holds nothing in
/// memory: create one where it is needed.
class SettingWorkflow : public QObject
{
    Q_OBJECT

public:
    explicit SettingWorkflow(QObject* parent = nullptr);

    void setSettingValue(const QString& group, const QString& key, const QVariant& value);
    /// Stores the default where the value is missing.
    QVariant getSettingValue(const QString& group, const QString& key, const QVariant& defaultValue);
    /// Writes the first values of all settings, and marks this run as the first one.
    void initSetting();

    // General.
    /// The language number as a text. Another one ends the session, after asking when a meeting runs.
    void setMultiLanguage(const QString& language);
    QString getMultiLanguage();
    /// Starts the client when the user signs in to the computer.
    void setAutoRun(bool enable);
    bool getAutoRun();
    void setNewMsgMute(bool mute);
    bool getNewMsgMute();
    void setNewCallMute(bool mute);
    bool getNewCallMute();

    // Key sequences. The hub announces a new one.
    void setScSendMsg(const QString& keys);
    QString getScSendMsg();
    void setScScreenShot(const QString& keys);
    QString getScScreenShot();
    void setScShowHide(const QString& keys);
    QString getScShowHide();

    void setCurVersion(const QString& version);
    /// The program's own version.
    QString getCurVersion();

private:
    void setKeys(const QString& key, const QString& keys);

signals:
    void sig_onMicSpkVolumeChange(int micVolume, int spkVolume);
};
