#pragma once

#include "dataDef/wqconferenceroom.h"
#include "dataDef/wqgroup.h"
#include "dataDef/wqperson.h"
#include "dataDef/wqreqfriend.h"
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

/// The client's signal hub: whoever wants work done or a window opened emits a signal here, and never needs to know who
/// answers. It lives on the GUI thread; its signals may be emitted from any thread.
class WqConnectManager : public QObject
{
    Q_OBJECT

public:
    explicit WqConnectManager(QObject* parent = nullptr);

    /// To be called first on the GUI thread. The hub lives until the process ends.
    static WqConnectManager* Instance();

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
    void sig_showGroupDetailInfo(WqGroupPtr group);
    void sig_showPersonDetailInfo(WqUserPointer person);
    void sig_showPersonInfoView(int kind, WqUserPointer person);
    void sig_showPersonInfoEdit();
    void sig_showAddFriendReqWgt(WqReqFriend request);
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

    // Provisioning, privacy links and common results.
    void sig_getConfAdvanceOptions(QString serverUItype);
    void sig_getPrivacyurl(unsigned int tag);
    void sig_onGetPrivacyurl(QJsonObject dataObj);
    void sig_onGetPrivacyurlForReport1(QJsonObject dataObj);
    void sig_onGetPrivacyurlForReport2(QJsonObject dataObj);
    void sig_onCommonResult(QString status, QString msg);

    // Avatars.
    void sig_onAvatarOk();
    void sig_onDownloadAvatar(QString userId, QString localPath);
    void sig_onDownloadAvatarError(QString userId, QString localPath);

    // Contacts, classifications, directory and devices.
    void sig_onAddressAllUser(WqAddressBookOutMap map);
    void sig_onAddressAllGroup(WqAddressBookOutMap map);
    void sig_onAddressAllNewFriendReq(WqAddressBookOutMap map);
    void sig_onDepartmentChanged();
    void sig_addressClassfication();
    void sig_groupClassfication();
    void sig_groupsetAdd(QString name);
    void sig_onGroupsetAdd(WqAddressBookPtr info);
    void sig_groupsetDel(QString setid);
    void sig_onGroupsetDel(QString setid);
    void sig_groupsetRename(QString setid, QString name);
    void sig_onGroupsetRename(QString setid, QString name);
    void sig_groupSetMove(QString groupid, QString setID);
    void sig_onGroupMove(QString userid, QString groupid);
    void sig_groupsetChangeOrder(QString setid, int order);
    void sig_onGroupsetChangeOrder(WqUserClassificationChange changes);
    void sig_addressClassfication_add(QString name);
    void sig_onAddressClassfication_add(WqAddressBookPtr entry);
    void sig_addressClassfication_del(QString setID);
    void sig_onAddressClassfication_del(QString setID);
    void sig_addressClassfication_updateName(QString setID, QString name);
    void sig_onAddressClassfication_updateName(QString setID, QString name);
    void sig_addressClassfication_move(QString userid, QString classifcationID);
    void sig_onAddressClassfication_move(QString userid, QString setid);
    void sig_addressClassfication_order(QString setID, int order);
    void sig_onAddressClassfication_order(WqUserClassificationChange changes);
    void sig_userSearchByPhone(QString userphone);
    void sig_onSearchUserInfo(WqPerson info);
    void sig_onSearchFailed(QString text);
    void sig_userDetailIinfoByUid(QString userid);
    void sig_onSearchUserInfoByID(WqPerson info);
    void sig_onUserInfoRefused(QString userid);
    void sig_addFriends(QString otherUserID, QString verifyInfo, QString setID);
    void sig_onAddFriends(WqUserPointer person);
    void sig_answerAddMe(QString userid, QString status);
    void sig_onAnswerAddMe(WqUserPointer person);
    void sig_delFriends(QString userid);
    void sig_onDelFriends(QString userid);
    void sig_delRequest(QString applicationID);
    void sig_onDelRequest(QString applicationID);
    void sig_setFriendsNote(QString userid, QString name);
    void sig_onSetFriendsNote(QString userid, QString name);
    void sig_onSetFriendsNoteUpdatePY(QString userid, QString pinyin);
    void sig_onUpdateFriendsNote(QString userId, QString name, QString pinyin);
    void sig_onOtherReq(WqReqFriendPtr request);
    void sig_onOtherAgree(WqUserPointer person);
    void sig_onOtherDel(QString uid);
    void sig_addFavorite(QString userId, QString setId);
    void sig_onAddFavorite(WqUserPointer person, QString setId);
    void sig_delFavorite(QString userId);
    void sig_onDelFavorite(QString userId);
    void sig_onUpdateFavorite(WqUserPointer person);
    void sig_getDepartment(QString departmentId);
    void sig_getDepartmentBulk(QStringList departmentIds);
    void sig_onGetDepartment(WqAddressBookOutMap map);
    void sig_onGetDepartmentUpdateTime(QString Id, qlonglong time);
    void sig_onGetCompanyInfo(QString name);
    void sig_searchDepartment(QString str);
    void sig_onSearchDepartment(QString key, WqAddressBookOutMap dataMap);
    void sig_getOperationdata(QString type, QString userid, qlonglong t);
    void sig_onGetOperationData(bool isSuccess, QString type, QJsonObject data);
    void sig_onGetDeviceList(WqAddressBookOutMap map);
    void sig_getDeviceDetails(QString deviceId);
    void sig_onGetDeviceDetails(WqPerson info);
    void sig_getDeviceBatch(QStringList deviceIDs);
    void sig_onGetDeviceBatch(WqAddressBookOutMap map);

    // Chat groups.
    void sig_groupCreate(QString name, QStringList userlist, QString setID, QString invitationType, bool encrypted);
    void sig_onGroupCreate(WqGroupPtr group);
    void sig_onGroupOKNoUsers(QString groupid, QStringList userlist);
    void sig_groupLeave(QString channelid);
    void sig_onGroupLeave(QString groupID);
    void sig_onGourpOtherQuit(QString userid, QString groupid);
    void sig_groupDel(QString groupID);
    void sig_onGroupDel(QString groupID);
    void sig_groupJoin(QString groupID, QString password);
    void sig_onGroupJoin(WqGroupPtr group);
    void sig_groupInviteUser(QString groupID, QStringList userlist);
    void sig_onGroupInviteUser(QString groupID, QStringList userIDList);
    void sig_onGroupInvited(QString userID, WqGroupPtr group);
    void sig_groupKickUser(QString roomid, QStringList userlist);
    void sig_onGroupKickUser(QString groupID, QString userID);
    void sig_onGroupKickUserSucess(QString groupId);
    void sig_onGroupKickUserFailed(QString groupId, QStringList UserList);
    void sig_onGroupKicked(QString userID, QString groupID);
    void sig_groupChangeOwner(QString groupid, QString oldOwner, QString newOwner);
    void sig_onGroupChangeOwner(QString groupid, QString CurrentOwner);
    void sig_groupChangeName(QString groupID, QString name);
    void sig_onGroupChangeName(QString groupID, QString name);
    void sig_onGroupNameChanged(QString groupID, QString name);
    void sig_groupPublicNotify(QString groupID, QString msg);
    void sig_onGroupPublicNotify(QString groupID, QString msg);
    void sig_groupInviteWay(QString groupID, QString type);
    void sig_onGroupInviteWay(QString groupID, QString type);
    void sig_groupChangeEncrypted(QString groupID, bool value);
    void sig_onGroupChangeEncrypted(QString groupID, bool value);
    void sig_groupDetail(QString groupID);
    void sig_onGroupDetail(WqGroupPtr group);
    void sig_groupGetUserofRooms(QString roomid);
    void sig_onGroupGetUserofRooms(wqUserPtrList userlist, QString groupId);
    void sig_onGroupChanged(QString groupID);

    // Whiteboard.
    void sig_createOneWhiteboard(QString title, QString rid);
    void sig_openOneWhiteboard(QString title, QString rid, QString wbid, QString msgId);
    void sig_prepareSendWhiteboardCard(QString wbid, QString rid);

    // The client itself emits none of these.
    void sig_OAuthByUrl(QString url);
    void sig_loginByGuestWithTid();
    void sig_changeStatusByConfroom(WqConferenceRoom confroom);
    void sig_setConfSettingBtnChecked(bool checked);
    void sig_showMsgTip(QString text, int kind);
    bool sig_syncDownloadExternal(QString url, QString path, QString fileName, QString paintName,
                                  bool forecDown = false);
};

Q_DECLARE_METATYPE(g_checkConfRunnningType)
