/*
 * Only declarations stand here: moc writes the signals' bodies, and an emission calls whatever
 * slots are connected. A request and its answer are separate signals, so whoever emits a request
 * must also be connected to the answer to learn the outcome. Except for
 * sig_syncDownloadExternal(), the signals return nothing. Arguments go by value; when the receiver
 * lives on another thread, Qt queues copies of them, and for that their types must be known to its
 * meta-type system.
 */
#pragma once

#include "common/appsignals.h"
#include "dataDef/wqconferenceroom.h"
#include "dataDef/wqgroup.h"
#include "dataDef/wqperson.h"
#include "dataDef/wqreqfriend.h"

/// The client's signal hub: whoever wants work done or a window opened emits a signal here, and never needs to know who
/// answers. It lives on the GUI thread; its signals may be emitted from any thread.
///
/// Here are the signals about people and groups, and the requests to the service; AppSignals has the others.
class WqConnectManager : public AppSignals
{
    Q_OBJECT

public:
    // Each object has connections of its own: what is emitted on a second one isn't heard by those
    // connected to Instance(), so the client's parts must share that one.
    explicit WqConnectManager(QObject* parent = nullptr);

    /// To be called first on the GUI thread. The hub lives until the process ends.
    static WqConnectManager* Instance();

signals:
    // Provisioning, privacy links and common results.
    void sig_getConfAdvanceOptions(QString serverUItype);
    // The tag doesn't come back: sig_onGetPrivacyurl() and its two ForReport variants carry the
    // object alone, so a listener tells them apart only by which signal it is connected to.
    void sig_getPrivacyurl(unsigned int tag);
    void sig_onGetPrivacyurl(QJsonObject dataObj);
    void sig_onGetPrivacyurlForReport1(QJsonObject dataObj);
    void sig_onGetPrivacyurlForReport2(QJsonObject dataObj);
    // Neither a tag nor an id comes along, so a listener can't tell from the arguments which
    // request the result belongs to; sig_onRequestEnded() does carry a tag.
    void sig_onCommonResult(QString status, QString msg);
    /// For OwnRequest.
    void sig_onRequestEnded(unsigned int tag, bool isDone, QJsonObject result);

    // Windows about people and groups.
    void sig_showGroupDetailInfo(WqGroupPtr group);
    void sig_showPersonDetailInfo(WqUserPointer person);
    void sig_showPersonInfoView(int kind, WqUserPointer person);
    void sig_showAddFriendReqWgt(WqReqFriend request);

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
    // Both arguments are strings, so swapped ones still compile. Mind the order: the group id
    // comes second here, but first in sig_groupSetMove().
    void sig_onGroupMove(QString userid, QString groupid);
    void sig_groupsetChangeOrder(QString setid, int order);
    // Brings a change object instead of the id and order given in sig_groupsetChangeOrder().
    // sig_onAddressClassfication_order() has the same argument type, so a slot connected to the
    // wrong one of the two compiles as well.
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
    // An emitter that leaves out the tag sends 0, so 0 can't be told from no tag. The tag is an
    // argument of sig_onSearchUserInfo() too, but sig_onSearchFailed() has only a text.
    void sig_userSearchByPhone(QString userphone, unsigned int tag = 0);
    void sig_onSearchUserInfo(WqPerson info, unsigned int tag);
    void sig_onSearchFailed(QString text);
    void sig_userDetailIinfoByUid(QString userid);
    void sig_onSearchUserInfoByID(WqPerson info);
    void sig_onUserInfoRefused(QString userid);
    void sig_addFriends(QString otherUserID, QString verifyInfo, QString setID, unsigned int tag = 0);
    void sig_onAddFriends(WqUserPointer person);
    void sig_answerAddMe(QString userid, QString status);
    void sig_onAnswerAddMe(WqUserPointer person);
    void sig_delFriends(QString userid);
    void sig_onDelFriends(QString userid);
    void sig_delRequest(QString applicationID);
    void sig_onDelRequest(QString applicationID);
    void sig_setFriendsNote(QString userid, QString name, unsigned int tag = 0);
    void sig_onSetFriendsNote(QString userid, QString name);
    // The second string is the pinyin, not the name as in sig_onSetFriendsNote(); the types are
    // equal, so the compiler won't notice a mix-up.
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
    // Of the request's arguments only the type is repeated. Two requests of one type for different
    // users can't be told apart by what arrives here.
    void sig_onGetOperationData(bool isSuccess, QString type, QJsonObject data);
    void sig_onGetDeviceList(WqAddressBookOutMap map);
    void sig_getDeviceDetails(QString deviceId);
    void sig_onGetDeviceDetails(WqPerson info);
    void sig_getDeviceBatch(QStringList deviceIDs);
    void sig_onGetDeviceBatch(WqAddressBookOutMap map);

    // Chat groups.
    void sig_groupCreate(QString name, QStringList userlist, QString setID, QString invitationType, bool encrypted,
                         unsigned int tag = 0);
    void sig_onGroupCreate(WqGroupPtr group);
    void sig_onGroupOKNoUsers(QString groupid, QStringList userlist);
    void sig_groupLeave(QString channelid);
    void sig_onGroupLeave(QString groupID);
    void sig_onGourpOtherQuit(QString userid, QString groupid);
    void sig_groupDel(QString groupID);
    void sig_onGroupDel(QString groupID);
    void sig_groupJoin(QString groupID, QString password);
    void sig_onGroupJoin(WqGroupPtr group);
    void sig_groupInviteUser(QString groupID, QStringList userlist, unsigned int tag = 0);
    void sig_onGroupInviteUser(QString groupID, QStringList userIDList);
    void sig_onGroupInvited(QString userID, WqGroupPtr group);
    void sig_groupKickUser(QString roomid, QStringList userlist, unsigned int tag = 0);
    void sig_onGroupKickUser(QString groupID, QString userID);
    void sig_onGroupKickUserSucess(QString groupId);
    // Lists users, while sig_onGroupKickUserSucess() names just the group. Neither has the tag of
    // sig_groupKickUser(), so a listener can match them only by the group id.
    void sig_onGroupKickUserFailed(QString groupId, QStringList UserList);
    // The user comes first here, the group in sig_onGroupKickUser(); both are strings, so a swap
    // compiles.
    void sig_onGroupKicked(QString userID, QString groupID);
    // The answer names only the current owner. A listener that must also update the former one has
    // to know him already.
    void sig_groupChangeOwner(QString groupid, QString oldOwner, QString newOwner, unsigned int tag = 0);
    void sig_onGroupChangeOwner(QString groupid, QString CurrentOwner);
    void sig_groupChangeName(QString groupID, QString name, unsigned int tag = 0);
    void sig_onGroupChangeName(QString groupID, QString name);
    // Has the same arguments as sig_onGroupChangeName() but is a signal of its own: a slot
    // connected to one doesn't hear the other.
    void sig_onGroupNameChanged(QString groupID, QString name);
    void sig_groupPublicNotify(QString groupID, QString msg, unsigned int tag = 0);
    void sig_onGroupPublicNotify(QString groupID, QString msg);
    void sig_groupInviteWay(QString groupID, QString type);
    void sig_onGroupInviteWay(QString groupID, QString type);
    void sig_groupChangeEncrypted(QString groupID, bool value);
    void sig_onGroupChangeEncrypted(QString groupID, bool value);
    void sig_groupDetail(QString groupID, unsigned int tag = 0);
    void sig_onGroupDetail(WqGroupPtr group);
    void sig_groupGetUserofRooms(QString roomid);
    void sig_onGroupGetUserofRooms(wqUserPtrList userlist, QString groupId);
    void sig_onGroupChanged(QString groupID);

    // The client itself emits none of these.
    void sig_OAuthByUrl(QString url);
    void sig_loginByGuestWithTid();
    void sig_changeStatusByConfroom(WqConferenceRoom confroom);
    void sig_setConfSettingBtnChecked(bool checked);
    void sig_showMsgTip(QString text, int kind);
    // A signal's result comes from the slots called directly. Over a queued connection, or with no
    // slot connected, the emitter gets a default value, false, whatever happens to the download.
    bool sig_syncDownloadExternal(QString url, QString path, QString fileName, QString paintName,
                                  bool forecDown = false);
};
