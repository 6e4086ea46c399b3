#pragma once

#include "avengine_interface.h"
#include "reachable.h"

namespace QORCLOUD {

/// The engine as its users see it: knows whether the meeting service is authenticated, holds a login back until then,
/// and leaves the rest to the meeting engine.
class AVSDK_Common_Logic final : public AVSDK, private MeetingUiControlInterface
{
public:
    explicit AVSDK_Common_Logic(const std::string& engineType);
    ~AVSDK_Common_Logic() override;

    void setNotifier(Listener* listener) override;
    void setQorLogger(std::shared_ptr<spdlog::logger> logger) override;

    int init(const std::string& initPara) override;
    int cleanup() override;
    int login(const std::string& user, const std::string& password) override;
    int logout() override;
    int join(const std::string& number, const std::string& password, const std::string& displayName) override;
    void setZak(const std::string& zak) override;
    void setCustomUIOption(CustomUIType type, bool flag) override;
    MeetingUiControlInterface* getMeetingUiControlInterface() override { return this; }

    // What the engine does by itself
    int leave() override { return engine_->leave(); }
    int endMeeting() override { return engine_->endMeeting(); }
    int getMyUserID() override { return engine_->getMyUserID(); }
    bool checkIsHost() override { return engine_->checkIsHost(); }
    int getAttendeeStatusByUserid(_st_AttendeeStatus& status, const std::string& userid) override
    {
        return engine_->getAttendeeStatusByUserid(status, userid);
    }
    int getAllAttendeeStatus(std::map<std::string, _st_AttendeeStatus>& attendees) override
    {
        return engine_->getAllAttendeeStatus(attendees);
    }
    int changeUserName(const std::string& userid, const std::string& newName, bool saveUserName) override
    {
        return engine_->changeUserName(userid, newName, saveUserName);
    }

    int muteAudioLocal() override { return engine_->muteAudioLocal(); }
    int unmuteAudioLocal() override { return engine_->unmuteAudioLocal(); }
    bool isAudioMuted() override { return engine_->isAudioMuted(); }
    bool isVideoOn() override { return engine_->isVideoOn(); }
    int muteVideo() override { return engine_->muteVideo(); }
    int unmuteVideo() override { return engine_->unmuteVideo(); }
    int muteAudioAll(bool flag) override { return engine_->muteAudioAll(flag); }
    int unmuteAudioAll() override { return engine_->unmuteAudioAll(); }
    bool setAllowUnmute(const std::string& userid, bool allow) override
    {
        return engine_->setAllowUnmute(userid, allow);
    }
    int muteAudio(const std::string& userid, bool flag) override { return engine_->muteAudio(userid, flag); }
    int unmuteAudio(const std::string& userid) override { return engine_->unmuteAudio(userid); }
    int startAttendeeVideo(const std::string& userid) override { return engine_->startAttendeeVideo(userid); }
    int stopAttendeeVideo(const std::string& userid) override { return engine_->stopAttendeeVideo(userid); }

    // The meeting service forbids these to nobody who is in the meeting.
    bool canUnMuteBySelf() override { return engine_->isInMeeting(); }
    bool IsParticipantsUnmuteSelfAllowed() override { return engine_->isInMeeting(); }
    bool IsParticipantsStartVideoAllowed() override { return engine_->isInMeeting(); }
    bool IsParticipantsRenameAllowed() override { return engine_->isInMeeting(); }
    bool CanStartShare() override { return engine_->isInMeeting(); }

    int muteAudioOnEntry(bool mute) override { return engine_->muteAudioOnEntry(mute); }
    bool isMuteAudioOnEntry() override { return engine_->isMuteAudioOnEntry(); }
    int muteVideoOnEntry(bool mute) override { return engine_->muteVideoOnEntry(mute); }
    bool isMuteVideoOnEntry() override { return engine_->isMuteVideoOnEntry(); }
    int enableAutoJoinAudio(bool enable) override { return engine_->enableAutoJoinAudio(enable); }
    bool isAutoJoinAudioEnabled() override { return engine_->isAutoJoinAudioEnabled(); }

    int setHost(const std::string& userid) override { return engine_->setHost(userid); }
    int reclaimHost() override { return engine_->reclaimHost(); }
    int setCohost(const std::string& userid) override { return engine_->setCohost(userid); }
    int unSetCohost(const std::string& userid) override { return engine_->unSetCohost(userid); }
    int admitToMeeting(const std::string& userid) override { return engine_->admitToMeeting(userid); }
    int lockMeeting(bool lock) override { return engine_->lockMeeting(lock); }
    bool isMeetingLocked() override { return engine_->isMeetingLocked(); }

    std::vector<DeviceInfo> getCameraList() override { return engine_->getCameraList(); }
    std::vector<DeviceInfo> getMicList() override { return engine_->getMicList(); }
    std::vector<DeviceInfo> getSpeakerList() override { return engine_->getSpeakerList(); }
    int selectCamera(std::string& id) override { return engine_->selectCamera(id); }
    int selectMic(std::string& id, std::string&) override { return engine_->selectMic(id); }
    int selectSpeaker(std::string& id, std::string&) override { return engine_->selectSpeaker(id); }
    int setMicVol(float& volume) override { return engine_->setMicVol(volume); }
    int getMicVol(float& volume) override { return engine_->getMicVol(volume); }
    int setSpeakerVol(float& volume) override { return engine_->setSpeakerVol(volume); }
    int getSpeakerVol(float& volume) override { return engine_->getSpeakerVol(volume); }
    bool isAutoAdjustMicEnabled() override { return engine_->isAutoAdjustMicEnabled(); }
    int enableAutoAdjustMic(bool enable) override { return engine_->enableAutoAdjustMic(enable); }
    bool isHdVideoEnabled() override { return engine_->isHdVideoEnabled(); }
    int enableHDVideo(bool enable) override { return engine_->enableHDVideo(enable); }

    int SetVideoPreviewParentWnd(void* window, QorRECT rect) override
    {
        return engine_->SetVideoPreviewParentWnd(window, rect);
    }
    int StartSettingVideoPreview(const std::string& cameraId) override
    {
        return engine_->StartSettingVideoPreview(cameraId);
    }
    int StopSettingVideoPreview() override { return engine_->StopSettingVideoPreview(); }
    int TestMicStartRecording(const std::string& micId) override { return engine_->TestMicStartRecording(micId); }
    int TestMicStopTesting() override { return engine_->TestMicStopTesting(); }
    int TestMicPlayRecording() override { return engine_->TestMicPlayRecording(); }
    int TestMicStopPlayingRecording() override { return engine_->TestMicStopPlayingRecording(); }
    int TestSpeakerStartPlaying(const std::string& speakerId) override
    {
        return engine_->TestSpeakerStartPlaying(speakerId);
    }
    int TestSpeakerStopPlaying() override { return engine_->TestSpeakerStopPlaying(); }

    // The others are told that something is shared. No picture travels, so it doesn't matter of what.
    int startAppShare(void*) override { return engine_->startShare(); }
    int startMonitorShare(int) override { return engine_->startShare(); }
    int StopShare() override { return engine_->StopShare(); }
    int startLiveStreamWithSteamingURL(const std::string& streamUrl, const std::string& streamKey,
                                       const std::string& broadcastUrl) override
    {
        return engine_->startLiveStreamWithSteamingURL(streamUrl, streamKey, broadcastUrl);
    }
    int showSettingDlg(const QorRECT& rect) override { return engine_->showSettingDlg(rect); }

    // Every video container shows the tiles that it is given, and a share container is filled whatever its size.
    void setVideoContainerHandle(void* view, int index, ContainerType) override
    {
        engine_->setVideoContainerHandle(view, index);
    }
    void* getVideoContainerHandle(int index) override { return engine_->getVideoContainerHandle(index); }
    void noticeVideoContainerVisible(bool visible, int index) override
    {
        engine_->noticeVideoContainerVisible(visible, index);
    }
    int setLayout(std::vector<QorUserLayout>& tiles, QorRECT*, int index) override
    {
        return engine_->setLayout(tiles, index);
    }
    void setShareContainerHandle(void* view, int index) override { engine_->setShareContainerHandle(view, index); }
    void* getShareContainerHandle(int index) override { return engine_->getShareContainerHandle(index); }
    int shareContainerResize(QorRECT, int) override { return 0; }

    int callH323device(const std::string& deviceName, const std::string& deviceIp, const std::string& deviceType,
                       const std::string& cmdId) override
    {
        return engine_->callH323device(deviceName, deviceIp, deviceType, cmdId);
    }
    int cancelCallH323device() override { return engine_->cancelCallH323device(); }
    int hangupH323device(const std::string& userid, const std::string& cmdId) override
    {
        return engine_->hangupH323device(userid, cmdId);
    }

private:
    enum AuthState {
        AV_AUTH_STATE_NONE = 0,
        AV_AUTH_STATE_AUTHENTICATING = 1,
        AV_AUTH_STATE_FAILED = 2,
        AV_AUTH_STATE_OK = 3
    };

    int backToConference() override { return engine_->backToConference(); }

    /// The engine's events: some move the states, and all go on to the listener.
    void _internal_cb_notify(const std::string& group, const std::string& type, const std::string& data);
    void onSdkReady(bool isGood);
    void onAuthIdentityExpired(bool isGood);

    Reachable<Listener> notifier_;

    std::mutex mutex_; ///< guards what follows, and is never held during a call of the engine or the listener
    AuthState auth_state_ = AV_AUTH_STATE_NONE;
    std::string init_para_; ///< what auth_state_ is about
    bool is_guest_ = false;
    bool is_login_waiting_ = false; ///< for the authentication, with the two that follow
    std::string username_;
    std::string password_;
    std::string zak_;

    std::unique_ptr<AVEngine_Interface> engine_;
};

} // namespace QORCLOUD
