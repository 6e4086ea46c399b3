#pragma once

#include "avsdk.h"
#include "common/requesttags.h"
#include "conflayout.h"
#include "dataDef/quickjoindata.h"
#include "dataDef/wqconfchange.h"
#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"
#include "logic/sdk_notififer.h"

#include <atomic>
#include <QDate>
#include <QJsonObject>
#include <QList>
#include <QObject>
#include <QPoint>
#include <QPointer>
#include <QRect>
#include <string>

class ConfControlListModel;
class JsonReader;
class WqQorUIInterface;

namespace ev::engine {
struct EVLayoutIndication;
}

/// The client's conference controller. Windows ask it for conference work by emitting its requests, and hear of results
/// and of the running meeting through its other signals. It lives on the GUI thread.
class WqConfCtrl : public QObject
{
    Q_OBJECT

public:
    using JoinWay = ::JoinWay;
    using QuickJoinData = ::QuickJoinData;

    /// What becomes of a conference's sharing text.
    enum ShareType { SHARE_TEXT = 0, SHARE_LINK = 1, SHARE_MAIL = 2 };
    /// Who asks for the meeting's endpoints.
    enum ReqEndpointOp { ENDPOINTS_FOR_LIST = 0, ENDPOINTS_FOR_INVITE = 1, ENDPOINTS_FOR_DISPLAY = 2 };

    /// To be called first on the GUI thread. The controller lives until the process ends.
    static WqConfCtrl* Instance();

    /// Connects the requests and results to the business facade. To be called once, before the facade's thread starts.
    void setPWqQorUIInterface(WqQorUIInterface* facade);

    /// 0 once the call is on its way. During a meeting nothing changes, and that one comes to the front. The attempt,
    /// with what a link has brought for it, stays in the context's quick-join data until the next.
    int start_conference(const WqConference& confinfo, const QString& displayName);
    int leave_conference();
    int end_conference();
    int reject_conference();
    /// Deletes the conferences in the way.
    void extend_conference(int minutes, const QStringList& conferenceIds);
    /// The purpose decides which of the three sig_onEndpoints signals brings the answer.
    void reqEndpoints(const QString& conferenceId, ReqEndpointOp purpose);

    // Requests about the current conference; without one, or without the device's id, nothing happens.
    void reqContentShare(bool open);
    void reqLockConference(bool lock);
    void reqHandUp(const QString& deviceId, bool raise);
    void reqOperator(const QString& deviceId, bool grant);
    void reqSetHost(const QString& deviceId, bool make);
    void reqSetCoHost(const QString& deviceId, bool make);
    void reqLocalMute(bool mute);
    void reqAdminMute(const QString& deviceId, bool mute);
    void reqAudioMute(const QString& deviceId, bool mute) { reqAdminMute(deviceId, mute); }
    void reqVideoMute(const QString& deviceId, bool mute);
    void reqStartCloudRecording();
    void reqStopCloudRecording();
    void reqKick(const QString& deviceId, bool = false);

    // These go to the engine; -1 without one.
    int startCloudRecording();
    int stopCloudRecording();
    int choseEncoder(int encoder);
    int login(const QString& userName, const QString& password);
    bool isSupportPhoneFeature() const;
    static QString getErrorCodeDescribe(int code);

    // Look-ups in the list of the client's own meeting window, which hands over its model and takes it back with null.
    void setConfCtrlModel(const ConfControlListModel* model) { m_people = model; }
    const ConfControlListModel* getConfCtrlModel() const { return m_people; }
    QStringList getDeviceIdListSort() const;
    /// The user's id itself when he isn't there.
    QString getDeviceIdByUserId(const QString& userId) const;
    QString getDisplayNameByDeviceId(const QString& deviceId) const;

    // The order of the current conference's participants, and where their pictures go.
    void saveSortIndexConfig(const QStringList& deviceIds);
    /// Each of them once.
    wqUserPtrList sortIndexByConfig(const wqUserPtrList& persons) const;
    void getAspectRatio(QORCLOUD::QorRECT rect, int layoutModel, int count, int& width, int& height) const;
    QORCLOUD::QorRECT CalulateAspectRatioRect(QORCLOUD::QorRECT rect, int width, int height) const;
    QORCLOUD::QorRECT CalulateElementRect(QORCLOUD::QorRECT rect, int layoutModel, int count, int index) const;
    QORCLOUD::QorRECT CalulateCustomRect(const QORCLOUD::CONF::CustomLayoutInfo& info) const;
    // These three belong to the GUI thread.
    /// A widget's winId(), before the join: the engine then draws there and opens no window. Good for one call.
    void setVideoContainerHandle(void* handle, int index);
    /// Tiles by "deviceId", in the container's points; the scale is its device pixel ratio.
    void setLayout(std::vector<QORCLOUD::CONF::UserLayout> tiles, QORCLOUD::QorRECT* area, double scale);
    bool checkDeviceInLayout(const QString& deviceId) const { return m_devicesInLayout.contains(deviceId); }
    bool setPersonAvatar(const QString&, const QString&) { return true; }

    /// Repeats an attempt that was refused, however it began.
    void joinAgain(const QuickJoinData& refused);
    void setJoinWay(const JoinWay& way);
    JoinWay getJoinWay() const;
    /// Whether the engine and the call server know this device, so that a call can begin. From any thread.
    bool isMeetingReady() const { return m_isMeetingReady; }
    void setMeetingReady(bool ready);
    /// Whether a meeting is in progress.
    bool getSdkIsRunning() const;
    /// This device in the conferences.
    QString getDeviceId() const;

    /// Signs the meeting engine out.
    int logout();
    int startLiveStream(const QString& streamUrl, const QString& streamKey, const QString& pageUrl);

    // Microphone, speaker, camera and options of the meeting engine. Without an engine, numbers are -1, lists are empty
    // and what is passed by reference stays as it is; a result of 0 is good.
    void setMuteAudioOnEntry(bool& mute);
    void getMuteAudioOnEntry(bool& muted) const;
    void setMuteVideoOnEntry(bool& mute);
    void getMuteVideoOnEntry(bool& muted) const;
    void setEnableAutoJoinAudio(bool& enable);
    void getEnableAutoJoinAudio(bool& enabled) const;

    QList<QORCLOUD::DeviceInfo> getMicphoneList() const;
    QORCLOUD::DeviceInfo getSelectedMicphone() const;
    int selectMicphone(std::string id, std::string name);
    /// Volumes are from 0 to 100.
    int getMicphoneVol(float& volume) const;
    int setMicphoneVol(float volume);
    int testMicphoneRecording(bool start);
    int testMicphonePlaying(bool start);

    QList<QORCLOUD::DeviceInfo> getSpeakerList() const;
    QORCLOUD::DeviceInfo getSelectedSpeaker() const;
    int selectSpeaker(std::string id, std::string name);
    int getSpeakerVol(float& volume) const;
    int setSpeakerVol(float volume);
    int testSpeakerPlaying(bool start);

    QList<QORCLOUD::DeviceInfo> getCameraList() const;
    QORCLOUD::DeviceInfo getSelectedCamera() const;
    int selectCamera(std::string id, const std::string& name);
    int testCameraPreview(bool start);
    int setVideoPreviewParentWnd(void* handle, QRect area);

    bool getEnableAutoAdjustMic() const;
    int setEnableAutoAdjustMic(bool on);
    bool getEnableHDVideo() const;
    /// -1 without a camera.
    int setEnableHDVideo(bool on);
    bool getEnableHardwareEncode() const;
    int setEnableHardwareEncode(bool on);

    // The running meeting. The engine acts after the call.
    int setEnableCamera(bool enable);
    int setEnableMic(bool enable);
    /// The source is a window's handle, or a screen's index up to 10.
    int setEnableShare(bool enable, void* source);
    void setShareContainerHandle(void* handle);
    int setShareContainerSize(QRect area, double scale);
    // The engine does these by itself.
    void setEnableLog(bool) {}

    // Not used by the client itself.
    void reqReclaimHost(const QString& deviceId);
    void reportSigningResult();
    void reportRollingResult(bool answered);
    int reqStartLocalRecording();
    int reqStopLocalRecording();
    /// The engine's own settings.
    void showSettingDialog(QRect area);
    /// The engine has no switch for the speaker.
    int setEnableSpeaker(bool) { return -1; }
    void slot_callEnd() {}

public slots:
    // Joining.
    /// Joins, and answers an invitation that rings meanwhile.
    void slot_checkBellRing(const WqConference& info);
    /// Remembers the number of a conference that was joined by it.
    void slot_DialingSucceeded(const WqConfChange& changeinfo);
    /// The conference library has an engine call that must run on the GUI thread.
    void slot_doSdkInternalTaskInUiThread();
    void slot_activeMtgSdkConfWindow();

    // Invitation texts and links.
    void slot_sharingConfInfo(const QString& confId, ShareType shareType);
    void slot_onSharingConfInfo(const QString& strConfInfo, const QString& strConfLink, const QString& confId,
                                uint tag);
    void slot_onSharingConfroomInfo(const QString& strConfInfo, const QString& strConfLink);
    void slot_onSharingConfroomLink(const QString& strConfInfo, const QString& strConfLink);

    // What the meeting's information panel shows is gathered in these three steps, and then left with the SDK.
    void slot_prepareMeetingPanel();
    void slot_onSharingConfInfoForDisp(const QString& strConfInfo, const QString& strConfLink);
    void slot_onGetPrivacyurl(const QJsonObject& dataObj);

    // Who is in the meeting.
    void slot_onEndpoints(const WqConfChange& confchange, const WqUserList& endpoints, uint purpose);
    void slot_onSdkNotifyEnpointChange(const std::string& data);
    /// Tells the name under which the directory knows him now.
    void slot_onUserNameChange(const QString& userid, const QString& name = {});

    // Bringing telephones and room devices in. Without an engine nothing happens.
    void slot_confCallH323Device(const QString& deviceName, const QString& deviceIp, const QString& deviceType,
                                 const QString& cmdId);
    void slot_confHangupH323Device(const QString& userId, const QString& cmdId);
    void slot_phoneInvitate(const QString& countryCode, const QString& name, const QString& number);
    /// The format is "H323" or "SIP".
    void slot_dialout(const QString& numberFormat, const QString& number);
    void slot_pairCodeInvite(const QString& confNumber, const QString& pairNumber);
    /// Adds to the list.
    void slot_getCallInH323AddressInfo(QStringList& aAddress_list, QString& aAeeting_num);

    // Not used by the client itself.
    void slot_onCallEnd() { emit sig_onCallEnd(); }
    void slot_onCallConnected() { emit sig_onCallConnected(); }
    void slot_addNewMember(int) {}
    void slot_onIndication(void* winId, const QString& name) { emit sig_onIndication(winId, name); }
    void slot_onLayoutSpeakerIndication(void* winId) { emit sig_onLayoutSpeakerIndication(winId); }

signals:
    // Requests that the business thread carries out. A tag decides which signal brings the answer.
    void sig_confRoomSearch(QString userid);
    void sig_confRoominfo(QString confroomid);
    void sig_confRoomupdate(WqConferenceRoom roomInfo);
    void sig_confRoomAvaliable(qlonglong startTime, qlonglong endTime, bool distinguish, QString excludeconferenceid,
                               unsigned int tag = RequestTag::NONE);
    void sig_confRoomAvaliableRecurr(qlonglong startTime, qlonglong endTime, qlonglong m_recurrenceStartTime,
                                     qlonglong m_recurrenceEndTime, QString cron, bool distinguish,
                                     QString excludeconferenceid, unsigned int tag = RequestTag::NONE);
    void sig_sharingConfRoomInfo(QString confroomId, unsigned int tag = RequestTag::NONE);
    void sig_localConfRoomDetail(QString localRoomId);
    void sig_localConfRoomSearch();
    void sig_confSearchWithLimit(qlonglong startTime, qlonglong endTime, uint count, uint offset, bool future,
                                 bool history, unsigned int tag = RequestTag::NONE);
    void sig_confCalendarPreview(qlonglong startTime, qlonglong endTime, QString participantID);
    void sig_confInfo(QString confid, QString startTime, unsigned int tag = RequestTag::NONE);
    void sig_shortConfInfo(QString confid, QString startTime, unsigned int tag = RequestTag::NONE);
    void sig_confCreate(WqConference confc, unsigned int tag = 0);
    void sig_confUpdate(WqConference confc, unsigned int tag = 0);
    void sig_confDel(QString confID);
    void sig_confTemplateDetail(QString confTemplateID);
    void sig_confTemplateUpdate(WqConference confTemplate, unsigned int tag = 0);
    void sig_confTemplateDelete(QString confTemplateID);
    void sig_confTemplateSearch(QString userID);
    void sig_confControlJoin(WqConference confinfo);
    void sig_confControlterminate(QString confid);
    void sig_confControlAddParticipant(QString confid, WqUserList userList, WqConference::NotifyType nofity);
    void sig_ConfControlRefuse(QString confid, QString partyid);
    void sig_endpoints(QString confid, uint purpose);
    void sig_confPrerecord(QString confid, bool bRecord);
    void sig_confSyncdata(QString deviceType, bool bExist);
    void sig_confControlhandup(QString confid, QString guid, bool ishandup);
    void sig_confControlcontentshare(QString confid, QString guid, bool isOpen);
    void sig_confSigning(QString confid, QString externalDeviceId, qlonglong signTime);
    void sig_confRolling(QString confid, QString externalDeviceId, bool bRolled);
    void sig_confDisconnectparticipant(QString confid, QString externalDeviceId);
    void sig_confExtend(QString confid, int minutes, QStringList confidList);

    // Requests that are handed to the service at once, on the thread that emits them.
    void sig_confControlMuteaudio_local(QString confid, QString guid, bool mute);
    void sig_confControlmuteaudio(QString confid, QString guid, bool mute);
    void sig_confControlmuteAll(QString confid, bool mute, bool bAllowUnmuteByself);
    void sig_confControlmutevideo(QString confid, QString guid, bool mute);
    void sig_confControlauthority(QString confid, QString guid, bool authority);
    void sig_confControlMakeHost(QString confid, QString externalDeviceId);
    void sig_confControlReclaimhost(QString confid, QString externalDeviceId);
    void sig_confControlMakeCohost(QString confid, QString externalDeviceId, bool bCohost);
    void sig_confControllockmeeting(QString confid, bool bLock);
    void sig_confControlendmeeting();
    void sig_confControlleavemeeting();
    void sig_changeInviteMode(QString confid, QString inviteMode);

    // Results, and what the service reports by itself.
    /// Follows the result signals of every request that was refused, lost with the connection or never answered, and of
    /// a template's creation, change and deletion ("SUCCESS"). The refusal's text has been shown to the user.
    void sig_onConfRequestEnded(QString command, QString type, QJsonObject result);
    void sig_onConfTemplateCreate(WqConference confTemplate);
    void sig_onConfTemplateUpdate(WqConference confTemplate);
    void sig_onConfTemplateDelete(QString confTemplateID);
    void sig_onConfRoomSearch(WqConferenceRoomList list);
    void sig_onConfRoominfo(WqConferenceRoom confinfo);
    void sig_onConfRoominfoError();
    void sig_onConfRoomdel(QString roomID);
    void sig_onConfRoomupdate(WqConferenceRoom confinfo);
    void sig_onConfRoomupdateFailed();
    /// To a question with a tag of its own.
    void sig_onConfRoomAvaliable(WqConferenceRoomList list, unsigned int tag);
    void sig_onConfRoomAvaliableForCreate(WqConferenceRoomList list);
    void sig_onConfRoomAvaliableForGroupCreate(WqConferenceRoomList list);
    void sig_onConfRoomAvaliableForTemplateCreate(WqConferenceRoomList list);
    void sig_onConfRoomAvaliableForPlaceCreate(WqConferenceRoomList list);
    void sig_onmeetingroomAuthChange(WqConferenceRoom confRoom);
    void sig_onMeetingRoomChange(WqConferenceRoom confRoom);
    void sig_onlocalConfRoomDetail(WqLocalConfRoom localConfRoom);
    void sig_onlocalConfRoomSearch(WqLocalConfRoomList localConfRoomList);
    void sig_onConfPlaceCreateNotify(WqLocalConfRoom info);
    void sig_onConfPlaceUpdateNotify(WqLocalConfRoom info);
    void sig_onConfPlaceDelNotify(QString ID);
    void sig_onConfSearch(WqConferenceList);
    void sig_onConfSearchMore(WqConferenceList);
    void sig_onConfSearchFailed();
    void sig_onConfSearchNoMore();
    void sig_onReqConfHistList(WqConferenceList);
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
    void sig_onConfTemplateDetail(WqConference confTemplate);
    void sig_onConfTemplateSearch(WqConferenceList confTemplateList);
    void sig_onConfControljoin(WqConference confinfo);
    void sig_onConfNeedPwd(bool tip);
    void sig_onConfControlterminate(QString status);
    void sig_onSharingConfInfoForDisp(QString strConfInfo, QString strConfLink);
    void sig_onConfControlTurnAsController(QString status, QString msg);
    void sig_onConfControlAddParticipant(QString status, QString msg);
    void sig_onRefuseJoin(QString confid, bool operationOK);
    void sig_onConfControlMuteaudio_local(QString confid, bool mute);
    void sig_onConfControlmuteaudio(QString deviceid, bool mute);
    void sig_onConfControlmuteAll(QString confid, bool mute);
    void sig_onConfControlAdminAllowUnmute(QString confid, bool allow);
    void sig_onConfControlmutevideo(QString deviceid, bool mute);
    void sig_onConfControlauthority(QString userid, bool oautriz);
    void sig_onConfSyncdata(QString deviceType, bool bExist);
    void sig_onConfControlhandup(QString deviceid, bool ishandup);
    void sig_onConfControlcontentshare(QString devieceid, int nRet);
    void sig_onconferenceSign(qlonglong signTime, int duration);
    void sig_onconferenceSignclose();
    void sig_onconfSigning(QString deviceId, bool bSigned);
    void sig_onconfRolling(QString deviceId, bool bSigned);
    void sig_onconfDisconnectparticipant(QString externalDeviceId, bool bSuccess);
    void sig_onconfExtend(QString confid, int minutes, bool bSuccess, WqConferenceList conflist);
    void sig_onConfExtendNotify(WqConference conf);
    /// The id is empty for the one call that the conference library holds.
    void sig_onSdkNotifyCallCanceled(QString conferenceId);
    void sig_onConfmgrLayoutChange(QString confId, WqConfLayout layoutInfo);
    void sig_onConfmgrEndpointChange(WqConfChange changeinfo);
    void sig_onConfmgrEndpointsRequst(WqConfChange changeinfo);
    void sig_onConfmgrParticipantRequest(WqConfChange changeinfo);
    void sig_onConfmgrParticipantChange(WqConfChange changeinfo);
    void sig_onConfmgrConferenceChange(WqConfChange changeinfo);
    void sig_activateConf(QString confid);
    void sig_deActivateConf(QString confid);
    void sig_onConfChange(WqConfChange changeinfo);
    void sig_onConfLaunchFailed();
    void sig_onConfLaunched(WqConference info);
    void sig_onConfStart(WqConference info);
    void sig_onConfSchedule(WqConference info);
    void sig_onConfTerminate(WqConference info);
    void sig_onConfDelNotify(WqConference info);
    void sig_onConfAboutToEnd(QString confid, QString conftitle, QString roomid);
    void sig_onConferenceInvitationPolicyChange(WqConference info);
    void sig_onAdvanceOptionsOk();
    void sig_onSharingConfroom(QString strConfInfo, QString strConfLink);

    // What the service or the conference library asks of this device.
    void sig_confControlRecord(bool bRecord);
    void sig_hostRequestStartAudio();
    void sig_hostRequestStartVideo();
    void sig_confCallH323Device(QString deviceName, QString deviceIp, QString deviceType, QString cmdId);
    void sig_confHangupH323Device(QString userId, QString cmdId);
    void sig_doSdkInternalTaskInUiThread();

    // The meeting engine's state.
    void sig_onMeetingReady();
    void sig_onSdkReady(int err);
    void sig_sdk_init_failed(int err);
    void sig_onSdkLogin();
    void sig_onLogout(bool bPossitive, QString reason);
    void sig_onCallConnected();
    void sig_joinConfSuccess();
    void sig_onCallEnd();
    void sig_addNewMember(int number);
    void sig_onMicSpkVolumeChange(int micVolume, int spkVolume);
    void sig_onActiveUserChange(QString deviceId);
    void sig_onConfContentChange(bool enabled, QString deviceId);
    void sig_H323Result(QString result, QString data);
    void sig_onSdkReqQuit(QString sRole, QString sConfid);
    void sig_showInviteDlg();
    void sig_showOngoingConfInfo(QPoint pos, QString hostName);
    void sig_joiningBreakoutRoom();
    void sig_leavingBreakoutRoom();
    void sig_hideBreakoutRoomTipWindow();
    void sig_showWaitingRoomWindow();
    void sig_hideWaitingRoomWindow();
    void sig_showWaitHostJoinWindow();
    void sig_hideWaitHostJoinWindow();

    // Who is in the meeting.
    void sig_onEndpoints(WqConfChange confchange, WqUserList endpoints);
    void sig_onEndpointsForInvite(WqConfChange confchange, WqUserList endpoints);
    void sig_onEndpointsForDisp(WqUserList endpoints);
    void sig_onUserNameChange(QString userid, QString name = {});

    // Between windows.
    void sig_sharingConfInfo(QString confId, ShareType shareType);
    void sig_activeConfWindow();
    void sig_confBeginJoin(WqConference confinfo);
    void sig_hangup();
    void sig_answerThePhone();
    void sig_onConfSearchInMainPanel(qlonglong startTime, qlonglong endTime, QString participantID);
    void sig_jumpToHistoryListPage();
    void sig_setDateMarked(QDate date, bool mark);
    void sig_setCurConfRoom(WqConferenceRoom confRoom);
    void sig_addConf(WqConference conf);
    void sig_conferenceChanged(WqConference changedConf);
    void sig_conflistIsEmpty();
    void sig_ifConflistEmpty(bool empty);
    void sig_invitePeople(WqConference conf);
    void sig_closeConfPopUpWgt();
    void sig_onConfWgtPosChange();
    void sig_onConfRenderDoubleClick(bool comesForward = true);
    void sig_onConfRenderMouseMove();
    void sig_reqConfWgtWindowState(Qt::WindowState eState);

    // The client itself emits none of these.
    void sig_confRoomdel(QString roomID);
    void sig_confRoomChangePassWord(QString roomid, QString password);
    void sig_confSearch(qlonglong startTime, qlonglong endTime, uint count, uint offset, QString participantID,
                        unsigned int tag = 0);
    void sig_confTemplateCreate(WqConference confTemplate);
    void sig_confControlTurnAsController(QString confid, QString extDevID);
    void sig_confControlAdminAllowUnmute(QString confid, bool allow);
    void sig_startAdHOCConf();
    void sig_onCallConnecting();
    void sig_sdk_error(int err);
    void sig_updateCalendarPreview();
    void sig_confLeave();
    void sig_conferenceChanged(QString inviteMode);
    void sig_confCalendarPreview(qlonglong startTime, qlonglong endTime);
    void sig_onIndication(void* winId, QString name);
    void sig_onLayoutSpeakerIndication(void* winId);
    void sig_historicalWindow();
    void sig_updateAutoGenOfConfRoom(bool autoGen);
    void sig_onSdkNotifyEnpointChange(std::string data);
    void sig_onSharingConfroomInfo(QString strConfInfo, QString strConfLink);
    void sig_onSharingConfroomLink(QString strConfInfo, QString strConfLink);
    void sig_onLayoutIndication(ev::engine::EVLayoutIndication& layout);
    void sig_updateSdkVideoWindows();
    void sig_sdk_notReady(int err);
    void sig_generalConfEdit();
    void sig_setCurConf(WqConference conf);
    void sig_setCurConfTemp(WqConference confTemp);
    void sig_setCurLocalConfRoom(WqLocalConfRoom localConfRoom);
    void sig_onConfLockedStatusChanged(bool lock);
    void sig_onShowExitConfReason(QString exitReason);
    void sig_ConfPing(QString confid, QString externaldeviceid);

private:
    friend class SDK_Notififer;

    explicit WqConfCtrl(QObject* parent = nullptr);

    void connectRequests();
    void connectResults();
    void connectRoomAnswers();
    void connectServerRequests();
    void connectOwnAnswers();
    void connectToItself();

    void publishMeetingPanel();
    /// Emits the request with the current conference's id and the device's, if there are both.
    template<class Signal, class... Values>
    void requestFor(const QString& deviceId, Signal signal, Values... values);

    /// The service answers a booking and announces the conference, in either order.
    void showBooked();
    void announceConferenceChange(const JsonReader& message, WqConfChange& notice);
    void announceEndpointChange(const JsonReader& endpoint, WqConfChange& notice);

    QPointer<WqQorUIInterface> m_facade;
    /// Null until the engine has reported for the first time, on a thread of its library.
    std::atomic<QORCLOUD::AVSDK*> m_media{nullptr};
    std::atomic<JoinWay> m_joinWay{JoinWay::Page};
    std::atomic<bool> m_isMeetingReady{false};
    SDK_Notififer m_notifier;
    QJsonObject m_meetingPanel;
    const ConfControlListModel* m_people = nullptr;
    int m_videoContainer = 0;
    QStringList m_devicesInLayout;
    QString m_bookedId; ///< of a conference or series that the user has booked, until it is shown
    WqConference m_announced;
};

Q_DECLARE_METATYPE(WqConfCtrl::ShareType)
