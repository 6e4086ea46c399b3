#pragma once

#include "dataDef/wqupdateinfo.h"

#include <QObject>

class QWidget;
enum class Need : int; // business/sessionneeds.h

/// Why somebody asks whether a meeting runs.
enum g_checkConfRunnningType {
    CHECK_BEFORE_INSTALL = 0,
    CHECK_BEFORE_LOGOUT = 1, ///< Also after the language was changed.
    CHECK_BEFORE_QUIT = 2
};

/// What the signal hub (WqConnectManager) has to do with the program itself: signing in, windows, updates. Most sources
/// need no more of it, and so aren't compiled again for each new request.
class AppSignals : public QObject
{
    Q_OBJECT

public:
    /// The hub: the same object as WqConnectManager::Instance().
    static AppSignals* Instance();

signals:
    // Signing in and out, and the program's life.
    void sig_login(QString name, QString pass, QString server, QString tid);
    void sig_loginByToken(QString token, QString tid);
    void sig_loginByGuest(QString name, QString dial, QString zak);
    void sig_loginBySALM(QString server, QString token);
    void sig_toLoginBySaml(QString token);
    void sig_switchAccount();
    void sig_restart();
    void sig_logout();
    void sig_quit();
    void sig_aboutToQuit();
    void sig_checkConfRunning(g_checkConfRunnningType type);
    void sig_onCheckConfRunning(g_checkConfRunnningType type);
    void sig_onMyinfoOK();
    void sig_sdkInitRet(int code);
    void sig_sdkInitSucceed();
    void sig_switchModel(QString model);
    void sig_joinConfFromWeb(QString url);
    void sig_serverConnectedStatusChanged(bool connected);
    void sig_networkConnectedStatusChanged(bool connected);
    void sig_networkAvailable();
    void sig_networkUnavailable();
    /// The user opens a page or a form: what the session still lacks is asked for at once.
    void sig_askMissing();
    /// To what, SessionNeeds::state() tells.
    void sig_needChanged(Need need);

    // Windows and navigation.
    void sig_ctrlJumpPage(int nTitleIndex = -1, int nMainIndex = -1, int nChildIndex = -1);
    void sig_showMainWgt(bool bFlag = true);
    void sig_showSetting(int page);
    void sig_showAbout();
    void sig_showUploadLogWgt();
    void sig_showCreateConferenceWgt();
    void sig_showJoinConferenceWgt();
    void sig_showJoinConferenceWgtByConfNumber(QString number);
    void sig_closeJoinConfDlgs();
    void sig_showPersonInfoEdit();
    void sig_showSearchFriendWgt(QString classification);
    void sig_showCreateGroupWgt(QString classification);
    void sig_showDepartment(QStringList path, QString personId);
    void sig_setCurrentItem(QString id);
    void sig_clearSeachText();
    void sig_updateNewFriendRedPoint(bool flag);
    void sig_showLoadingIndicator();
    void sig_hideLoadingIndicator();
    void sig_openConfSettingPage(bool open);
    void sig_setTrayIconFlicker(bool state);
    void sig_showRedDot();
    void sig_cardStatus(bool state);
    void sig_beginScreenShot(QWidget* pRecvWgt = nullptr);
    void sig_updateHotKey(QString key, QString value);
    void sig_NSLeftMouseDown();

    // The external command interface.
    void sig_invoke(QString action, QString parameters);
    void sig_createConference(int memberCount, int duration);
    void sig_inviteConferenceMember(QStringList ids);
    void sig_createConferenceT(int memberCount, int duration);
    void sig_inviteConferenceMemberT(QStringList ids);

    // Software update.
    void sig_getUpdateInfo(QString platform, QString platformVersion, QString version, QString updateDirPath);
    void sig_getUpdateInfoBeforelogin(QString platform, QString platformVersion, QString version,
                                      QString updateDirPath);
    void sig_onGetUpdateInfo(QString updateNecessity, bool pkgExist, QString latestVersion);
    void sig_getUpdateMode(QString getUpdatePkgMsgID);
    void sig_onGetUpdateMode(WqUpdateInfo info);
    void sig_checkUpdate(bool tipAfterCheck, bool manualTrigger);
    void sig_noUpdateOrSkipUpdate();

    // Avatars.
    void sig_onAvatarOk();
    void sig_onDownloadAvatar(QString userId, QString localPath);
    void sig_onDownloadAvatarError(QString userId, QString localPath);

    // Whiteboard.
    void sig_createOneWhiteboard(QString title, QString rid);
    void sig_openOneWhiteboard(QString title, QString rid, QString wbid, QString msgId);
    void sig_prepareSendWhiteboardCard(QString wbid, QString rid);

protected:
    explicit AppSignals(QObject* parent)
        : QObject(parent)
    {
    }
};

Q_DECLARE_METATYPE(g_checkConfRunnningType)
