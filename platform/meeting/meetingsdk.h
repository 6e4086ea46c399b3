#pragma once

#include "meetingsdktypes.h"
#include "qorexport.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// The meeting service as the engine drives it: sign-in, joining and leaving, participants, devices, sharing, the
// meeting window. It knows no Qt; the window and the devices come from a part of their own (meetingsdkwindow.h), which
// may be absent.
//
// Every call answers at once, on any thread, and never calls back from inside. What happens is reported later to the
// delegates, each thing once and in order, on the main thread and without any lock held. What the getters answer
// changes together with the reports: in onUserJoin() the new participant is there.
//
// A service, controller or helper takes one delegate, and a later one replaces it, also for reports that are on their
// way. The SDK shares the delegate's ownership. Services, controllers and helpers themselves live as long as the
// process.

// What a delegate leaves out does nothing. Callbacks below "never reported" belong to the interface, but the service
// has no occasion for them.

class MeetingSdkDelegate
{
public:
    virtual ~MeetingSdkDelegate() = default;
};

class MeetingSdkAuthDelegate : public MeetingSdkDelegate
{
public:
    virtual void onMeetingSdkAuthReturn(MeetingSdkAuthError /*result*/) {}
    /// The token isn't accepted any more.
    virtual void onMeetingSdkAuthIdentityExpired() {}
    /// The reason is for people.
    virtual void onMeetingSdkLogin(MeetingSdkLoginStatus /*status*/, const std::string& /*failReason*/) {}
    virtual void onMeetingSdkLogout() {}
    /// The account isn't accepted any more.
    virtual void onMeetingSdkIdentityExpired() {}
};

class MeetingSdkMeetingServiceDelegate : public MeetingSdkDelegate
{
public:
    /// The error belongs to Failed, the reason to Ended.
    virtual void onMeetingStatusChange(MeetingSdkMeetingStatus /*status*/, MeetingSdkMeetingError /*error*/,
                                       EndMeetingReason /*reason*/)
    {
    }
    // Never reported.
    virtual void onWaitMeetingSessionKey(const std::string& /*key*/) {}
    virtual void onMeetingStatisticWarning(int /*type*/) {}
};

class MeetingSdkMeetingActionControllerDelegate : public MeetingSdkDelegate
{
public:
    virtual void onUserJoin(const std::vector<std::uint32_t>& /*users*/) {}
    virtual void onUserLeft(const std::vector<std::uint32_t>& /*users*/) {}
    virtual void onUserAudioStatusChange(const std::vector<MeetingSdkUserAudioStatus>& /*changes*/) {}
    virtual void onVideoStatusChange(MeetingSdkVideoStatus /*status*/, std::uint32_t /*userID*/) {}
    virtual void onHostChange(std::uint32_t /*userID*/) {}
    /// The user has become a co-host or is none any more.
    virtual void onCoHostChange(std::uint32_t /*userID*/) {}
    virtual void onUserNameChanged(std::uint32_t /*userID*/, const std::string& /*userName*/) {}
    virtual void onActiveVideoUserChanged(std::uint32_t /*userID*/) {}
    virtual void onActiveSpeakerVideoUserChanged(std::uint32_t /*userID*/) {}
    virtual void onHostAskUnmute() {}
    virtual void onHostAskStartVideo() {}
    virtual void onMeetingLockStatus(bool /*locked*/) {}
    // Never reported.
    virtual void onChatMessageNotification(const std::string& /*message*/) {}
    virtual void onUserInfoUpdate(std::uint32_t /*userID*/) {}
    virtual void onSpotlightVideoUserChange(const std::vector<std::uint32_t>& /*users*/) {}
    virtual void onUserActiveAudioChange(const std::vector<std::uint32_t>& /*users*/) {}
    virtual void onLowOrRaiseHandStatusChange(bool /*raised*/, std::uint32_t /*userID*/) {}
    virtual void onJoinMeetingResponse(int /*response*/) {}
    virtual void onActiveSpeakerChanged(std::uint32_t /*userID*/) {}
    virtual void onMultiToSingleShareNeedConfirm(int /*confirm*/) {}
};

class MeetingSdkASControllerDelegate : public MeetingSdkDelegate
{
public:
    /// Who shares hears SelfBegin and SelfEnd, the others OtherBegin followed by ViewOther, and OtherEnd.
    virtual void onSharingStatus(MeetingSdkShareStatus /*status*/, std::uint32_t /*userID*/) {}
    // Never reported.
    virtual void onShareStatusLocked(bool /*locked*/) {}
    virtual void onShareContentChanged(int /*content*/) {}
    virtual void onAnnotationSupportPropertyChanged(bool /*support*/, std::uint32_t /*shareSourceUserID*/) {}
};

class MeetingSdkMeetingRecordDelegate : public MeetingSdkDelegate
{
public:
    virtual void onRecordStatus(MeetingSdkRecordingStatus /*status*/) {}
    // Never reported.
    virtual void onRecord2MP4Done(bool /*success*/, const std::string& /*path*/) {}
    virtual void onRecord2MP4Progressing(int /*percentage*/) {}
    virtual void onRecordPrivilegeChange(bool /*canRecord*/) {}
    virtual void onCustomizedRecordingSourceReceived(int /*source*/) {}
};

class MeetingSdkH323HelperDelegate : public MeetingSdkDelegate
{
public:
    virtual void onCalloutStatusReceived(MeetingSdkH323CalloutStatus /*status*/) {}
    // Never reported.
    virtual void onPairCodeResult(MeetingSdkH323PairingResult /*result*/, std::int64_t /*meetingNumber*/) {}
};

class MeetingSdkPhoneHelperDelegate : public MeetingSdkDelegate
{
public:
    // Never reported.
    virtual void onInviteCalloutUserStatus(PhoneStatus /*status*/, PhoneFailedReason /*reason*/) {}
    virtual void onCallMeStatus(PhoneStatus /*status*/, PhoneFailedReason /*reason*/) {}
};

class MeetingSdkMeetingUIControllerDelegate : public MeetingSdkDelegate
{
public:
    virtual void onToolbarInviteButtonClick() {}
    /// The id is the local user's, or 0 outside the meeting proper.
    virtual void onClickLeaveMeeting(std::uint32_t /*participantID*/) {}
    virtual void onToolbarShareButtonClick() {}
    virtual void onParticipantButtonClicked() {}
    virtual void onAudioButtonClicked(std::uint32_t /*userID*/, int /*audioSession*/) {}
    // Never reported.
    virtual void onCustomLiveButtonClicked() {}
    virtual void onNeedShowLeaveMeetingWindow() {}
    virtual void onAudioSettingMenuButtonClicked() {}
    virtual void onBreakoutRoomsButtonClick() {}
    virtual void onCloseCaptionButtonClick() {}
};

class MeetingSdkWaitingRoomDelegate : public MeetingSdkDelegate
{
public:
    virtual void onUserJoinWaitingRoom(std::uint32_t /*userID*/) {}
    virtual void onUserLeftWaitingRoom(std::uint32_t /*userID*/) {}
};

/// Given to a delegate for the time of its answer.
class MeetingSdkWebinarRegisterHelper
{
public:
    virtual MeetingSdkWebinarRegisterType getWebinarRegisterType() const = 0;
    virtual MeetingSdkError inputEmail(const std::string& email, const std::string& screenName) = 0;

protected:
    ~MeetingSdkWebinarRegisterHelper() = default;
};

class MeetingSdkWebinarControllerDelegate : public MeetingSdkDelegate
{
public:
    /// The meeting takes registered people only. Any answer but 0 gives the join up.
    virtual MeetingSdkError onWebinarNeedRegisterResponse(MeetingSdkWebinarRegisterHelper* /*helper*/)
    {
        return MeetingSdkError_ServiceMissing;
    }
    // Never reported.
    virtual void onSelfAllowTalkNoti() {}
    virtual void onSelfDisallowTalkNoti() {}
    virtual void onPromoteAttendee2PanelistResultNoti(int /*result*/) {}
    virtual void onDepromotePanelist2AttendeeResultNoti(int /*result*/) {}
    virtual void onAllowAttendeeChatStatusChangedNoti(int /*privilege*/) {}
    virtual void onDisAllowAttendeeChatStatusChangedNoti() {}
    virtual void onAllowPanelistStartVideoNoti() {}
    virtual void onDisAllowPanelistStartVideoNoti() {}
    virtual void onAttendeeAudioStatusNoti(std::uint32_t /*userID*/, bool /*canTalk*/, bool /*isMuted*/) {}
};

class MeetingSdkSettingTestAudioDelegate : public MeetingSdkDelegate
{
public:
    /// 0 to 100, several times a second during a test, and 0 at its end.
    virtual void onMicLevelChanged(unsigned /*level*/) {}
    virtual void onSpeakerLevelChanged(unsigned /*level*/) {}
    // Never reported.
    virtual void onMicTestStatusChanged(int /*status*/) {}
    virtual void onSpeakerTestStatusChanged(bool /*running*/) {}
};

class MeetingSdkSettingVideoDelegate : public MeetingSdkDelegate
{
public:
    virtual void onCameraStatusChanged(MeetingSdkDeviceStatus /*status*/) {}
    virtual void onSelectedCameraChanged(const std::string& /*deviceID*/) {}
};

class MeetingSdkSettingAudioDeviceDelegate : public MeetingSdkDelegate
{
public:
    virtual void onMicDeviceStatusChanged(MeetingSdkDeviceStatus /*status*/) {}
    virtual void onSpeakerDeviceStatusChanged(MeetingSdkDeviceStatus /*status*/) {}
    virtual void onSelectedMicDeviceChanged() {}
    virtual void onSelectedSpeakerDeviceChanged() {}
};

class MeetingSdkAuthService
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkAuthDelegate> delegate) = 0;
    /// 0: the request is on its way, and onMeetingSdkAuthReturn() tells how it ended, within about 10 s.
    virtual MeetingSdkError sdkAuth(const MeetingSdkAuthContext& context) = 0;
    /// 0: accepted, and onMeetingSdkLogin() tells how it ended, within about 10 s. The password is the plain one.
    /// Whoever was in with another account or password is logged out.
    virtual MeetingSdkError login(const std::string& user, const std::string& password, bool rememberMe) = 0;
    virtual MeetingSdkError logout() = 0;

protected:
    ~MeetingSdkAuthService() = default;
};

class MeetingSdkMeetingActionController
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkMeetingActionControllerDelegate> delegate) = 0;
    /// Nothing outside a meeting.
    virtual std::optional<MeetingSdkUserInfo> getMyself() const = 0;
    virtual std::optional<MeetingSdkUserInfo> getUserByUserID(std::uint32_t userID) const = 0;
    /// In the order of joining, the local user included.
    virtual std::vector<std::uint32_t> getParticipantsList() const = 0;
    /// Unmuting somebody else asks them: only they can switch their own microphone or camera on.
    virtual MeetingSdkError actionMeetingWithCmd(MeetingSdkActionMeetingCmd cmd, std::uint32_t userID,
                                                 bool onScreen) = 0;
    virtual MeetingSdkError makeHost(std::uint32_t userID) = 0;
    virtual MeetingSdkError assignCoHost(std::uint32_t userID) = 0;
    virtual MeetingSdkError revokeCoHost(std::uint32_t userID) = 0;
    virtual MeetingSdkError changeUserName(std::uint32_t userID, const std::string& newName) = 0;
    virtual MeetingSdkError expelUser(std::uint32_t userID) = 0;
    /// A locked meeting lets nobody in but its owner.
    virtual MeetingSdkError lockMeeting(bool lock) = 0;
    virtual bool isMeetingLocked() const = 0;

protected:
    ~MeetingSdkMeetingActionController() = default;
};

/// Sharing the own screen. The others are told that it is shared; no picture travels.
class MeetingSdkASController
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkASControllerDelegate> delegate) = 0;
    virtual MeetingSdkError startShare() = 0;
    virtual MeetingSdkError stopShare() = 0;

protected:
    ~MeetingSdkASController() = default;
};

class MeetingSdkMeetingRecordController
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkMeetingRecordDelegate> delegate) = 0;

protected:
    ~MeetingSdkMeetingRecordController() = default;
};

class MeetingSdkH323Helper
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkH323HelperDelegate> delegate) = 0;
    /// A device that takes the call joins the meeting as a participant of its own. Unless the call is refused here, the
    /// delegate is told its one end: any status but Ring. It is Unknown when the connection breaks.
    virtual MeetingSdkError calloutH323Device(const H323DeviceInfo& device) = 0;
    /// The call that began last, of those under way. It fails, and its device doesn't come.
    virtual MeetingSdkError cancelCallout() = 0;

protected:
    ~MeetingSdkH323Helper() = default;
};

class MeetingSdkPhoneHelper
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkPhoneHelperDelegate> delegate) = 0;

protected:
    ~MeetingSdkPhoneHelper() = default;
};

class MeetingSdkWaitingRoomController
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkWaitingRoomDelegate> delegate) = 0;

protected:
    ~MeetingSdkWaitingRoomController() = default;
};

class MeetingSdkWebinarController
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkWebinarControllerDelegate> delegate) = 0;

protected:
    ~MeetingSdkWebinarController() = default;
};

class MeetingSdkBreakoutRoomsController
{
public:
    virtual MeetingSdkError leaveBreakoutRoom() = 0;

protected:
    ~MeetingSdkBreakoutRoomsController() = default;
};

class MeetingSdkLiveStreamHelper
{
public:
    virtual MeetingSdkError startLiveStreamByURL(const std::string& url, const std::string& streamKey,
                                                 const std::string& broadcastURL) = 0;

protected:
    ~MeetingSdkLiveStreamHelper() = default;
};

/// What the meeting window shows, and whether it acts on a click by itself. Set before the window opens.
class MeetingSdkMeetingConfiguration
{
public:
    virtual void setHideMeetingInfoButtonOnVideo(bool hide) = 0;
    virtual void setDisableToolbarLeaveButtonClickOriginAction(bool disable) = 0;
    virtual void setDisableToolbarInviteButtonClickOriginAction(bool disable) = 0;
    virtual void setDisableCustomLiveStreamAction(bool disable) = 0;
    virtual void setHideRegisterWebinarInfoWindow(bool hide) = 0;
    virtual void setHideTelephoneInAudiowWindow(bool hide) = 0;
    virtual void hideSDKButtons(bool hide, MeetingSdkButtonType button) = 0;

protected:
    ~MeetingSdkMeetingConfiguration() = default;
};

/// A button that the program put into the meeting window. Releasing it takes it out. Main thread only.
class MeetingSdkWindowButton
{
public:
    virtual ~MeetingSdkWindowButton() = default;
    virtual void setHidden(bool hidden) = 0;
};

/// The meeting window, as long as it is open. Afterwards its frame is empty and its buttons are gone. Main thread only.
class MeetingSdkWindow
{
public:
    virtual ~MeetingSdkWindow() = default;
    /// On the desktop, without the title bar.
    virtual MeetingSdkRect contentFrame() const = 0;
    /// The picture is a file or resource name, or one of the window's own: "button_info". The frame counts from the
    /// content's top left; room is kept free for 23 × 23 at (5, 23). It keeps that place when the window is resized.
    virtual std::shared_ptr<MeetingSdkWindowButton>
    addImageButton(const MeetingSdkRect& frame, const std::string& image, std::function<void()> onClick) = 0;
};

class MeetingSdkMeetingUIController
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkMeetingUIControllerDelegate> delegate) = 0;
    /// An empty frame leaves the place to the window. "window" may be null; it gets the component's window, or nothing.
    /// Called on another thread, it is carried out on the main thread and gives no window.
    virtual MeetingSdkError showMeetingComponent(MeetingSdkMeetingComponent component,
                                                 std::shared_ptr<MeetingSdkWindow>* window, bool show, bool inPanel,
                                                 const MeetingSdkRect& frame) = 0;

    // Native windows of the program, under numbers of its choice; null takes one away. With a video container the SDK
    // opens no window: it draws the tiles there, and its notices into the first.
    virtual void setVideoContainer(int index, void* window) = 0;
    virtual void* getVideoContainer(int index) const = 0;
    virtual void setVideoContainerVisible(int index, bool visible) = 0;
    virtual MeetingSdkError setVideoTiles(int index, const std::vector<MeetingSdkTile>& tiles) = 0;
    /// Says who shares, and fills its window at any size.
    virtual void setShareContainer(int index, void* window) = 0;
    virtual void* getShareContainer(int index) const = 0;

protected:
    ~MeetingSdkMeetingUIController() = default;
};

/// Controllers and helpers may be nothing.
class MeetingSdkMeetingService
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkMeetingServiceDelegate> delegate) = 0;
    /// 0: the join has begun. A second one while a meeting runs is refused.
    virtual MeetingSdkError joinMeeting(const MeetingSdkJoinMeetingElements& elements) = 0;
    /// Good in every state, also while joining.
    virtual MeetingSdkError leaveMeetingWithCmd(MeetingSdkLeaveMeetingCmd cmd) = 0;

    virtual MeetingSdkMeetingActionController* getMeetingActionController() = 0;
    virtual MeetingSdkMeetingUIController* getMeetingUIController() = 0;
    virtual MeetingSdkMeetingConfiguration* getMeetingConfiguration() = 0;
    virtual MeetingSdkASController* getASController() = 0;
    virtual MeetingSdkMeetingRecordController* getRecordController() = 0;
    virtual MeetingSdkH323Helper* getH323Helper() = 0;
    virtual MeetingSdkPhoneHelper* getPhoneHelper() = 0;
    virtual MeetingSdkWaitingRoomController* getWaitingRoomController() = 0;
    virtual MeetingSdkWebinarController* getWebinarController() = 0;
    virtual MeetingSdkBreakoutRoomsController* getBreakoutRoomsController() = 0;
    virtual MeetingSdkLiveStreamHelper* getLiveStreamHelper() = 0;

protected:
    ~MeetingSdkMeetingService() = default;
};

// Trying the devices out. An empty device id means the chosen one. What runs ends when it is stopped, when a meeting
// begins, and with the SDK. The Qt part does it: without it the answer is NoWindow. Called on another thread than the
// main one, a test begins in its turn, and 0 doesn't say how.

class MeetingSdkSettingTestAudioHelper
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkSettingTestAudioDelegate> delegate) = 0;

    virtual MeetingSdkError startMicRecording(const std::string& deviceID) = 0;
    virtual MeetingSdkError stopMicRecording() = 0;
    /// The last seconds of the recording, also while it goes on, on the chosen loudspeaker. It ends by itself.
    virtual MeetingSdkError playMicRecording() = 0;
    virtual MeetingSdkError stopPlayingMicRecording() = 0;
    /// A tone, again and again.
    virtual MeetingSdkError startSpeakerTone(const std::string& deviceID) = 0;
    virtual MeetingSdkError stopSpeakerTone() = 0;

protected:
    ~MeetingSdkSettingTestAudioHelper() = default;
};

class MeetingSdkSettingTestVideoHelper
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkSettingVideoDelegate> delegate) = 0;

    /// Shows the camera's picture in a native window of this program, whose end is the preview's, too. An empty frame
    /// fills the window. Refused during a meeting, which has a picture of its own.
    virtual MeetingSdkError startPreview(const std::string& deviceID, void* window, const MeetingSdkRect& frame) = 0;
    virtual MeetingSdkError stopPreview() = 0;

protected:
    ~MeetingSdkSettingTestVideoHelper() = default;
};

class MeetingSdkAudioSetting
{
public:
    virtual void setDelegate(std::shared_ptr<MeetingSdkSettingAudioDeviceDelegate> delegate) = 0;
    virtual MeetingSdkSettingTestAudioHelper* getSettingSpeakerTestHelper() = 0;
    virtual MeetingSdkSettingTestAudioHelper* getSettingMicrophoneTestHelper() = 0;
    virtual std::vector<MeetingSdkDeviceInfo> getAudioDeviceList(bool microphones) const = 0;
    /// 0 to 255; what lies outside is refused.
    virtual MeetingSdkError setAudioDeviceVolume(MeetingSdkDeviceKind kind, int volume) = 0;
    virtual int getAudioDeviceVolume(MeetingSdkDeviceKind kind) const = 0;
    virtual bool isJoinAudoWhenJoinMeetingOn() const = 0;
    virtual MeetingSdkError enableAutoJoinVoip(bool enable) = 0;
    virtual bool isMuteMicWhenJoinMeetingOn() const = 0;
    virtual MeetingSdkError enableMuteMicJoinVoip(bool enable) = 0;
    /// Evens out quiet and loud voices, before the volume applies.
    virtual bool isAutoAdjustMicOn() const = 0;
    virtual MeetingSdkError enableAutoAdjustMic(bool enable) = 0;

protected:
    ~MeetingSdkAudioSetting() = default;
};

class MeetingSdkVideoSetting
{
public:
    virtual MeetingSdkSettingTestVideoHelper* getSettingVideoTestHelper() = 0;
    virtual std::vector<MeetingSdkDeviceInfo> getCameraList() const = 0;
    virtual bool isMuteMyVideoWhenJoinMeetingOn() const = 0;
    virtual MeetingSdkError disableVideoJoinMeeting(bool disable) = 0;
    /// The camera films 720 lines in place of 360, or what comes nearest.
    virtual bool isHDVideoOn() const = 0;
    virtual MeetingSdkError enableHDVideo(bool enable) = 0;

protected:
    ~MeetingSdkVideoSetting() = default;
};

class MeetingSdkGeneralSetting
{
public:
    virtual MeetingSdkError setCustomURL(int kind, const std::string& urlString) = 0;
    virtual MeetingSdkError hideSettingComponent(int component, bool hide) = 0;

protected:
    ~MeetingSdkGeneralSetting() = default;
};

/// The settings are there once the SDK is authenticated; before that they are nothing.
class MeetingSdkSettingService
{
public:
    virtual MeetingSdkAudioSetting* getAudioSetting() = 0;
    virtual MeetingSdkVideoSetting* getVideoSetting() = 0;
    virtual MeetingSdkGeneralSetting* getGeneralSetting() = 0;
    virtual MeetingSdkError configToShowUrlLinksInSetting(int kind, bool isHide) = 0;

protected:
    ~MeetingSdkSettingService() = default;
};

class MeetingSdkWindowService;

class MeetingSdk
{
public:
    /// The one SDK of the process, or what a test put in its place. It is exported, so that the program reaches the SDK
    /// of the library that holds it.
    QOR_EXPORT static MeetingSdk* sharedSDK();
    /// For tests: everything that asks from now on gets this one; null gives the real one back. Not owned.
    static void setSharedSDK(MeetingSdk* sdk);

    virtual MeetingSdkError initSDKWithParams(const MeetingSdkInitParams& params) = 0;
    /// "https://HOST[:PORT]" or "HOST[:PORT]"; anything without TLS is refused.
    virtual MeetingSdkError setMeetingSdkDomain(const std::string& domain) = 0;

    /// Services may be nothing: before initSDKWithParams() they are.
    virtual MeetingSdkAuthService* getAuthService() = 0;
    virtual MeetingSdkMeetingService* getMeetingService() = 0;
    virtual MeetingSdkSettingService* getSettingService() = 0;

    /// Runs the function on the main thread, in its turn between the reports. Never waits.
    virtual void runOnMainThread(std::function<void()> function) = 0;
    /// Delivers what is waiting, on the calling thread, which must be the main thread. With a time to wait it returns
    /// as soon as it has delivered something. Gives the number of reports. The Qt part calls it; tests do it
    /// themselves.
    virtual int deliverReports(int waitMilliseconds = 0) = 0;

    /// The screen of the program's first window comes first. None without the Qt part. Main thread only.
    virtual std::vector<MeetingSdkScreen> getScreens() const = 0;
    /// Where the mouse is on the desktop. Main thread only.
    virtual MeetingSdkPoint getMouseLocation() const = 0;

    /// Leaves the meeting, ends the connection and joins the SDK's thread; reports that wait are dropped.
    /// initSDKWithParams() makes it usable again.
    virtual void stop() = 0;

    /// For the Qt part; a double may answer nothing.
    virtual MeetingSdkWindowService* getWindowService() = 0;

protected:
    ~MeetingSdk() = default;
};

/// Calls a method of an object that may be nothing; then nothing happens, and the answer is 0, false or empty:
///     const auto service = ask(MeetingSdk::sharedSDK(), &MeetingSdk::getMeetingService);
///     ask(service, &MeetingSdkMeetingService::leaveMeetingWithCmd, MeetingSdkLeaveMeetingCmd_Leave);
template<typename Object, typename Result, typename Class, typename... Parameters, typename... Arguments>
Result ask(Object* object, Result (Class::*method)(Parameters...), Arguments&&... arguments)
{
    return object ? (object->*method)(std::forward<Arguments>(arguments)...) : Result();
}

template<typename Object, typename Result, typename Class, typename... Parameters, typename... Arguments>
Result ask(const Object* object, Result (Class::*method)(Parameters...) const, Arguments&&... arguments)
{
    return object ? (object->*method)(std::forward<Arguments>(arguments)...) : Result();
}
