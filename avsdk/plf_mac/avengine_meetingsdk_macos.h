#pragma once

#include "avengine_interface.h"
#include "meetingsdk.h"
#include "reachable.h"

#include <array>
#include <atomic>
#include <nlohmann/json.hpp>

namespace QORCLOUD {

class MeetingInfoButton;

/// The engine over the meeting service (meetingsdk.h). It keeps only what the service doesn't know; who is in the
/// meeting, and how, is asked there each time.
class AVEngine_MeetingSdk_Macos final : public AVEngine_Interface
{
public:
    explicit AVEngine_MeetingSdk_Macos(NotifyCallback callback);
    ~AVEngine_MeetingSdk_Macos() override;

    int init(const std::string& initPara) override;
    void stop() override;
    int login(const std::string& user, const std::string& password) override;
    int logout() override;

    int join(const Entry& entry) override;
    int leave() override;
    int endMeeting() override;
    bool isInMeeting() override;
    int getMyUserID() override;
    bool checkIsHost() override;
    int getAttendeeStatusByUserid(_st_AttendeeStatus& status, const std::string& userid) override;
    int getAllAttendeeStatus(std::map<std::string, _st_AttendeeStatus>& attendees) override;

    int changeUserName(const std::string& userid, const std::string& newName, bool saveUserName) override;
    int muteAudioLocal() override;
    int unmuteAudioLocal() override;
    bool isAudioMuted() override;
    bool isVideoOn() override;
    int muteVideo() override;
    int unmuteVideo() override;
    int muteAudioAll(bool flag) override;
    int unmuteAudioAll() override;
    bool setAllowUnmute(const std::string& userid, bool allow) override;
    int muteAudio(const std::string& userid, bool flag) override;
    int unmuteAudio(const std::string& userid) override;
    int startAttendeeVideo(const std::string& userid) override;
    int stopAttendeeVideo(const std::string& userid) override;
    int setHost(const std::string& userid) override;
    int reclaimHost() override;
    int setCohost(const std::string& userid) override;
    int unSetCohost(const std::string& userid) override;
    int admitToMeeting(const std::string& userid) override;
    int lockMeeting(bool lock) override;
    bool isMeetingLocked() override;
    int startShare() override;
    int StopShare() override;
    int startLiveStreamWithSteamingURL(const std::string& streamUrl, const std::string& streamKey,
                                       const std::string& broadcastUrl) override;

    bool isAutoJoinAudioEnabled() override;
    int enableAutoJoinAudio(bool enable) override;
    bool isMuteAudioOnEntry() override;
    int muteAudioOnEntry(bool mute) override;
    bool isMuteVideoOnEntry() override;
    int muteVideoOnEntry(bool mute) override;

    int showMeetingPanel(bool visible) override { return setCustomUIOption(CustomUI_MeetingPanel, visible); }
    int showInviteButtom(bool visible) override { return setCustomUIOption(CustomUI_InviteButton, visible); }
    int showShareButtom(bool visible) override { return setCustomUIOption(CustomUI_ShareButton, visible); }
    int showRecordButton(bool visible) override { return setCustomUIOption(CustomUI_RecordButton, visible); }
    int showChatButtom(bool visible) override { return setCustomUIOption(CustomUI_ChatButton, visible); }
    // The meeting window offers none of these.
    int setDisableInviteSMS(bool) override { return 0; }
    int setDisableInviteEmail(bool) override { return 0; }
    int setDisableCopyURL(bool) override { return 0; }
    int setCallinRoomSystemHidden(bool) override { return 0; }
    int setCalloutRoomSystemHidden(bool) override { return 0; }
    int showSettingDlg(const QorRECT& rect) override;
    int backToConference() override;

    void setVideoContainerHandle(void* view, int index) override;
    void* getVideoContainerHandle(int index) override;
    void noticeVideoContainerVisible(bool visible, int index) override;
    int setLayout(const std::vector<QorUserLayout>& tiles, int index) override;
    void setShareContainerHandle(void* view, int index) override;
    void* getShareContainerHandle(int index) override;

    std::vector<DeviceInfo> getCameraList() override;
    std::vector<DeviceInfo> getMicList() override;
    std::vector<DeviceInfo> getSpeakerList() override;
    int selectCamera(const std::string& id) override;
    int selectMic(const std::string& id) override;
    int selectSpeaker(const std::string& id) override;
    int setSpeakerVol(float& volume) override;
    int getSpeakerVol(float& volume) override;
    int setMicVol(float& volume) override;
    int getMicVol(float& volume) override;
    bool isAutoAdjustMicEnabled() override;
    int enableAutoAdjustMic(bool enable) override;
    bool isHdVideoEnabled() override;
    int enableHDVideo(bool enable) override;

    int SetVideoPreviewParentWnd(void* window, const QorRECT& rect) override;
    int StartSettingVideoPreview(const std::string& cameraId) override;
    int StopSettingVideoPreview() override;
    int TestMicStartRecording(const std::string& micId) override;
    int TestMicStopTesting() override;
    int TestMicPlayRecording() override;
    int TestMicStopPlayingRecording() override;
    int TestSpeakerStartPlaying(const std::string& speakerId) override;
    int TestSpeakerStopPlaying() override;

    int callH323device(const std::string& deviceName, const std::string& deviceIp, const std::string& deviceType,
                       const std::string& cmdId) override;
    int cancelCallH323device() override;
    int hangupH323device(const std::string& userid, const std::string& cmdId) override;

    // For the delegates, on the main thread

    using AVEngine_Interface::sendNotify;
    /// The settings of the service are there from now on.
    void onAuthenticated();
    /// 0 while nobody has let the local user in.
    void setMyUserID(std::uint32_t userid) { _myuserid = userid; }
    void setInBreakoutRoom(bool inside) { _in_breakout_room = inside; }
    bool isInBreakoutRoom() const { return _in_breakout_room; }
    bool isShown(CustomUIType element) const { return _ui_option[element]; }
    bool isEnglish() const { return _applang == 0; }
    /// With which a webinar is joined.
    std::string displayName() const;
    std::string webinarEmail() const;
    void addMeetinginfoButton();
    void removeMeetinginfoButton();
    void onMeetinginfoButtonClick();

private:
    using Link = std::shared_ptr<Reachable<AVEngine_MeetingSdk_Macos>>;

    void registerDelegates();
    int leaveWith(MeetingSdkLeaveMeetingCmd command);
    /// Gives the former one.
    std::string exchangeDisplayName(const std::string& name);
    int setCustomUIOption(CustomUIType type, bool visible);
    /// An event that no report of the service brings: told on the main thread, in its turn.
    void notifyLater(const char* group, const char* type, const nlohmann::json& data);

    const Link _link; ///< shared with the delegates, which the service may keep for longer

    std::array<std::atomic<bool>, 5> _ui_option = {true, true, true, true, true}; ///< by CustomUIType
    std::atomic<std::uint32_t> _myuserid = 0;
    std::atomic<bool> _in_breakout_room = false;
    std::atomic<int> _applang = 1; ///< 0 English, 1 Simplified and 2 Traditional Chinese

    mutable std::mutex _mutex; ///< guards what follows
    std::string _display_name;
    std::string _webinar_email;
    void* _preview_window = nullptr;
    MeetingSdkRect _preview_frame;

    std::shared_ptr<MeetingInfoButton> _info_button; ///< main thread only
};

} // namespace QORCLOUD
