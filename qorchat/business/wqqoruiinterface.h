#pragma once

#include "common/wqconfigmgr.h"
#include "dataDef/chatmsgdata.h"
#include "dataDef/wqconfchange.h"
#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"
#include "dataDef/wqconflayout.h"
#include "dataDef/wqgroup.h"
#include "dataDef/wqlocalconfroom.h"
#include "dataDef/wqperson.h"
#include "dataDef/wqreqfriend.h"
#include "dataDef/wqupdateinfo.h"
#include "sdkmanager.h"

#include <atomic>
#include <optional>
#include <QAbstractSocket>
#include <QJsonObject>
#include <QObject>
#include <QStringList>
#include <string>

class JsonReader;
class QNetworkAccessManager;
class QNetworkReply;
class QTimer;
class SessionNeeds;
class WqAppContext;
class WqQorChannelProcess;
class WqQorConfProcess;
class WqQorConfig;
class WqQorMessageRecive;
class WqQorUserListProcess;
class WqRecentMsgProcess;

/// The business facade: the one object through which the client reaches the service. It lives on the business thread:
/// requests arrive at its slots, and results leave as its signals.
///
/// Whoever makes it gives it the context, moves it to a thread of its own and starts that, with started() connected to
/// slot_startThread(). Deleting it on another thread ends everything: the SDK, the thread, the facade.
class WqQorUIInterface : public QObject, public QORCLOUD::SDKManager::Listener
{
    Q_OBJECT

public:
    explicit WqQorUIInterface(QObject* parent = nullptr);
    /// Takes the listener away, ends the SDK's requests, and stops and joins the business thread.
    ~WqQorUIInterface() override;

    /// To be called before the thread starts.
    void setPContext(WqAppContext* context);

    void initSdkManager();
    int getBeatHeartLostCount() const;
    void setBeatHeartLostCount(int count);

    /// What an identity provider answered: a credential and its secret, or "10003" or nothing when it refused.
    void callback_oauthLogin(const QString& credentialToken, const QString& credentialSecret);
    /// The main frame is there: the session gets what it stands on. For any thread.
    void dealBaseInfo();
    /// For the processes: tells the user of a refusal, unless it only repeats one that he knows of.
    void tellRefusal(const QString& status, const QString& message);

    // For the push-event receiver, which learns what became of a chat message.
    /// Takes a message that waits for its confirmation; an empty record when there is none.
    ChatMsgData getSendMsg(const QString& msgId);
    void sendMsgFaild(const QString& msgId);

    // The SDK calls these on its threads.
    void onReply(const std::string& module, const std::string& type, const std::string& data) override;
    void onNotify(const std::string& module, const std::string& type, const std::string& data) override;

    // Not used by the client itself.
    WqAppContext* context() const;
    /// Network interfaces in use that have an address.
    static int connectedCardCounts();
    QString tokenForLogin() const;
    void checkServer() {}
    bool getShouldLogin() const;
    void setShouldLogin(bool should);
    /// Fails every message that is queued or waits.
    void sendMsgFaild();

public slots:
    // Start, timers and raw commands.
    void slot_startThread();
    void slot_timeout();
    void slot_sendMessageTimeout();
    /// The command's name stands in the "id" of its JSON text.
    void slot_sendCommand(const QString& cmd);
    void slot_switchModel(const QString& text);
    void slot_onCommond(const QString& type, const QString& data);
    void slot_onNotify(const QString& eventname, const QString& data);

    // Signing in and out, and the program's end. Each sign-in ends with one sig_onLoginStatus().
    void slot_login(const QString& username, const QString& password, const QString& server, const QString& tid);
    void slot_loginGuest(const QString& displayName, const QString& dialNumber, const QString& zak);
    void slot_loginBySALM(const QString& server, const QString& token);
    void slot_loginByToken(const QString& token, const QString& tid);
    void slot_loginByOAuthToken(const QString& name, const QString& pass);
    void slot_logout();
    void slot_restart();
    void slot_quit();
    void cleanQuitOut(bool bRestart = false);

    // Provisioning, conference options, privacy address and updates.
    void slot_getProvision();
    void slot_getConfAdvanceOptions(const QString& serverUItype);
    /// The tag decides which signal brings the address.
    void slot_getPrivacyurl(unsigned int tag);
    /// Each check ends once: with sig_onGetUpdateInfo() or, if it fails, with the hub's sig_noUpdateOrSkipUpdate().
    void slot_getUpdateInfo(const QString& platform, const QString& platformVersion, const QString& version,
                            const QString& updateDirPath);
    void slot_getUpdateInfoBeforelogin(const QString& platform, const QString& platformVersion, const QString& version,
                                       const QString& updateDirPath);
    /// The file manager tells how the package's download goes, and of a refusal, under this id.
    void slot_getUpdateMode(const QString& getUpdatePkgMsgID);

    // Chat.
    void slot_sendMessage(const ChatMsgData& msg);
    void slot_autoSendMsg();
    void slot_withdrawMessage(const QString& msgId, const QString& roomId);
    void slot_confirmMessage(qlonglong lsMsgTs, qlonglong lsMsgSeq, const QString& roomId);
    void slot_getRoomList();
    void slot_getOfflineMessage(qlonglong lsMsgTs);
    void slot_setRoomProfile(const QString& roomId, const QString& key, bool value);
    void slot_getRoomInfo(const QString& roomId);
    void slot_loadMissedMessage(const QString& roomId, qlonglong beginSeq, qlonglong endSeq);
    void slot_clickedPerson(const QString& name);
    void slot_createEncrypteSDK();

    // Meeting-room devices.
    void slot_getDeviceList();
    void slot_getDeviceDetails(const QString& deviceId);
    void slot_getDeviceBatch(const QStringList& deviceIDs);
    void deal_getDeviceList(const QString& data);
    void deal_getDeviceDetails(const QString& data);
    void deal_getDeviceBatch(const QString& data);

    // Chat groups and their classifications.
    void slot_groupClassfication();
    void slot_GroupList();
    void slot_getroomByids(const QStringList& groupIdlist);
    void deal_getRoomByids(const QString& data);
    void slot_groupCreate(const QString& name, const QStringList& userlist, const QString& setID,
                          const QString& invitationType, bool encrypted, unsigned int tag = 0);
    void slot_groupDel(const QString& groupID);
    void slot_groupJoin(const QString& groupID, const QString& password);
    void slot_groupLeave(const QString& channelid);
    void slot_groupInviteUser(const QString& groupID, const QStringList& userlist, unsigned int tag = 0);
    void slot_groupKickUser(const QString& roomid, const QStringList& userlist, unsigned int tag = 0);
    void slot_groupChangeName(const QString& groupID, const QString& name, unsigned int tag = 0);
    void slot_groupChangeEncrypted(const QString& groupID, bool value);
    void slot_groupQuivvelSetEnrollmentType(const QString& groupID, const QString& type);
    void slot_groupPublicNotify(const QString& groupID, const QString& msg, unsigned int tag = 0);
    void slot_groupDetail(const QString& groupID, unsigned int tag = 0);
    void slot_groupOwner(const QString& groupId);
    void slot_groupGetUserofRooms(const QString& roomid);
    void slot_groupGetUserofRoomsfromSearver(const QString& roomid);
    void slot_groupChangeOwner(const QString& groupid, const QString& oldOwner, const QString& newOwner,
                               unsigned int tag = 0);
    void slot_groupsetAdd(const QString& name);
    void slot_groupsetDel(const QString& setid);
    void slot_groupsetRename(const QString& setid, const QString& name);
    void slot_groupsetChangeOrder(const QString& setid, int order);
    void slot_groupSetMove(const QString& groupid, const QString& setID);

    // Contacts and their classifications.
    void slot_addressBook();
    void slot_addFriends(const QString& otherUserID, const QString& verifyInfo, const QString& setID = {},
                         unsigned int tag = 0);
    void slot_answerAddMe(const QString& userid, const QString& status);
    void slot_getAddMeList();
    void slot_delFriends(const QString& userid);
    void slot_delRequest(const QString& applicationID);
    void slot_setFriendsNote(const QString& userid, const QString& name, unsigned int tag = 0);
    void slot_addressClassfication();
    void slot_addressClassfication_add(const QString& name);
    void slot_addressClassfication_move(const QString& userid, const QString& classifcationID);
    void slot_addressClassfication_order(const QString& setID, int order);
    void slot_addressClassfication_updateName(const QString& setID, const QString& name);
    void slot_addressClassfication_del(const QString& setID);

    // The enterprise's directory, favourites and single users.
    void slot_getCompanyInfo();
    void slot_getDepartment(const QString& departmentId);
    void slot_getDepartmentBulk(const QStringList& departmentIds);
    void slot_addFavorite(const QString& userId, const QString& setId);
    void slot_delFavorite(const QString& userId);
    void slot_searchDepartment(const QString& str);
    void slot_getOperationdata(const QString& type, const QString& userid, qlonglong t);
    void slot_mySelfDetailInfo();
    void slot_userSearchByPhone(const QString& userphone, unsigned int tag = 0);
    void slot_userDetailIinfoByUid(const QString& userid);
    /// The same for an id that the user didn't choose: a failure isn't told.
    void slot_lookUpUser(const QString& userid);
    void slot_userRoleByUid(const QString& userid);

    // Scheduled conferences. Times are milliseconds since the epoch. A tag (common/requesttags.h) decides which signal
    // brings the answer.
    void slot_confSearch(qlonglong startTime, qlonglong endTime, uint count, uint offset,
                         const QString& participantID = {}, unsigned int tag = 0);
    void slot_confSearchWithLimit(qlonglong startTime, qlonglong endTime, uint count, uint offset, bool future,
                                  bool history, unsigned int tag);
    void slot_confCalendarPreview(qlonglong startTime, qlonglong endTime, const QString& participantID = {});
    void slot_confInfo(const QString& confid, const QString& startTime, unsigned int tag);
    void slot_shortConfInfo(const QString& confid, const QString& startTime, unsigned int tag);
    void slot_confUpdate(const WqConference& confinfo, unsigned int tag = 0);
    void slot_confCreate(const WqConference& confc, unsigned int tag = 0);
    void slot_confDel(const QString& confID);
    void slot_confSigning(const QString& confid, const QString& externalDeviceId, qlonglong signTime);
    void slot_confRolling(const QString& confid, const QString& externalDeviceId, bool bRolled = true);
    void slot_confDisconnectparticipant(const QString& confid, const QString& externalDeviceId);
    void slot_confExtend(const QString& confid, int minutes, const QStringList& confidList);
    /// On any thread.
    void slot_sharingConfInfo(const QString& confId, unsigned int tag);
    void slot_confTemplateDetail(const QString& confTemplateID);
    void slot_confTemplateUpdate(const WqConference& confTemplate, unsigned int tag = 0);
    void slot_confTemplateCreate(const WqConference& confTemplate);
    void slot_confTemplateDelete(const QString& confTemplateID);
    void slot_confTemplateSearch(const QString& userID);
    void slot_confPrerecord(const QString& confid, bool bRecord);

    // Meeting rooms and local rooms.
    void slot_confRoomSearch(const QString& userid);
    void slot_confRoomAvaliable(qlonglong startTime, qlonglong endTime, bool distinguish,
                                const QString& excludeconferenceid, unsigned int tag);
    void slot_confRoomAvaliableRecurr(qlonglong startTime, qlonglong endTime, qlonglong m_recurrenceStartTime,
                                      qlonglong m_recurrenceEndTime, const QString& cron, bool distinguish,
                                      const QString& excludeconferenceid, unsigned int tag);
    void slot_confRoominfo(const QString& roomid);
    void slot_confRoomupdate(const WqConferenceRoom& roomInfo);
    void slot_confRoomdel(const QString& roomid);
    void slot_confRoomChangePassWord(const QString& roomid, const QString& password);
    void slot_localConfRoomDetail(const QString& localRoomId);
    void slot_localConfRoomSearch();
    void slot_sharingConfRoomInfo(const QString& confroomId, unsigned int tag);

    // The running conference. Those that only hand a command on may be called on any thread.
    void slot_confSyncdata(const QString& deviceType, bool bExist);
    void slot_ConfControljoin(const WqConference& confinfo);
    void slot_ConfControlterminate(const QString& confid);
    void slot_ConfControlTurnAsController(const QString& confid, const QString& extDevID);
    void slot_ConfControlAddParticipant(const QString& confid, const WqUserList& userList,
                                        WqConference::NotifyType nofity);
    void slot_ConfControlmuteaudio(const QString& confid, const QString& guid, bool mute);
    void slot_ConfControlmutevideo(const QString& confid, const QString& guid, bool mute);
    void slot_ConfControlMuteaudio_local(const QString& confid, const QString& guid, bool mute);
    void slot_confControlAdminAllowUnmute(const QString& confid, bool allow);
    void slot_ConfControlmuteAll(const QString& confid, bool mute, bool bAllowUnmuteByself = true);
    void slot_ConfControlauthority(const QString& confid, const QString& guid, bool authority);
    void slot_confControlMakeHost(const QString& confid, const QString& externalDeviceId);
    void slot_confControlReclaimhost(const QString& confid, const QString& externalDeviceId);
    void slot_confControlMakeCohost(const QString& confid, const QString& externalDeviceId, bool bCohost);
    void slot_ConfControlhandup(const QString& confid, const QString& guid, bool isHandup);
    void slot_confControllockmeeting(const QString& confid, bool bLock);
    void slot_confControlendmeeting();
    void slot_confControlleavemeeting();
    void slot_ConfControlcontentshare(const QString& confid, const QString& externalDeviceId, bool isOpen);
    void slot_endpoints(const QString& confid, unsigned int purpose);
    void slot_refuseJoin(const QString& confid, const QString& partyid);
    void slot_changeInviteMode(const QString& confid, const QString& inviteMode);

    // Not used by the client itself.
    void slot_sendCMD(const QString& msgID, const QString& data);
    void slot_error(QAbstractSocket::SocketError error);
    void slot_newToken(const QString& token);
    void slot_userStatusChanged(bool b);
    void slot_getOfflineNotice();
    void slot_confPing(const QString& conferenceid, const QString& externaldeviceid);
    void slot_confRoomcreate(const WqConferenceRoom& roomInfo);
    void slot_myConfRoom();
    void slot_updateDevicename(const QString& deviceId, const QString& deviceName);
    void slot_ConfControllayout(const QString& confid, const QString& layout);

signals:
    // From the SDK's threads to the business thread.
    void sig_dealCommon(QString type, QString data);
    void sig_dealNotify(QString eventname, QString data);
    void sig_doOAuthLogin(QString name, QString pass);
    /// The modules "AV" and "GUI", on the thread that reports.
    void sig_onNotify(const std::string& group, const std::string& type, const std::string& data);

    // Signing in, common results and the client's settings. msg is "10004" (signed in), "10014" (as a guest), "10002"
    // (failed), "10003" (the token isn't valid any more) or "10005" (the connection was lost).
    void sig_onLoginStatus(QString msg, QString desc, QString type);
    void sig_onLogout(bool bPossitive, QString reason);
    void sig_onCommonResult(QString status, QString msg);
    /// Of every request that had a tag, after the signals that bring what its answer holds.
    void sig_onRequestEnded(unsigned int tag, bool isDone, QJsonObject result);
    void sig_onCommonResultMsgbox(QString status, QString msg);
    void sig_hideLoadingIndicator();
    void sig_cardStatus(bool state);
    void sig_onProvisioninfoOK();
    void sig_onAdvanceOptionsOk();
    void sig_onGetPrivacyurl(QJsonObject dataObj);
    void sig_onGetPrivacyurlForReport1(QJsonObject dataObj);
    void sig_onGetPrivacyurlForReport2(QJsonObject dataObj);
    void sig_onGetUpdateInfo(QString updateNecessity, bool pkgExist, QString latestVersion);
    void sig_onGetUpdateMode(WqUpdateInfo info);

    // The user's own record, avatars and single users.
    void sig_onMyinfoOK();
    void sig_onAvatarOk();
    void sig_onSearchUserInfo(WqPerson info, unsigned int tag);
    /// Of a search for a user, or in the directory.
    void sig_onSearchFailed(QString text);
    /// Follows each search for a user, good or bad.
    void sig_onUserSearchEnded(QString keyword, bool isAnswered, QString foundId);
    void sig_onSearchUserInfoByID(WqPerson info);

    // Contacts and their classifications.
    void sig_onAddressAllUser(WqAddressBookOutMap map);
    void sig_onReqFriends(WqAddressBookOutMap list);
    void sig_onAddFriends(WqUserPointer person);
    void sig_onAddFriendsRefused(QString userId);
    void sig_onAnswerAddMe(WqUserPointer person);
    void sig_onDelPerson(QString name);
    void sig_onDelRequest(QString applicationID);
    void sig_onSetFriendsNote(QString userid, QString name);
    void sig_onSetFriendsNoteUpdatePY(QString userid, QString pinyin);
    void sig_onUpdateFriendsNote(QString userId, QString name, QString pinyin);
    void sig_onOtherReq(WqReqFriendPtr request);
    void sig_onOtherAgree(WqUserPointer person);
    void sig_onOtherDel(QString uid);
    void sig_onAddressClassfication_add(WqAddressBookPtr entry);
    void sig_onAddressClassfication_updateName(QString setID, QString name);
    void sig_onAddressClassfication_del(QString setID);
    void sig_onAddressClassfication_order(WqUserClassificationChange changes);
    void sig_onAddressClassfication_move(QString userid, QString setid);

    // The enterprise's directory, favourites and devices.
    void sig_onGetCompanyInfo(QString name);
    void sig_onGetDepartment(WqAddressBookOutMap map);
    /// The end of every request for a department's listing.
    void sig_onDepartmentAnswered(QString departmentId, bool ok, WqAddressBookOutMap map);
    /// The whole directory of this type, "human" or "group", couldn't be had.
    void sig_onDirectoryFailed(QString type);
    void sig_onGetDepartmentUpdateTime(QString Id, qlonglong time);
    void sig_onDepartmentChanged();
    void sig_onAddFavorite(WqUserPointer person, QString setId);
    void sig_onDelFavorite(QString userId);
    void sig_onSearchDepartment(QString key, WqAddressBookOutMap dataMap);
    void sig_onGetOperationData(bool isSuccess, QString type, QJsonObject data);
    void sig_onGetDeviceList(WqAddressBookOutMap map);
    void sig_onGetDeviceBatch(WqAddressBookOutMap map);
    void sig_onGetDeviceDetails(WqPerson info);

    // Chat groups and their classifications.
    void sig_onGroupFinished(WqAddressBookOutMap map);
    void sig_onGroupCreate(WqGroupPtr group);
    void sig_onGroupOKNoUsers(QString groupid, QStringList userlist);
    void sig_onGroupDel(QString groupID);
    void sig_onGroupJoin(WqGroupPtr group);
    void sig_onGroupLeave(QString groupID);
    void sig_onGourpOtherQuit(QString userid, QString groupid);
    void sig_onGroupOtherJoined(QString groupId);
    void sig_onGroupInviteUser(QString groupID, QStringList userIDList);
    void sig_onGroupInvited(QString userID, WqGroupPtr group);
    void sig_onGroupKickUser(QString groupID, QString userID);
    void sig_onGroupKickUserSucess(QString groupId);
    void sig_onGroupKickUserFailed(QString groupId, QStringList UserList);
    void sig_onGroupKicked(QString userID, QString groupID);
    void sig_onGroupChangeOwner(QString groupid, QString CurrentOwner);
    void sig_onGroupChangeName(QString groupID, QString name);
    void sig_onGroupNameChanged(QString groupID, QString name);
    void sig_onGroupPublicNotify(QString groupID, QString msg);
    void sig_onGroupQuivvelSetEnrollmentType(QString groupID, QString type);
    void sig_onGroupChangeEncrypted(QString groupID, bool value);
    void sig_onGroupDetail(WqGroupPtr group);
    void sig_onGroupGetUserofRooms(wqUserPtrList userlist, QString groupId);
    void sig_onGroupChanged(QString groupID);
    void sig_onGroupsetAdd(WqAddressBookPtr info);
    void sig_onGroupsetDel(QString setid);
    void sig_onGroupsetRename(QString setid, QString name);
    void sig_onGroupsetChangeOrder(WqUserClassificationChange changes);
    void sig_onGroupMove(QString userid, QString groupid);

    // Chat and whiteboards.
    void sig_onSendMessage(ChatMsgData msg);
    void sig_onSendMessageFaild(QString msgId);
    void sig_onReceiveMessage(ChatMsgData msg);
    void sig_onWithdrawMessage(QString msgId, QString roomId);
    void sig_onReceiveWithdrawMessage(ChatMsgData msg);
    void sig_onConfirmMessage(QString lsMsgSeq, QString roomId);
    void sig_onGetRoomList();
    void sig_onGetOfflineMessage(QList<ChatMsgData> list);
    void sig_onLoadMissedMessage(QList<ChatMsgData> list);
    void sig_onSetRoomProfile(QString roomId, QString key, bool value);
    void sig_onClickedPerson(QString curRid);
    /// A chat command other than sending has failed; finally, if asking again won't help. Some name a message.
    void sig_onChatRefused(QString command, QString msgId, bool isFinal);
    void sig_test_MsgResult(int result);
    void sig_onWhiteBoardOperation(QString oprationID, QString data);
    void sig_onWhiteboardNotify(QJsonObject info);

    // Scheduled conferences and their templates.
    /// After every refusal, lost connection or silence, and after a template's creation, change or deletion.
    void sig_onConfRequestEnded(QString command, QString type, QJsonObject result);
    void sig_onConfSearch(WqConferenceList list);
    void sig_onConfSearchMore(WqConferenceList list);
    void sig_onConfSearchNoMore();
    void sig_onConfSearchFailed();
    void sig_onReqConfHistList(WqConferenceList list);
    void sig_onConfCalendarPreview(QMap<QString, WqConferenceList> previewData);
    void sig_onConfInfo(WqConference info);
    void sig_onHistConfInfo(WqConference info);
    void sig_onConfInfoToEdit(WqConference info);
    void sig_onConfInfoToRecurEdit(WqConference info);
    void sig_onConfInfoToRecurBatEdit(WqConference info);
    void sig_onShortConfInfo(WqConference info);
    void sig_onConfInfoToDel(WqConference info);
    void sig_onConfInfoToRecurDel(WqConference info);
    void sig_onConfInfoToRecurBatDel(WqConference info);
    void sig_onConfInfoForConflict(WqConference info);
    void sig_onConfCreate(WqConference confinfo);
    void sig_onConfCreateFailed(QString typeStr);
    void sig_onConfCreateConflict(QString msg);
    void sig_onConfUpdate(WqConference confinfo);
    void sig_onConfDel(QString confid);
    void sig_onSharingConfInfo(QString strConfInfo, QString strConfLink, QString confid, uint tag);
    void sig_onSharingConfInfoForDisp(QString strConfInfo, QString strConfLink);
    void sig_onConfTemplateDetail(WqConference confTemplate);
    void sig_onConfTemplateUpdate(WqConference confTemplate);
    void sig_onConfTemplateCreate(WqConference confTemplate);
    void sig_onConfTemplateDelete(QString confTemplateID);
    void sig_onConfTemplateSearch(WqConferenceList confTemplateList);
    void sig_onConfTempCreateNotify(WqConference info);
    void sig_onConfTempUpdateNotify(WqConference info);
    void sig_onConfTempDelNotify(QString tempID);

    // Meeting rooms and local rooms.
    void sig_onConfRoomSearch(WqConferenceRoomList list);
    /// To a question with a tag of its own.
    void sig_onConfRoomAvaliable(WqConferenceRoomList list, unsigned int tag);
    void sig_onConfRoomAvaliableForCreate(WqConferenceRoomList list);
    void sig_onConfRoomAvaliableForGroupCreate(WqConferenceRoomList list);
    void sig_onConfRoomAvaliableForTemplateCreate(WqConferenceRoomList list);
    void sig_onConfRoomAvaliableForPlaceCreate(WqConferenceRoomList list);
    void sig_onConfRoominfo(WqConferenceRoom confinfo);
    void sig_onConfRoominfoError();
    void sig_onConfRoomupdate(WqConferenceRoom confinfo);
    void sig_onConfRoomupdateFailed();
    void sig_onConfRoomdel(QString roomID);
    void sig_onMyownConfRoom(WqConferenceRoomList list);
    void sig_onMeetingRoomChange(WqConferenceRoom confRoom);
    void sig_onmeetingroomAuthChange(WqConferenceRoom confRoom);
    void sig_onlocalConfRoomDetail(WqLocalConfRoom localConfRoom);
    void sig_onlocalConfRoomSearch(WqLocalConfRoomList localConfRoomList);
    void sig_onConfPlaceCreateNotify(WqLocalConfRoom info);
    void sig_onConfPlaceUpdateNotify(WqLocalConfRoom info);
    void sig_onConfPlaceDelNotify(QString ID);
    void sig_onSharingConfroom(QString strConfInfo, QString strConfLink);
    void sig_onSharingConfroomInfo(QString strConfInfo, QString strConfLink);
    void sig_onSharingConfroomLink(QString strConfInfo, QString strConfLink);

    // Results of what the user does in the running conference.
    void sig_onConfControljoin(WqConference confinfo);
    void sig_onConfNeedPwd(bool tip);
    void sig_onConfControlterminate(QString status);
    void sig_onConfControlTurnAsController(QString status, QString msg);
    void sig_onConfControlAddParticipant(QString status, QString msg);
    void sig_onConfControllayout(QString layout);
    void sig_onConfControlmuteaudio(QString deviceid, bool mute);
    void sig_onConfControlMuteaudio_local(QString confid, bool mute);
    void sig_onConfControlmuteAll(QString confid, bool mute);
    void sig_onConfControlAdminAllowUnmute(QString confid, bool allow);
    void sig_onConfControlmutevideo(QString deviceid, bool mute);
    void sig_onConfControlauthority(QString userid, bool authriz);
    void sig_onConfControlhandup(QString devieceid, bool ishandup);
    void sig_onConfControlcontentshare(QString devieceid, int nRet);
    void sig_onEndpoints(WqConfChange confchange, WqUserList endpoints, uint tag);
    void sig_onRefuseJoin(QString confid, bool operationOK);
    void sig_onConfSyncdata(QString deviceType, bool bExist);
    void sig_onconfSigning(QString deviceId, bool bSigned);
    void sig_onconfRolling(QString deviceId, bool bRolled);
    void sig_onconfDisconnectparticipant(QString externalDeviceId, bool bSuccess);
    void sig_onconfExtend(QString confid, int minutes, bool bSuccess, WqConferenceList conflist);
    void sig_onCallEnd();

    // What the service reports about conferences.
    void sig_activateConf(QString confid);
    void sig_deActivateConf(QString confid);
    void sig_prepareMeetingPanel();
    void sig_onConfChange(WqConfChange changeinfo);
    void sig_onConfStart(WqConference info);
    void sig_onConfSchedule(WqConference info);
    void sig_onConfLaunched(WqConference info);
    void sig_onConfLaunchFailed();
    void sig_onConfTerminate(WqConference info);
    void sig_onConfDelNotify(WqConference info);
    void sig_onConfAboutToEnd(QString confid, QString conftitle, QString roomid);
    void sig_onConfExtendNotify(WqConference conf);
    void sig_onConfmgrConferenceChange(WqConfChange changeinfo);
    void sig_onConfmgrEndpointChange(WqConfChange changeinfo);
    void sig_onConfmgrEndpointsRequst(WqConfChange changeinfo);
    void sig_onConfmgrLayoutChange(QString confId, WqConfLayout layoutInfo);
    void sig_onConfmgrParticipantChange(WqConfChange changeinfo);
    void sig_onConfmgrParticipantRequest(WqConfChange changeinfo);
    void sig_onConferenceInvitationPolicyChange(WqConference info);
    void sig_onConference_externalnotification(QString confid, QString data);
    void sig_onconferenceSign(qlonglong signTime, int duration);
    void sig_onconferenceSignclose();
    void sig_onSdkNotifyEnpointChange(std::string data);
    /// The id is empty for the one call that the conference library holds.
    void sig_onSdkNotifyCallCanceled(QString conferenceId);

    // What a host, the service or the conference library asks of this device; the conference controller answers.
    void sig_hostRequestStartAudio();
    void sig_hostRequestStartVideo();
    void sig_confControlmuteaudio(QString confid, QString guid, bool mute);
    void sig_confControlmuteAll(QString confid, bool mute, bool bAllowUnmuteByself);
    void sig_confControlmutevideo(QString confid, QString guid, bool mute);
    void sig_confControllockmeeting(QString confid, bool bLock);
    void sig_confControlendmeeting();
    void sig_confControlleavemeeting();
    void sig_confControlMakeCohost(QString confid, QString externalDeviceId, bool bCohost);
    void sig_confControlMakeHost(QString confid, QString externalDeviceId);
    void sig_confControlRecord(bool bRecord);
    void sig_confCallH323Device(QString deviceName, QString deviceIp, QString deviceType, QString cmdId);
    void sig_confHangupH323Device(QString userId, QString cmdId);
    void sig_doSdkInternalTaskInUiThread();

    // Not emitted by the client itself.
    void sig_startAdHOCConf();
    void sig_onProfileSetLang(bool ok, QString lang);
    void sig_onProfileSetAutoLog(bool ok, bool autoLogin);
    void sig_onProfileSetMeetingAskVoice(bool ok, bool meetingAskVoice);
    void sig_onUpdateAvatar(QString path);
    void sig_onConfRoomcreate(WqConferenceRoom confinfo);

private:
    // Requests. A service that isn't there drops them.
    static void send(const char* module, const char* command, const QJsonObject& request);
    static void sendText(const char* module, const std::string& command, const QString& text);

    // What the SDK reports, on its threads.
    void onIMCommond(const std::string& type, const std::string& data);
    void onCtrlCommond(const std::string& type, const std::string& data);
    void onIMNotify(const std::string& event, const std::string& data);
    void onTransNotify(const std::string& type, const std::string& data);
    void onCtrlNotify(const std::string& type, const std::string& data);
    void deal(const QString& type, const QString& data);
    bool dispatchToSubProcess(const QString& command, const QString& data);

    // Chat.
    static void sendChat(const char* command, const QJsonObject& parameters);
    void takeChatReply(const QString& command, const QString& data);
    /// False without the messaging library.
    bool toServer_sendTextMsg(const ChatMsgData& msg);
    bool isWaiting(const QString& msgId) const;

    // Provisioning and options. Each tells whether the reply goes on to the processes.
    bool takeProvisioning(const JsonReader& reply);
    bool takeAdvancedOptions(const JsonReader& reply);
    bool takePrivacyAddress(const JsonReader& reply);
    void takePrivacyAnswer(QNetworkReply* reply, unsigned int tag);

    // Updates.
    void takeCheckBeforeLogin(const QString& answer, QJsonObject request);
    bool takeUpdateInfo(const JsonReader& reply);
    bool takeUpdateMode(const JsonReader& reply);

    // Signing in.
    void checkSignIn(int result);
    void joinAsSignedInUser();
    void onSignedIn(const JsonReader& report);
    void onSignInFailed(const char* status, const JsonReader& report);
    void beginSession(bool isNew);
    void giveUpSignIn();
    void onConnected(bool connected);

    // Requests to the conference library. Each ends with an answer, also without the library.
    void askConference(const char* command, const QJsonObject& request);
    void askConferenceText(const char* command, const QString& request);
    void askWithTag(const char* command, const QJsonObject& request, unsigned int tag);

    // The running conference.
    void onConferenceError(const JsonReader& error);
    void onMeetingError(const JsonReader& error);
    void onHostRequest(const JsonReader& request);
    void onSessionEvent(const JsonReader& event);
    void announceDevice(const char* kind, bool exists);

    // The end.
    void signOutAndExit(bool bRestart);
    void forgetSession();
    void endUnstarted(bool bRestart);

    WqAppContext* m_context = nullptr;
    WqConfigMgr m_config;
    // They live as long as the facade, and on its thread.
    QTimer* const m_networkTimer;
    QTimer* const m_sendTimer;
    WqQorUserListProcess* const m_users;
    WqRecentMsgProcess* const m_recentMessages;
    WqQorChannelProcess* const m_groups;
    WqQorConfProcess* const m_conferences;
    WqQorMessageRecive* const m_events;
    WqQorConfig* const m_settings;
    SessionNeeds* const m_needs;
    bool m_isRepeatedRefusal = false;           ///< The reply in hand is one.
    QNetworkAccessManager* m_network = nullptr; ///< lives on the business thread, and ends with it
    QString m_packageRequestId;
    QList<ChatMsgData> m_outgoing;
    std::optional<ChatMsgData> m_waiting; ///< sent, and neither confirmed nor failed

    std::atomic<bool> m_isStarting{true};
    std::atomic<bool> m_isEnding{false};
    std::atomic<int> m_beatHeartLostCount{0};
    std::atomic<bool> m_shouldLogin{false};
};
