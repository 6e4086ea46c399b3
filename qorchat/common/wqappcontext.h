#pragma once

#include "dataDef/wqclassification.h"
#include "dataDef/wqgroup.h"
#include "dataDef/wqperson.h"
#include "dataDef/wqroom.h"
#include "tools/sharedvalue.h"

#include <atomic>
#include <functional>
#include <memory>
#include <QObject>
#include <QUuid>

class AdvancedOptionsWorker;
class WqConference;
class WqConferenceRoom;
class WqConfigMgr;
class WqLocalConfRoom;
class WqProvision;
class WqQuivvelProfile;
class WqReqFriend;
struct QuickJoinData;
struct WqErrorInfo;
namespace QorConfSDKWrapper {
struct StartConfSetting;
} // namespace QorConfSDKWrapper

/// A time range in milliseconds since the epoch.
struct PeriodWithTimestamp
{
    qint64 start = 0;
    qint64 end = 0;
};

/// The session: who is signed in where, the directory in memory, the conferences at hand, and what one dialog leaves
/// for the next. There is one, reached through WqDatatManager. Every operation may be called from any thread; values
/// are copied out, and records are shared with whoever asks for them.
class WqAppContext : public QObject
{
    Q_OBJECT

public:
    /// What a person's details were asked for.
    enum OperationAfterGetUserinfo { NO_OPERATION = 0, START_P2P_CONFERENCE = 1, SHOW_DEPARTMENT = 2 };

    /// The parent is not used: whoever creates the context deletes it.
    explicit WqAppContext(QObject* parent = nullptr);
    ~WqAppContext() override;

    /// The meeting's user interface is limited to what every platform offers.
    std::atomic<bool> isCustomerization{false};
    /// The present meeting is in the client's own window, not in the meeting service's.
    std::atomic<bool> hasOwnMeetingWindow{false};
    /// This device in the conferences, as the service registered it.
    SharedValue<QString> myDeviceId;

    // The session.
    QString currentUserID() const;
    void setCurrentUserID(const QString& id);
    QString currentTenantID() const;
    void setCurrentTenantID(const QString& id);
    QString token() const;
    void setToken(const QString& token);
    QString server() const;
    /// Adds "https://" where no scheme is given. An empty address changes nothing.
    void setServer(const QString& address);
    /// Reads the list of known servers, and sets its default server.
    void loadConfig();
    QString getCompanyName() const;
    void setCompanyName(const QString& name);
    QString getPrivacyUrl() const;
    void setPrivacyUrl(const QString& url);
    /// Whether somebody is signed in and connected.
    bool userLogined() const;
    /// 0 once the SDK has started.
    int getSdkInitRet() const;
    void setSdkInitRet(int result);
    /// Whether both the network and the connection to the server are up.
    bool getServerConnectedStatus() const;
    void setServerConnectedStatus(bool connected);
    void setNetworkConnectedStatus(bool connected);

    // Joining as a guest or by a link.
    /// Whether a guest is signed in.
    bool getGuestLogin() const;
    bool getGuestMic() const;
    void setGuestMicOn(bool on);
    bool getGuestCamera() const;
    void setGuestCameraOn(bool on);
    QString getGuestDial() const;
    void setGuestDial(const QString& number);
    QString getGuestPassword() const;
    void setGuestPassword(const QString& password);
    QString getWebUrl() const;
    void setWebUrl(const QString& url);
    QString getZak() const;
    void setZak(const QString& token);
    QString getStreamUrl() const;
    void setStreamUrl(const QString& url);
    QString getStreamKey() const;
    void setStreamKey(const QString& key);
    QString getPageUrl() const;
    void setPageUrl(const QString& url);
    QString getExtension() const;
    void setExtension(const QString& extension);
    bool linkParamSet() const;
    void setLinkParamSet(bool set);
    QString getMentionId() const;
    void setMentionId(const QString& id);

    // What the tenant offers.
    bool getIMEncrypt() const;
    void setIMEncrypt(bool enable);
    bool getIsEnterprise() const;
    void setIsEnterprise(bool enterprise);
    bool getEnableIM() const;
    void setEnableIM(bool enable);
    bool getEnableAV() const;
    void setEnableAV(bool enable);
    bool getIsConfroomMode() const;
    void setIsConfroomMode(bool confroom);
    WqProvision getProvision() const;
    void setProvision(const WqProvision& provision);
    AdvancedOptionsWorker getOptWorker() const;
    void setOptWorker(const AdvancedOptionsWorker& worker);
    WqConfigMgr* configMgr() const;
    /// Hand, lock, invitation mode and taking the host's role back need the client's own meeting window.
    bool disableFeaturesAdapterMtgSdk() const { return !hasOwnMeetingWindow; }

    // The user interface.
    /// A newer version is available.
    bool getShowRedDot() const;
    void setShowRedDot(bool show);
    bool getIsFirstRun() const;
    void setIsFirstRun(bool first);
    QString updatePackageFilePath() const;
    void setUpdatePackageFilePath(const QString& path);
    /// The MD5 digest that the service gives for it, in hexadecimal digits.
    QString updatePackageDigest() const;
    void setUpdatePackageDigest(const QString& digest);
    QString getBeforeConfVolume() const;
    void setBeforeConfVolume(const QString& volume);
    /// Always empty: nothing is known of it on this desktop.
    QString readSystemVolume() const { return {}; }
    bool getNotifyMute();
    bool isAutoTest() const;
    /// "en", "zh-CN" or "zh-TW".
    QString getSystemLanguageString() const;

    // Texts for errors.
    void appendErrorInfo(const QString& key, const WqErrorInfo& info);
    /// In the language of the user interface.
    WqErrorInfo getErrorInfo(const QString& code) const;

    // The user's folders. An id from outside never leads out of them.
    QString myPath() const;
    /// For what is stored for the user: one who belongs to several tenants has such a folder for each.
    QString myTenantPath() const;
    QString mySendFilePath() const;
    QString myRecvFilePath() const;
    QString remoteStoragePath() const;
    QString remoteUserImagesPath() const;
    QString remoteUserAvatar(const QString& id) const;
    QString onlyAvatarName(const QString& id) const;

    // Chat rooms.
    /// Never null: an unknown room is added.
    QSharedPointer<WqRoom> getRoomPtrByID(const QString& rid);
    QMap<QString, QSharedPointer<WqRoom>> allRoomMap() const;
    /// The key is "top", "mute", "unread" or "lastmsgseq". False for an unknown room.
    bool setRoomProfile(const QString& rid, const QString& key, const int& value, bool notify);

    // Persons. Classifications show the friends, or in an enterprise the favourites; never mere colleagues.
    /// The classifications with their persons, in the place of all that were there.
    void setPersonDirectory(const WqAddressBookOutMap& sets, const QString& defaultSetId);
    /// One whose classification is unknown gets the default one.
    void addPerson(const QSharedPointer<WqPerson>& person);
    /// A person of a department's listing, who keeps the remark that the user gave him.
    void addColleague(const QSharedPointer<WqPerson>& person);
    void movePerson(const QString& id, const QString& setId);
    void delPerson(const QString& id);
    void updateRemarkName(const QString& userId, const QString& remark);
    QSharedPointer<WqPerson> getPersonByID(const QString& id) const;
    /// The same, or else the record that this group has of its member.
    QSharedPointer<WqPerson> getPersonInGroup(const QString& id, const QString& groupId) const;
    QMap<QString, QSharedPointer<WqPerson>> allUserMap() const;
    bool isMyFiends(const QString& id) const;
    void addFavorite(const QSharedPointer<WqPerson>& person);
    void delFavorte(const QString& id);
    bool isFavorite(const QString& id) const;
    void setMyself(const QSharedPointer<WqPerson>& person);
    /// Never null: before the own details arrive, a new person with the own id.
    QSharedPointer<WqPerson> getMySelfInfo() const;
    QString getMyUserName() const;
    void setMyUserName(const QString& name);
    void setAddMelist(const QList<WqReqFriend>& requests);
    QList<WqReqFriend> getAddMelist() const;

    // Classifications of the address book.
    void updateClassification(const QSharedPointer<WqAddressBook>& classification);
    void setCacheClassification(const WqAddressBookOutMap& classifications);
    bool delClassification(const QString& id);
    void userClassToDefault(const QString& id);
    WqAddressBookOutMap getCacheClassification() const;
    QString getAddressDefaultClassfication() const;
    void setAddressDefaultClassfication(const QString& id);
    /// The one selected in the user interface.
    QString getClassification() const;
    void setClassification(const QString& id);

    // Groups and their classifications.
    /// The classifications with their groups, in the place of all that were there. A known group keeps its record.
    void setGroupDirectory(const WqAddressBookOutMap& sets, const QString& defaultSetId);
    /// One whose classification is unknown gets the default one.
    void addGroup(const QSharedPointer<WqGroup>& group);
    void delGroup(const QString& id);
    void updateGroupName(const QString& id, const QString& name);
    void updateGroupAannouncement(const QString& id, const QString& text);
    void delUserFromGroup(const QString& groupId, const QString& userId);
    bool haveGroup(const QString& id) const;
    QSharedPointer<WqGroup> getGroupByID(const QString& id) const;
    QMap<QString, QSharedPointer<WqGroup>> getAllGroup() const;
    void updateGroupCacheClassification(const QSharedPointer<WqAddressBook>& classification);
    void delGroupCacheClassification(const QString& id);
    WqAddressBookOutMap getGroupCacheClassification() const;
    QString getGroupDefaulClassfication() const;
    void setGroupDefaulClassfication(const QString& id);

    // Meeting-room devices.
    void setDevices(const WqAddressBookOutMap& devices);
    WqAddressBookOutMap getDevices() const;
    QSharedPointer<WqAddressBook> getDeviceByID(const QString& id) const;

    // Conferences. A look-up that finds nothing gives an empty record.
    WqConference getCurConf() const;
    void setCurConf(const WqConference& conference);
    /// What others change meanwhile stays. The change runs under the context's lock: it must neither ask the context
    /// nor emit a signal.
    void changeCurConf(const std::function<void(WqConference&)>& change);
    QList<WqConference> getWqconfList() const;
    void setWqconfList(const QList<WqConference>& conferences);
    /// The first page of a search replaces the list. If more may follow, what the user has planned beyond it stays.
    void setConfPage(const QList<WqConference>& page, bool mayMoreFollow);
    /// On a later page, a conference that is listed keeps its place.
    void addConfPage(const QList<WqConference>& page);
    /// Where the next page begins: what a push has brought doesn't count.
    uint confPageOffset() const;
    /// In the place of the one with its id, else at the end.
    void putConf(const WqConference& conference);
    /// Its owner keeps it in sight until the connection breaks: of a series, the date that was announced last.
    void putPlannedConf(const WqConference& conference);
    /// A series goes with its occurrences.
    void removeConf(const WqConference& conference);
    WqConference getConfById(const QString& id) const;
    QList<WqConference> getConfTempList() const;
    void setConfTempList(const QList<WqConference>& templates);
    /// The rooms that the user may book.
    QList<WqConferenceRoom> getMyavalibleConfRoom() const;
    void setMyavalibleConfRoom(const QList<WqConferenceRoom>& rooms);
    WqConferenceRoom getMyConfRoom() const;
    WqConferenceRoom getConfRoomByID(const QString& id) const;
    QList<WqLocalConfRoom> getLocalConfRoomList() const;
    void setLocalConfRoomList(const QList<WqLocalConfRoom>& rooms);
    WqAddressBookOutMap getWqLocalConfRoomListMap() const;
    void setWqLocalConfRoomListMap(const WqAddressBookOutMap& rooms);
    QMap<QString, WqLocalConfRoom> getDev_ConfPlaceMap() const;
    void setDev_ConfPlaceMap(const QMap<QString, WqLocalConfRoom>& rooms);
    PeriodWithTimestamp getConfSearchRange() const;
    void setConfSearchRange(const PeriodWithTimestamp& range);
    QString getToTerminateConfId() const;
    void setToTerminateConfId(const QString& id);
    QString getCurShowDetailId() const;
    void setCurShowDetailId(const QString& id);
    QString getJoinConfNum() const;
    void setJoinConfNum(const QString& number);
    /// The stored name, else the own display name.
    QString getVideoDisplayName() const;
    void setVideoDisplayName(const QString& name);
    QorConfSDKWrapper::StartConfSetting getStartSetting() const;
    void setStartSetting(const QorConfSDKWrapper::StartConfSetting& setting);
    QuickJoinData getQuickJoinData() const;
    void setQuickJoinData(const QuickJoinData& data);

    // What one dialog leaves for the next.
    WqConference getCreateConfAfterEdit() const;
    void setCreateConfAfterEdit(bool create, const WqConference& conference);
    /// Reading it clears it.
    void getCreateTempMeanwhile(bool& create, WqConference& conference);
    void setCreateTempMeanwhile(bool create, const WqConference& conference);
    WqConference getAdhocConfByCreate() const;
    void setAdhocConfByCreate(const WqConference& conference);
    WqPerson createP2pConf_person() const;
    void setCreateP2pConf_person(const WqPerson& person);
    bool getJoinConfByGuest() const;
    void setJoinConfByGuest(bool guest);
    /// The conference is joined when its short details come.
    void setJoinNowAfterConfInfo(const QString& conferenceId);
    /// Whether this is that conference; it is then forgotten.
    bool takeJoinNowAfterConfInfo(const QString& conferenceId);
    bool getInviteAfterConfInfo() const;
    void setInviteAfterConfInfo(bool invite);
    bool getCreateConferenceWgtShowed() const;
    void setCreateConferenceWgtShowed(bool showed);
    bool getCreateConf_now() const;
    void setCreateConf_now(bool now);

    // Requests under way. Whoever asks queues an id, and handles the answer that gives it back.
    void enqueueRequest(const QString& name, const QUuid& id);
    /// Null when another id comes first.
    QUuid dequeueRequest(const QString& name, const QUuid& id);
    void removeFirstRequest(const QString& name);
    /// Announces an answer to everybody who may have asked, and takes its id out where nobody did: the page that asked
    /// may have closed.
    void announceAnswer(const QString& name, const std::function<void()>& announce);

    // Not used by the client itself.
    QString getCurrentPassWord() const;
    void setCurrentPassWord(const QString& password);
    /// The application id that the list of known servers gives for the current one.
    QString appCode() const;
    QString getLoginType() const;
    void setLoginType(const QString& type);
    QString getCredentialToken() const;
    void setCredentialToken(const QString& token);
    QString getCredentialSecret() const;
    void setCredentialSecret(const QString& secret);
    QString getCryptoCode() const;
    void setCryptoCode(const QString& code);
    QString getAppID() const;
    void setAppID(const QString& id);
    bool getLoginByToken() const;
    void setLoginByToken(bool byToken);
    bool getCanReconnect() const;
    void setCanReconnect(bool can);
    bool getUserLiskOk() const;
    void setUserLiskOk(bool ok);
    bool getCanEncrypt() const;
    void setCanEncrypt(bool can);
    QString getTestdata() const;
    void setTestdata(const QString& data);
    bool getTestdataOk() const;
    void setTestdataOk(bool ok);
    int getConnectedCartd() const;
    void setConnectedCartd(int card);
    WqQuivvelProfile* getPWqQuivvelProfile() const;
    void setPWqQuivvelProfile(WqQuivvelProfile* profile);
    float getDpi() const;
    void setDpi(float dpi);
    /// How many persons may be checked in a picker, and how many are.
    int getcheckedLimit() const;
    void setCheckedLimit(int limit);
    int getCheckedCount() const;
    void setCheckedCount(int count);
    /// Reading it resets it: the first who asks acts.
    OperationAfterGetUserinfo getOperationAfterGetUserinfo();
    void setOperationAfterGetUserinfo(const OperationAfterGetUserinfo& operation);
    void clearAllUserChecked() {}
    void setUsersEditDisable(const QStringList&) {}
    void setSystemVolume(const QString&) {}
    void appendErrorCode(const QString& code, const QString& text);
    QString codeToString(const QString& code) const;
    QString appStoragePath() const;
    QString myAvatar() const;
    void addRoomPtr(const QSharedPointer<WqRoom>& room);
    void addRoom(const WqRoom& room);
    void clearCacheClassification();
    void addUserToGroup(const QString& groupId, const QSharedPointer<WqPerson>& person);
    void clearUserFromGroup(const QString& groupId);
    void addGroupCacheClassification(const QSharedPointer<WqAddressBook>& classification);
    void addDevice(const QSharedPointer<WqPerson>& device);
    WqConference getConfTemplateByID(const QString& id) const;
    bool getShowCreateConfDlg() const;
    void setShowCreateConfDlg(bool show);
    /// The last conference numbers typed, the newest first.
    QStringList getQuickJoinHistory();
    void clearQuickJoinHistory();
    void enqueueQuickJoinHistory(const QString& number);
    void insertSlotOperation(const QString& key, const QString& value);
    QString getSlotOperationValue(const QString& key) const;

signals:
    void sig_onAddressBookChange(WqAddressBook info);
    void sig_onRoomProfileChange(const QString& rid);
    void sig_onRoomProfileChanged(WqRoom before, WqRoom after);

private:
    struct Private;
    std::unique_ptr<Private> d;
};
