#pragma once

#include "avsdk.h"
#include <functional>

namespace QORCLOUD {

/// A meeting engine, as the common logic drives it. Calls come from any thread. User ids are decimal texts; integer
/// results are 0 for success.
class AVEngine_Interface
{
public:
    /// Group, type and data of an event; called on the main thread alone.
    using NotifyCallback = std::function<void(const std::string&, const std::string&, const std::string&)>;

    explicit AVEngine_Interface(NotifyCallback callback);
    virtual ~AVEngine_Interface() = default;

    // Account
    virtual int init(const std::string& initPara) = 0;
    /// Ends everything. Once this returns, the callback isn't called any more.
    virtual void stop() = 0;
    virtual int login(const std::string& user, const std::string& password) = 0;
    virtual int logout() = 0;

    // Joining, leaving and attendees
    struct Entry
    {
        std::string meetingNumber;
        std::string meetingPassword;
        std::string displayName;
        std::string participantId;
        std::string zak;
        bool isGuest = false;
    };
    virtual int join(const Entry& entry) = 0;
    virtual int leave() = 0;
    virtual int endMeeting() = 0;
    virtual bool isInMeeting() = 0;
    virtual int getMyUserID() = 0;
    virtual bool checkIsHost() = 0;
    virtual int getAttendeeStatusByUserid(_st_AttendeeStatus& status, const std::string& userid) = 0;
    virtual int getAllAttendeeStatus(std::map<std::string, _st_AttendeeStatus>& attendees) = 0;

    // Controls of the meeting
    virtual int changeUserName(const std::string& userid, const std::string& newName, bool saveUserName) = 0;
    virtual int muteAudioLocal() = 0;
    virtual int unmuteAudioLocal() = 0;
    virtual bool isAudioMuted() = 0;
    virtual bool isVideoOn() = 0;
    virtual int muteVideo() = 0;
    virtual int unmuteVideo() = 0;
    virtual int muteAudioAll(bool flag) = 0;
    virtual int unmuteAudioAll() = 0;
    virtual bool setAllowUnmute(const std::string& userid, bool allow) = 0;
    virtual int muteAudio(const std::string& userid, bool flag) = 0;
    virtual int unmuteAudio(const std::string& userid) = 0;
    virtual int startAttendeeVideo(const std::string& userid) = 0;
    virtual int stopAttendeeVideo(const std::string& userid) = 0;
    virtual int setHost(const std::string& userid) = 0;
    virtual int reclaimHost() = 0;
    virtual int setCohost(const std::string& userid) = 0;
    virtual int unSetCohost(const std::string& userid) = 0;
    virtual int admitToMeeting(const std::string& userid) = 0;
    virtual int lockMeeting(bool lock) = 0;
    virtual bool isMeetingLocked() = 0;
    virtual int startShare() = 0;
    virtual int StopShare() = 0;
    virtual int startLiveStreamWithSteamingURL(const std::string& streamUrl, const std::string& streamKey,
                                               const std::string& broadcastUrl) = 0;

    // Choices for joining
    virtual bool isAutoJoinAudioEnabled() = 0;
    virtual int enableAutoJoinAudio(bool enable) = 0;
    virtual bool isMuteAudioOnEntry() = 0;
    virtual int muteAudioOnEntry(bool mute) = 0;
    virtual bool isMuteVideoOnEntry() = 0;
    virtual int muteVideoOnEntry(bool mute) = 0;

    // The meeting window
    virtual int showMeetingPanel(bool visible) = 0;
    virtual int showInviteButtom(bool visible) = 0;
    virtual int showShareButtom(bool visible) = 0;
    virtual int showRecordButton(bool visible) = 0;
    virtual int showChatButtom(bool visible) = 0;
    virtual int setDisableInviteSMS(bool disable) = 0;
    virtual int setDisableInviteEmail(bool disable) = 0;
    virtual int setDisableCopyURL(bool disable) = 0;
    virtual int setCallinRoomSystemHidden(bool hidden) = 0;
    virtual int setCalloutRoomSystemHidden(bool hidden) = 0;
    virtual int showSettingDlg(const QorRECT& rect) = 0;
    virtual int backToConference() = 0;

    // The program's windows in its place
    virtual void setVideoContainerHandle(void* view, int index) = 0;
    virtual void* getVideoContainerHandle(int index) = 0;
    virtual void noticeVideoContainerVisible(bool visible, int index) = 0;
    virtual int setLayout(const std::vector<QorUserLayout>& tiles, int index) = 0;
    virtual void setShareContainerHandle(void* view, int index) = 0;
    virtual void* getShareContainerHandle(int index) = 0;

    // Devices; volumes go from 0 to 100
    virtual std::vector<DeviceInfo> getCameraList() = 0;
    virtual std::vector<DeviceInfo> getMicList() = 0;
    virtual std::vector<DeviceInfo> getSpeakerList() = 0;
    virtual int selectCamera(const std::string& id) = 0;
    virtual int selectMic(const std::string& id) = 0;
    virtual int selectSpeaker(const std::string& id) = 0;
    virtual int setSpeakerVol(float& volume) = 0;
    virtual int getSpeakerVol(float& volume) = 0;
    virtual int setMicVol(float& volume) = 0;
    virtual int getMicVol(float& volume) = 0;
    virtual bool isAutoAdjustMicEnabled() = 0;
    virtual int enableAutoAdjustMic(bool enable) = 0;
    virtual bool isHdVideoEnabled() = 0;
    virtual int enableHDVideo(bool enable) = 0;

    // Trying devices out
    /// Where the preview is shown from its next start on.
    virtual int SetVideoPreviewParentWnd(void* window, const QorRECT& rect) = 0;
    virtual int StartSettingVideoPreview(const std::string& cameraId) = 0;
    virtual int StopSettingVideoPreview() = 0;
    virtual int TestMicStartRecording(const std::string& micId) = 0;
    virtual int TestMicStopTesting() = 0;
    virtual int TestMicPlayRecording() = 0;
    virtual int TestMicStopPlayingRecording() = 0;
    virtual int TestSpeakerStartPlaying(const std::string& speakerId) = 0;
    virtual int TestSpeakerStopPlaying() = 0;

    // Room devices
    virtual int callH323device(const std::string& deviceName, const std::string& deviceIp,
                               const std::string& deviceType, const std::string& cmdId) = 0;
    virtual int cancelCallH323device() = 0;
    virtual int hangupH323device(const std::string& userid, const std::string& cmdId) = 0;

protected:
    /// The one way in which events are told.
    int sendNotify(const std::string& group, const std::string& type, const std::string& data);

private:
    const NotifyCallback m_callback;
};

} // namespace QORCLOUD
