/*
 * Forwards the operations of AVSDK to another AVSDK, m_engine, along one of two routes.
 * asyncForward() stores the operation, the engine and the arguments in m_queue, calls m_notifier
 * and returns a default value; the call reaches the engine later, when the application answers
 * with runTask(). syncForward() makes the call on the spot and hands back the engine's own result.
 * Each override picks its route in its body, so a query can be answered before a change that was
 * queued earlier has been made. Queued entries hold the bare engine pointer, so the engine must
 * outlast them.
 */
#pragma once

#include "fntaskqueue.h"

namespace QORCLOUD {

/// The engine as the whole client sees it: what changes the engine's state waits for the application's UI thread and
/// answers 0 or false at once; everything else, join() among it, runs on the caller's thread. The two kinds aren't
/// ordered against each other.
class AVSDKWrapper_QV final : public AVSDK
{
public:
    /// The notifier is called once after each queued call; it asks the application for one runTask() on its UI thread.
    AVSDKWrapper_QV(AVSDK* engine, std::function<void()> notifier);

    /// Runs the oldest queued call, if there is one.
    void runTask();
    /// Asks again for every call that still waits: whoever should have run it may not have heard of it.
    void announceAgain();
    /// Drops what waits.
    void clear();

    /// Queues a task in line with the calls.
    void runOnUiThread(std::function<void()> task);

    /// Queues a call for the UI thread, whatever route the operation has below.
    template<typename Result, typename... Parameters, typename... Arguments>
    Result asyncForward(Result (AVSDK::*operation)(Parameters...), Arguments&&... arguments)
    {
        // Parameters and Arguments are deduced separately, so an argument need not have exactly
        // the type that the operation declares, as long as it converts.
        m_queue->enqueue(operation, m_engine, std::forward<Arguments>(arguments)...);
        // This comes after the enqueue, so that a runTask() prompted by it finds the call in the
        // queue. The notifier runs on the caller's thread.
        m_notifier();
        // The value is made here and not by the engine: 0 for int, false for bool. It says that
        // the call was queued, not how it went, and the engine's real result never comes back to
        // this caller.
        return Result();
    }

    /// Calls the engine at once, whatever route the operation has below.
    template<typename Result, typename... Parameters, typename... Arguments>
    Result syncForward(Result (AVSDK::*operation)(Parameters...), Arguments&&... arguments)
    {
        // The operation is a pointer to a virtual member of AVSDK, so the call ends in the
        // override of the engine's own class. The result, and whatever the engine writes through
        // references, is there when this returns.
        return (m_engine->*operation)(std::forward<Arguments>(arguments)...);
    }

    int init(const std::string& initPara) override;
    // Unlike most operations that change something, this one is forwarded at once, so it can
    // overtake calls queued before it and its result is the engine's.
    int changeUserName(const std::string& userid, const std::string& newName, bool saveUserName) override;
    int callH323device(const std::string& deviceName, const std::string& deviceIp, const std::string& deviceType,
                       const std::string& cmdId) override;
    int cancelCallH323device() override;
    int hangupH323device(const std::string& userid, const std::string& cmdId) override;
    void setCustomUIOption(CustomUIType type, bool flag) override;

    // On the UI thread
    int login(const std::string& user, const std::string& password) override
    {
        // A 0 from here doesn't mean that the user is signed in, only that the sign-in waits for
        // runTask().
        return asyncForward(&AVSDK::login, user, password);
    }
    int logout() override { return asyncForward(&AVSDK::logout); }
    int leave() override { return asyncForward(&AVSDK::leave); }
    int endMeeting() override { return asyncForward(&AVSDK::endMeeting); }
    int AllowParticipantsToRename(bool allow) override
    {
        return asyncForward(&AVSDK::AllowParticipantsToRename, allow);
    }
    int AllowParticipantsToUnmuteSelf(bool allow) override
    {
        return asyncForward(&AVSDK::AllowParticipantsToUnmuteSelf, allow);
    }
    int LowerAllHands() override { return asyncForward(&AVSDK::LowerAllHands); }
    int LowerHand(unsigned int userid) override { return asyncForward(&AVSDK::LowerHand, userid); }
    int RaiseHand() override { return asyncForward(&AVSDK::RaiseHand); }
    int muteAudioLocal() override { return asyncForward(&AVSDK::muteAudioLocal); }
    int muteVideo() override { return asyncForward(&AVSDK::muteVideo); }
    int unmuteVideo() override { return asyncForward(&AVSDK::unmuteVideo); }
    int muteAudioAll(bool flag) override { return asyncForward(&AVSDK::muteAudioAll, flag); }
    int unmuteAudioAll() override { return asyncForward(&AVSDK::unmuteAudioAll); }
    bool setAllowUnmute(const std::string& userid, bool allow) override
    {
        // This returns false even if the engine later accepts the change, so a caller can't read
        // false as a refusal.
        return asyncForward(&AVSDK::setAllowUnmute, userid, allow);
    }
    int muteAudio(const std::string& userid, bool flag) override
    {
        return asyncForward(&AVSDK::muteAudio, userid, flag);
    }
    int unmuteAudio(const std::string& userid) override { return asyncForward(&AVSDK::unmuteAudio, userid); }
    int muteAudioOnEntry(bool mute) override { return asyncForward(&AVSDK::muteAudioOnEntry, mute); }
    int startAttendeeVideo(const std::string& userid) override
    {
        return asyncForward(&AVSDK::startAttendeeVideo, userid);
    }
    int stopAttendeeVideo(const std::string& userid) override
    {
        return asyncForward(&AVSDK::stopAttendeeVideo, userid);
    }
    int muteVideoOnEntry(bool mute) override { return asyncForward(&AVSDK::muteVideoOnEntry, mute); }
    int lockMeeting(bool lock) override { return asyncForward(&AVSDK::lockMeeting, lock); }
    int setHost(const std::string& userid) override { return asyncForward(&AVSDK::setHost, userid); }
    int reclaimHost() override { return asyncForward(&AVSDK::reclaimHost); }
    int setCohost(const std::string& userid) override { return asyncForward(&AVSDK::setCohost, userid); }
    int unSetCohost(const std::string& userid) override { return asyncForward(&AVSDK::unSetCohost, userid); }
    int enableWaitingRoomWhenJoinMeeting(bool enable) override
    {
        return asyncForward(&AVSDK::enableWaitingRoomWhenJoinMeeting, enable);
    }
    // Only the pointer is queued, not what it points to, so the window must still exist when
    // runTask() gets to this call.
    int startAppShare(void* window) override { return asyncForward(&AVSDK::startAppShare, window); }
    int startMonitorShare(int screen) override { return asyncForward(&AVSDK::startMonitorShare, screen); }
    int StopShare() override { return asyncForward(&AVSDK::StopShare); }
    int startLocalRecording(const std::string& path) override
    {
        return asyncForward(&AVSDK::startLocalRecording, path);
    }
    int stopLocalRecording() override { return asyncForward(&AVSDK::stopLocalRecording); }
    int startCloudRecording() override { return asyncForward(&AVSDK::startCloudRecording); }
    int stopCloudRecording() override { return asyncForward(&AVSDK::stopCloudRecording); }
    int inviteUserbyPhone(const std::string& country, const std::string& number, const std::string& name) override
    {
        return asyncForward(&AVSDK::inviteUserbyPhone, country, number, name);
    }
    int inviteUserByPairingCode(const std::string& code, const std::string& name) override
    {
        return asyncForward(&AVSDK::inviteUserByPairingCode, code, name);
    }
    int enableAutoJoinAudio(bool enable) override { return asyncForward(&AVSDK::enableAutoJoinAudio, enable); }
    int enableAutoAdjustMic(bool enable) override { return asyncForward(&AVSDK::enableAutoAdjustMic, enable); }
    int enableHDVideo(bool enable) override { return asyncForward(&AVSDK::enableHDVideo, enable); }
    int enableHardwareEncode(bool enable) override { return asyncForward(&AVSDK::enableHardwareEncode, enable); }
    int EnableJoinBeforeHost(bool enable) override { return asyncForward(&AVSDK::EnableJoinBeforeHost, enable); }
    int startLiveStreamWithSteamingURL(const std::string& streamUrl, const std::string& streamKey,
                                       const std::string& broadcastUrl) override
    {
        return asyncForward(&AVSDK::startLiveStreamWithSteamingURL, streamUrl, streamKey, broadcastUrl);
    }

    // At once
    void setNotifier(Listener* listener) override { return syncForward(&AVSDK::setNotifier, listener); }
    void setQorLogger(std::shared_ptr<spdlog::logger> logger) override
    {
        return syncForward(&AVSDK::setQorLogger, logger);
    }
    int setLanginfo(AVSDK_Language language) override { return syncForward(&AVSDK::setLanginfo, language); }
    // Only the engine's cleanup is called here; the queue is left as it is. Calls that still wait
    // would reach the engine after its cleanup unless clear() drops them first.
    int cleanup() override { return syncForward(&AVSDK::cleanup); }
    void setVideoContainerHandle(void* view, int index, ContainerType type) override
    {
        return syncForward(&AVSDK::setVideoContainerHandle, view, index, type);
    }
    // A getter has to take the direct route: queued, it would give the caller a null pointer
    // whatever the engine holds.
    void* getVideoContainerHandle(int index) override { return syncForward(&AVSDK::getVideoContainerHandle, index); }
    void noticeVideoContainerVisible(bool visible, int index) override
    {
        return syncForward(&AVSDK::noticeVideoContainerVisible, visible, index);
    }
    void setShareContainerHandle(void* view, int index) override
    {
        return syncForward(&AVSDK::setShareContainerHandle, view, index);
    }
    void* getShareContainerHandle(int index) override { return syncForward(&AVSDK::getShareContainerHandle, index); }
    int shareContainerResize(QorRECT rect, int index) override
    {
        return syncForward(&AVSDK::shareContainerResize, rect, index);
    }
    int SetVideoPreviewParentWnd(void* window, QorRECT rect) override
    {
        return syncForward(&AVSDK::SetVideoPreviewParentWnd, window, rect);
    }
    int join(const std::string& number, const std::string& password, const std::string& displayName) override
    {
        // A leave() just before this may still be in the queue. With leave() and then join(), and
        // no runTask() between them, the engine gets the join first and the leave after it.
        return syncForward(&AVSDK::join, number, password, displayName);
    }
    int getMyUserID() override { return syncForward(&AVSDK::getMyUserID); }
    // The answer is the engine's present state. Right after reclaimHost() it can still be the old
    // one, since that call waits in the queue.
    bool checkIsHost() override { return syncForward(&AVSDK::checkIsHost); }
    int setLayout(std::vector<QorUserLayout>& tiles, QorRECT* rect, int index) override
    {
        // The tiles and the rectangle belong to the caller and are passed by reference and by
        // pointer. The engine works on them during this call, so nothing needs to keep them alive
        // afterwards on behalf of the wrapper.
        return syncForward(&AVSDK::setLayout, tiles, rect, index);
    }
    int getAttendeeStatusByUserid(_st_AttendeeStatus& status, const std::string& userid) override
    {
        // The status is filled in by the engine before this returns. On the queue the caller would
        // go on with an untouched record, and the reference could be dangling by the time the call
        // was made.
        return syncForward(&AVSDK::getAttendeeStatusByUserid, status, userid);
    }
    int getAllAttendeeStatus(std::map<std::string, _st_AttendeeStatus>& attendees) override
    {
        return syncForward(&AVSDK::getAllAttendeeStatus, attendees);
    }
    bool IsParticipantsUnmuteSelfAllowed() override { return syncForward(&AVSDK::IsParticipantsUnmuteSelfAllowed); }
    int spotlightVideo(bool spotlight, unsigned int userid) override
    {
        return syncForward(&AVSDK::spotlightVideo, spotlight, userid);
    }
    // Its counterpart muteAudioLocal() is queued. If a caller mutes and then unmutes before
    // runTask() has run, the engine gets the unmute first and the mute last.
    int unmuteAudioLocal() override { return syncForward(&AVSDK::unmuteAudioLocal); }
    bool canUnMuteBySelf() override { return syncForward(&AVSDK::canUnMuteBySelf); }
    // While a muteAudioLocal() waits in the queue, this still reports the state before it.
    bool isAudioMuted() override { return syncForward(&AVSDK::isAudioMuted); }
    bool isVideoOn() override { return syncForward(&AVSDK::isVideoOn); }
    bool isMuteAudioOnEntry() override { return syncForward(&AVSDK::isMuteAudioOnEntry); }
    bool isMuteVideoOnEntry() override { return syncForward(&AVSDK::isMuteVideoOnEntry); }
    bool isMeetingLocked() override { return syncForward(&AVSDK::isMeetingLocked); }
    std::vector<DeviceInfo> getCameraList() override { return syncForward(&AVSDK::getCameraList); }
    // The id is a non-const reference, so the engine may change the caller's string; the direct
    // call lets such a change arrive.
    int selectCamera(std::string& id) override { return syncForward(&AVSDK::selectCamera, id); }
    std::vector<DeviceInfo> getMicList() override { return syncForward(&AVSDK::getMicList); }
    int selectMic(std::string& id, std::string& name) override { return syncForward(&AVSDK::selectMic, id, name); }
    int setMicVol(float& volume) override { return syncForward(&AVSDK::setMicVol, volume); }
    // The volume comes back through the reference and the int is the engine's result code, so both
    // need the direct call.
    int getMicVol(float& volume) override { return syncForward(&AVSDK::getMicVol, volume); }
    std::vector<DeviceInfo> getSpeakerList() override { return syncForward(&AVSDK::getSpeakerList); }
    int selectSpeaker(std::string& id, std::string& name) override
    {
        return syncForward(&AVSDK::selectSpeaker, id, name);
    }
    int setSpeakerVol(float& volume) override { return syncForward(&AVSDK::setSpeakerVol, volume); }
    int getSpeakerVol(float& volume) override { return syncForward(&AVSDK::getSpeakerVol, volume); }
    int StartSettingVideoPreview(const std::string& cameraId) override
    {
        return syncForward(&AVSDK::StartSettingVideoPreview, cameraId);
    }
    int StopSettingVideoPreview() override { return syncForward(&AVSDK::StopSettingVideoPreview); }
    int TestMicStartRecording(const std::string& micId) override
    {
        return syncForward(&AVSDK::TestMicStartRecording, micId);
    }
    int TestMicStopTesting() override { return syncForward(&AVSDK::TestMicStopTesting); }
    int TestMicPlayRecording() override { return syncForward(&AVSDK::TestMicPlayRecording); }
    int TestMicStopPlayingRecording() override { return syncForward(&AVSDK::TestMicStopPlayingRecording); }
    int TestSpeakerStartPlaying(const std::string& speakerId) override
    {
        return syncForward(&AVSDK::TestSpeakerStartPlaying, speakerId);
    }
    int TestSpeakerStopPlaying() override { return syncForward(&AVSDK::TestSpeakerStopPlaying); }
    std::vector<std::string> GetViewableShareSourceList() override
    {
        return syncForward(&AVSDK::GetViewableShareSourceList);
    }
    bool CanStartShare() override { return syncForward(&AVSDK::CanStartShare); }
    // A startLocalRecording() queued earlier may reach the engine only after this path has been
    // set.
    int setRecordingPath(const std::string& path) override { return syncForward(&AVSDK::setRecordingPath, path); }
    int getCallInH323AddressInfo(std::vector<std::string>& addresses, std::string& meetingNumber) override
    {
        // Both parameters are outputs that the engine can fill only while the caller's variables
        // exist, hence the direct call.
        return syncForward(&AVSDK::getCallInH323AddressInfo, addresses, meetingNumber);
    }
    bool isSupportPhoneFeature() override { return syncForward(&AVSDK::isSupportPhoneFeature); }
    void* getMeetingFeatureSettingInterface() override
    {
        return syncForward(&AVSDK::getMeetingFeatureSettingInterface);
    }
    // enableAutoJoinAudio() is queued, so a read straight after it can return the old setting. The
    // same holds for the three queries that follow and their setters.
    bool isAutoJoinAudioEnabled() override { return syncForward(&AVSDK::isAutoJoinAudioEnabled); }
    bool isAutoAdjustMicEnabled() override { return syncForward(&AVSDK::isAutoAdjustMicEnabled); }
    bool isHdVideoEnabled() override { return syncForward(&AVSDK::isHdVideoEnabled); }
    bool isHardwareEncodeEnabled() override { return syncForward(&AVSDK::isHardwareEncodeEnabled); }
    bool IsJoinBeforeHostEnabled(bool& enabled) override
    {
        // The reference and the returned bool are two separate answers, and both come straight
        // from the engine.
        return syncForward(&AVSDK::IsJoinBeforeHostEnabled, enabled);
    }
    bool setConfInfo(const std::string& info) override { return syncForward(&AVSDK::setConfInfo, info); }
    void choseEncoder(int encoder) override { return syncForward(&AVSDK::choseEncoder, encoder); }
    int showSettingDlg(const QorRECT& rect) override { return syncForward(&AVSDK::showSettingDlg, rect); }
    MeetingInterpretationInterface* getMeetingInterpretationInterface() override
    {
        // The caller gets the engine's own object. Calls made on it go to it directly, without the
        // queue and without a notification.
        return syncForward(&AVSDK::getMeetingInterpretationInterface);
    }
    MeetingUiControlInterface* getMeetingUiControlInterface() override
    {
        return syncForward(&AVSDK::getMeetingUiControlInterface);
    }
    void* getMeetingExtendOptionInterface() override { return syncForward(&AVSDK::getMeetingExtendOptionInterface); }
    // Since login() is queued, a value set after login() was called can still reach the engine
    // before the login does.
    void setZak(const std::string& zak) override { return syncForward(&AVSDK::setZak, zak); }

private:
    // Not owned: the wrapper never deletes it. Every forwarded call goes through it unchecked, so
    // it must not be null.
    AVSDK* const m_engine;
    // Obtained from getInstance() and not owned. The pointer never changes, but clear() drops
    // whatever is in that queue, including tasks from runOnUiThread().
    FnTaskQueue* const m_queue;
    // Must hold a function, since calling an empty std::function throws. It can be called from
    // several threads at once, as each caller that queues something calls it on its own thread. It
    // is unrelated to the listener that setNotifier() passes to the engine.
    const std::function<void()> m_notifier;
};

} // namespace QORCLOUD
