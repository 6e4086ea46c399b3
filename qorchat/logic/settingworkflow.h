#pragma once

#include "avsdk.h"

#include <QList>
#include <QObject>
#include <QRect>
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
    /// The client's own hot keys never reach a window, so they rest while others are recorded.
    void letHotKeysRest(bool rest);

    // Microphone, speaker, camera and options of the meeting engine. A result of 0 is good, and without an engine it is
    // -1.
    QList<QORCLOUD::DeviceInfo> getMicphoneList() const;
    QList<QORCLOUD::DeviceInfo> getSpeakerList() const;
    QList<QORCLOUD::DeviceInfo> getCameraList() const;
    /// The name of the stored device, which the engine then uses too; where that is gone, of the one in use, which is
    /// stored.
    QString getSelectedMicphone();
    QString getSelectedSpeaker();
    QString getSelectedCamera();
    /// Stored only when the engine takes it.
    int setMicphoneDevice(const QString& id, const QString& name);
    int setSpeakerDevice(const QString& id, const QString& name);
    int setCameraDevice(const QString& id, const QString& name);
    int micphoneTest(bool start);
    int micphonePlay(bool start);
    int speakerTest(bool start);
    int cameraTest(bool start);
    int setVideoPreviewParentWnd(void* window, const QRect& area);
    /// Volumes are from 0 to 100, and live in the engine.
    int getMicVolume(float& volume) const;
    int setMicVolume(float volume);
    int getSpeakerVolume(float& volume) const;
    int setSpeakerVolume(float volume);

    void setEnableAutoAdjustMic(bool enable);
    bool getEnableAutoAdjustMic();
    void setEnableHDVideo(bool enable);
    bool getEnableHDVideo();
    void setEnableHardwareEncode(bool enable);
    bool getEnableHardwareEncode();
    /// Hands the engine the stored choices of automatic microphone level and HD video.
    void applyMediaOptions();
    // How one joins a meeting. They are the engine's own while its interface is in use, and stored for its next start.
    void setConfMuteMic(bool mute);
    bool getConfMuteMic();
    void setConfMuteCamera(bool mute);
    bool getConfMuteCamera();
    /// Copies these two: above 0 from the file to the engine, below 0 back.
    void syncAVconfig(int direction);
    /// By its place in the engine's list. Nothing is stored.
    int choseEncoder(int encoder);
    /// Hands an engine that has just started all that is stored for it: it remembers nothing itself.
    void restoreEquipment();
    void restoreDevices();

    void setCurVersion(const QString& version);
    /// The program's own version.
    QString getCurVersion();

    // The proxy. Its type is "None" or "Http".
    void setProxyType(const QString& type);
    QString getProxyType();
    void setProxyHostName(const QString& host);
    QString getProxyHostName();
    void setProxyPort(int port);
    int getProxyPort();
    void setProxyUser(const QString& user);
    QString getProxyUser();
    /// The keyring holds it, or else the memory until the program ends. Both wait for the keyring: not for the GUI
    /// thread.
    void setProxyPassword(const QString& password);
    QString getProxyPassword();

private slots:
    // Not used by the client itself.
    /// No installer is taken from an address that is merely named: the upgrade controller asks the service.
    void slot_onGetUpdateInfo(bool force, bool matching, const QString& downloadAdress);

private:
    using SetDevice = int (SettingWorkflow::*)(const QString& id, const QString& name);
    QString selectedDevice(const char* key, const QList<QORCLOUD::DeviceInfo>& devices, SetDevice set);
    int storeDevice(const char* key, const QString& id, int result);
    void setKeys(const QString& key, const QString& keys);

signals:
    void sig_onMicSpkVolumeChange(int micVolume, int spkVolume);
    // Of the download manager's downloads; a failure isn't told.
    void sig_downloadProgress(qint64 bytesReceived, qint64 bytesTotal);
    void sig_onDownLoadFinished(bool ret, QString sName);
};
