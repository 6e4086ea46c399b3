/*
 * Keeps the user's settings in an INI file and tells the client of changes. The named getters and
 * setters go through getSettingValue() and setSettingValue(), which address a value as group/key.
 * The first read without a file writes the whole set of defaults and marks the first run. Setters
 * whose change must take effect at once also emit a signal of the hub or call the system. Besides
 * that, the object relays volume and download signals to its own listeners.
 */
#include "logic/settingworkflow.h"

#include "common/appsignals.h"
#include "common/settingsfile.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "common/wqsysteminfo.h"
#include "logic/wqconfctrl.h"
#include "logic/wqdownloadmgr.h"
#include "maccontrol.h"

#include <QCoreApplication>
#include <QDebug>
#include <QDir>

namespace {

// Used both for the new file and as the getters' fallbacks, so the two cannot drift apart.
const char SEND_KEYS[] = "Enter";
const char SCREENSHOT_KEYS[] = "Ctrl+Alt+O";
const char SHOW_HIDE_KEYS[] = "Ctrl+Alt+I";

SettingsFile file()
{
    return SettingsFile(SettingsFile::pathOf("Setting.ini"), "UTF-8");
}

QString systemLanguage()
{
    return QString::number(WqConfigMgr::systemLang());
}

} // namespace

SettingWorkflow::SettingWorkflow(QObject* parent)
    : QObject(parent)
{
    // Volume reports are emitted on the engine's thread. Queued, they are passed on in the thread
    // of this object instead.
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onMicSpkVolumeChange, this,
            &SettingWorkflow::sig_onMicSpkVolumeChange, Qt::QueuedConnection);
    connect(WqDownloadMgr::Instance(), &WqDownloadMgr::sig_downloadProgress, this,
            &SettingWorkflow::sig_downloadProgress, Qt::QueuedConnection);
    connect(
        WqDownloadMgr::Instance(), &WqDownloadMgr::sig_onDownLoadFinished, this,
        [this](bool ret, const QString& sName) {
            // Listeners of this object hear of successful downloads only; a failed one ends here.
            if (ret) {
                emit sig_onDownLoadFinished(true, sName);
            }
        },
        Qt::QueuedConnection);
}

void SettingWorkflow::setSettingValue(const QString& group, const QString& key, const QVariant& value)
{
    file().write(group + '/' + key, value);
}

QVariant SettingWorkflow::getSettingValue(const QString& group, const QString& key, const QVariant& defaultValue)
{
    // Has to come before the read, which then finds the defaults just written.
    if (!file().exists()) {
        initSetting();
    }
    const QVariant value = file().value(group + '/' + key);
    if (value.isValid()) {
        return value;
    }
    // The fallback is stored as well, so the file keeps it: a different default in a later call no
    // longer has an effect on this key.
    setSettingValue(group, key, defaultValue);
    return defaultValue;
}

void SettingWorkflow::initSetting()
{
    // Without a context the mark is left out, but the file is still written.
    if (WqAppContext* context = appContext()) {
        context->setIsFirstRun(true);
        qDebug() << "initSetting"
                 << "SetIsFirstRun = True";
    }
    // The keys must match the group and key texts of the getters: "General" and "AutoRun" are read
    // as "General/AutoRun".
    file().write({
        {"General/MultiLanguage", systemLanguage()},
        {"General/AutoRun", false},
        {"General/NewMsgMute", false},
        {"General/NewCallMute", false},
        {"Equipment/MicphoneDevice", "0"},
        {"Equipment/SpeakerDevice", "0"},
        {"Equipment/CameraDevice", "0"},
        {"Equipment/EnableAutoAdjustMic", false},
        {"Equipment/EnableHDVideo", true},
        {"Equipment/EnableHardwareEncode", true},
        {"Equipment/ConfMuteMic", true},
        {"Equipment/ConfMuteCamera", true},
        {"Shortcuts/ScSendMsg", SEND_KEYS},
        {"Shortcuts/ScScreenShot", SCREENSHOT_KEYS},
        {"Shortcuts/ScShowHide", SHOW_HIDE_KEYS},
        {"About/CurVersion", "1.0.0.0"},
        {"About/NewVersion", "1.0.0.1"},
        {"About/VersionDescribe", "bug fix"},
        {"Proxy/Type", "None"},
        {"Proxy/HostName", ""},
        {"Proxy/Port", 0},
        {"Proxy/User", ""},
        {"Proxy/Password", ""},
    });
}

void SettingWorkflow::setMultiLanguage(const QString& language)
{
    setSettingValue("General", "MultiLanguage", language);
    WqConfigMgr().setAppLang(language);
    emit AppSignals::Instance()->sig_checkConfRunning(CHECK_BEFORE_LOGOUT);
}

QString SettingWorkflow::getMultiLanguage()
{
    const QString language = systemLanguage();
    // The system's language is returned in any case; the stored value is merely brought into line
    // with it.
    if (getSettingValue("General", "MultiLanguage", language).toString() != language) {
        setSettingValue("General", "MultiLanguage", language);
    }
    return language;
}

void SettingWorkflow::setAutoRun(bool enable)
{
    setSettingValue("General", "AutoRun", enable);
    // getAutoRun() reads the stored value and doesn't ask the system, so both have to be set
    // together.
    MacControl::setAutoStart(QDir::toNativeSeparators(QCoreApplication::applicationFilePath()), enable);
}

bool SettingWorkflow::getAutoRun()
{
    return getSettingValue("General", "AutoRun", false).toBool();
}

void SettingWorkflow::setNewMsgMute(bool mute)
{
    setSettingValue("General", "NewMsgMute", mute);
}

bool SettingWorkflow::getNewMsgMute()
{
    return getSettingValue("General", "NewMsgMute", false).toBool();
}

void SettingWorkflow::setNewCallMute(bool mute)
{
    setSettingValue("General", "NewCallMute", mute);
}

bool SettingWorkflow::getNewCallMute()
{
    return getSettingValue("General", "NewCallMute", false).toBool();
}

void SettingWorkflow::setKeys(const QString& key, const QString& keys)
{
    setSettingValue("Shortcuts", key, keys);
    // Sent after storing, so that a slot which reads the setting directly gets the new keys.
    emit AppSignals::Instance()->sig_updateHotKey(key, keys);
}

void SettingWorkflow::setScSendMsg(const QString& keys)
{
    setKeys("ScSendMsg", keys);
}

QString SettingWorkflow::getScSendMsg()
{
    return getSettingValue("Shortcuts", "ScSendMsg", SEND_KEYS).toString();
}

void SettingWorkflow::setScScreenShot(const QString& keys)
{
    setKeys("ScScreenShot", keys);
}

QString SettingWorkflow::getScScreenShot()
{
    return getSettingValue("Shortcuts", "ScScreenShot", SCREENSHOT_KEYS).toString();
}

void SettingWorkflow::setScShowHide(const QString& keys)
{
    setKeys("ScShowHide", keys);
}

QString SettingWorkflow::getScShowHide()
{
    return getSettingValue("Shortcuts", "ScShowHide", SHOW_HIDE_KEYS).toString();
}

void SettingWorkflow::letHotKeysRest(bool rest)
{
    auto* const hub = AppSignals::Instance();
    // An empty text stands for no keys. The stored settings stay untouched, so ending the rest
    // brings back the user's own choice. The keys for sending a message are not affected.
    emit hub->sig_updateHotKey("ScScreenShot", rest ? QString() : getScScreenShot());
    emit hub->sig_updateHotKey("ScShowHide", rest ? QString() : getScShowHide());
}

void SettingWorkflow::setCurVersion(const QString& version)
{
    setSettingValue("About", "CurVersion", version);
}

QString SettingWorkflow::getCurVersion()
{
    // Taken from the running program, so what setCurVersion() stores has no influence on it.
    return WqSystemInfo::Instance()->getAppVersion();
}

void SettingWorkflow::slot_onGetUpdateInfo(bool, bool, const QString&)
{
    // The arguments received are not used; the hub's signal goes out with the same two values each
    // time.
    emit AppSignals::Instance()->sig_checkUpdate(true, true);
}
