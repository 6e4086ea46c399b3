/*
 * Carries the engine's meeting controls, sharing and join options over to the meeting service.
 * Commands and role changes run through act and changeRole into control, while switches in the
 * audio and video settings run through choose. Both ends fetch the service object anew for each
 * operation, so no pointer to it is kept between calls. Integer operations that need such an
 * object answer -1 when it is null, and otherwise hand the service's own code to the caller. User
 * ids arrive as text and are converted first, so an id that doesn't convert never reaches the
 * service.
 */
#include "avengine_meetingsdk_macos.h"
#include "meetingsdkwindow.h"
#include "qorlogger.h"
#include "sdkaccess.h"

namespace QORCLOUD {

namespace {

// Both targets have the number 0, and the command decides which one is meant: with MuteAudio it is
// the local user, with MuteAll everybody.
constexpr std::uint32_t LOCAL_USER = 0;
constexpr std::uint32_t EVERYBODY = 0;

/// Without a meeting service nothing is done, and that is no success.
template<class... Parameters, class... Arguments>
int control(const char* what, MeetingSdkError (MeetingSdkMeetingActionController::*method)(Parameters...),
            const Arguments&... arguments)
{
    // Parameters and Arguments are separate packs so that the values passed may differ in form
    // from the method's own parameter types, such as a constant reference for a plain number. The
    // line is logged for a null controller too, with -1 as the result.
    auto* controller = Sdk::actionController();
    const int result = controller ? (controller->*method)(arguments...) : -1;
    QOR_DEBUG("{}: {}", what, result);
    return result;
}

// Takes a numeric target, so LOCAL_USER and EVERYBODY skip the text conversion. The closing false
// goes along with every command sent from here.
int act(const char* what, MeetingSdkActionMeetingCmd command, std::uint32_t user)
{
    return control(what, &MeetingSdkMeetingActionController::actionMeetingWithCmd, command, user, false);
}

// For targets named by the caller. When the text doesn't convert, this returns -1 before control
// runs, so such a call leaves no log line from control.
int act(const char* what, MeetingSdkActionMeetingCmd command, const std::string& userid)
{
    const auto user = Sdk::userId(userid);
    return user ? act(what, command, *user) : -1;
}

// Roles have a service method each instead of a command number, so the caller passes the method
// itself. Its signature is fixed to a single user id, which is why it can't take methods such as
// lockMeeting.
int changeRole(const char* what, MeetingSdkError (MeetingSdkMeetingActionController::*method)(std::uint32_t),
               const std::string& userid)
{
    const auto user = Sdk::userId(userid);
    return user ? control(what, method, *user) : -1;
}

/// A choice for joining, once the service has its settings.
template<class Setting>
int choose(const char* what, Setting* setting, MeetingSdkError (Setting::*method)(bool), bool value)
{
    // The caller fetches the setting and may pass null. Besides the choices for joining, the
    // microphone and camera options at the end use this as well.
    const int result = setting ? (setting->*method)(value) : -1;
    QOR_DEBUG("{}({}): {}", what, value, result);
    return result;
}

} // namespace

// ---- Microphones and cameras ----

int AVEngine_MeetingSdk_Macos::muteAudioLocal()
{
    return act("muteAudioLocal", MeetingSdkActionMeetingCmd_MuteAudio, LOCAL_USER);
}

int AVEngine_MeetingSdk_Macos::unmuteAudioLocal()
{
    return act("unmuteAudioLocal", MeetingSdkActionMeetingCmd_UnMuteAudio, LOCAL_USER);
}

bool AVEngine_MeetingSdk_Macos::isAudioMuted()
{
    // False also comes back when there is no own user, so it doesn't prove that a microphone is
    // open.
    const auto myself = Sdk::myself();
    return myself && myself->isAudioMuted();
}

bool AVEngine_MeetingSdk_Macos::isVideoOn()
{
    // As with the microphone, no own user reads as false, here meaning no video.
    const auto myself = Sdk::myself();
    return myself && myself->isVideoOn();
}

int AVEngine_MeetingSdk_Macos::muteVideo()
{
    return act("muteVideo", MeetingSdkActionMeetingCmd_MuteVideo, LOCAL_USER);
}

int AVEngine_MeetingSdk_Macos::unmuteVideo()
{
    return act("unmuteVideo", MeetingSdkActionMeetingCmd_UnMuteVideo, LOCAL_USER);
}

int AVEngine_MeetingSdk_Macos::muteAudioAll(bool)
{
    // The caller's flag has no effect on the command, because act sends its own fixed false.
    return act("muteAudioAll", MeetingSdkActionMeetingCmd_MuteAll, EVERYBODY);
}

int AVEngine_MeetingSdk_Macos::unmuteAudioAll()
{
    return act("unmuteAudioAll", MeetingSdkActionMeetingCmd_UnMuteAll, EVERYBODY);
}

int AVEngine_MeetingSdk_Macos::muteAudio(const std::string& userid, bool)
{
    return act("muteAudio", MeetingSdkActionMeetingCmd_MuteAudio, userid);
}

int AVEngine_MeetingSdk_Macos::unmuteAudio(const std::string& userid)
{
    return act("unmuteAudio", MeetingSdkActionMeetingCmd_UnMuteAudio, userid);
}

int AVEngine_MeetingSdk_Macos::startAttendeeVideo(const std::string& userid)
{
    // Starting video is the unmute command and stopping it the mute command, the same pair that
    // the local camera uses with LOCAL_USER.
    return act("startAttendeeVideo", MeetingSdkActionMeetingCmd_UnMuteVideo, userid);
}

int AVEngine_MeetingSdk_Macos::stopAttendeeVideo(const std::string& userid)
{
    return act("stopAttendeeVideo", MeetingSdkActionMeetingCmd_MuteVideo, userid);
}

/// The service lets everybody unmute himself.
bool AVEngine_MeetingSdk_Macos::setAllowUnmute(const std::string& userid, bool allow)
{
    // The result is a bool, so success is true here and not 0 as in the integer operations.
    QOR_DEBUG("setAllowUnmute userid={}, allow={}", userid, allow);
    return true;
}

// ---- Roles and names ----

int AVEngine_MeetingSdk_Macos::setHost(const std::string& userid)
{
    return changeRole("setHost", &MeetingSdkMeetingActionController::makeHost, userid);
}

/// The conferencing service gives the role back, so there is nothing to do here.
int AVEngine_MeetingSdk_Macos::reclaimHost()
{
    QOR_DEBUG("reclaimHost");
    return 0;
}

int AVEngine_MeetingSdk_Macos::setCohost(const std::string& userid)
{
    return changeRole("setCohost", &MeetingSdkMeetingActionController::assignCoHost, userid);
}

int AVEngine_MeetingSdk_Macos::unSetCohost(const std::string& userid)
{
    return changeRole("unSetCohost", &MeetingSdkMeetingActionController::revokeCoHost, userid);
}

int AVEngine_MeetingSdk_Macos::admitToMeeting(const std::string& userid)
{
    // Admission belongs to the window service and not to the action controller, so changeRole
    // can't be used. Both lookups must succeed before the id is dereferenced, and one log line
    // covers every outcome.
    const auto user = Sdk::userId(userid);
    auto* service = ask(MeetingSdk::sharedSDK(), &MeetingSdk::getWindowService);
    const int result = user && service ? service->admit(*user) : -1;
    QOR_DEBUG("admitToMeeting userid={}: {}", userid, result);
    return result;
}

int AVEngine_MeetingSdk_Macos::lockMeeting(bool lock)
{
    return control("lockMeeting", &MeetingSdkMeetingActionController::lockMeeting, lock);
}

bool AVEngine_MeetingSdk_Macos::isMeetingLocked()
{
    // Goes through ask because control is made for methods that return an error code, and this one
    // returns a state.
    return ask(Sdk::actionController(), &MeetingSdkMeetingActionController::isMeetingLocked);
}

int AVEngine_MeetingSdk_Macos::changeUserName(const std::string& userid, const std::string& newName, bool)
{
    const auto user = Sdk::userId(userid);
    // The third argument isn't passed on: the service gets just the user and the new name.
    return user ? control("changeUserName", &MeetingSdkMeetingActionController::changeUserName, *user, newName) : -1;
}

// ---- Sharing and streaming ----

int AVEngine_MeetingSdk_Macos::startShare()
{
    // The sharing controller hangs on the meeting service, so two lookups are needed and a null at
    // the end gives -1.
    auto* controller = ask(Sdk::meetingService(), &MeetingSdkMeetingService::getASController);
    return controller ? controller->startShare() : -1;
}

int AVEngine_MeetingSdk_Macos::StopShare()
{
    auto* controller = ask(Sdk::meetingService(), &MeetingSdkMeetingService::getASController);
    return controller ? controller->stopShare() : -1;
}

int AVEngine_MeetingSdk_Macos::startLiveStreamWithSteamingURL(const std::string& streamUrl,
                                                              const std::string& streamKey,
                                                              const std::string& broadcastUrl)
{
    auto* helper = ask(Sdk::meetingService(), &MeetingSdkMeetingService::getLiveStreamHelper);
    const int result = helper ? helper->startLiveStreamByURL(streamUrl, streamKey, broadcastUrl) : -1;
    // Only the broadcast address is logged. The stream key lets its holder send to the stream, so
    // keep it out of this line.
    QOR_DEBUG("startLiveStreamWithSteamingURL broadcast={}: {}", broadcastUrl, result);
    return result;
}

// ---- Choices for joining ----

bool AVEngine_MeetingSdk_Macos::isAutoJoinAudioEnabled()
{
    const auto* setting = Sdk::audioSetting();
    // Without settings the answer is true, whereas the two mute questions below answer false.
    // Enabling or disabling in that state still returns -1.
    return !setting || setting->isJoinAudoWhenJoinMeetingOn();
}

int AVEngine_MeetingSdk_Macos::enableAutoJoinAudio(bool enable)
{
    return choose("enableAutoJoinAudio", Sdk::audioSetting(), &MeetingSdkAudioSetting::enableAutoJoinVoip, enable);
}

bool AVEngine_MeetingSdk_Macos::isMuteAudioOnEntry()
{
    const auto* setting = Sdk::audioSetting();
    // The null check comes first and settles the answer as false before the setting is touched.
    return setting && setting->isMuteMicWhenJoinMeetingOn();
}

int AVEngine_MeetingSdk_Macos::muteAudioOnEntry(bool mute)
{
    return choose("muteAudioOnEntry", Sdk::audioSetting(), &MeetingSdkAudioSetting::enableMuteMicJoinVoip, mute);
}

bool AVEngine_MeetingSdk_Macos::isMuteVideoOnEntry()
{
    const auto* setting = Sdk::videoSetting();
    return setting && setting->isMuteMyVideoWhenJoinMeetingOn();
}

int AVEngine_MeetingSdk_Macos::muteVideoOnEntry(bool mute)
{
    // The service's method is phrased as disabling video, which has the same sense as mute, so the
    // value is passed without negation.
    return choose("muteVideoOnEntry", Sdk::videoSetting(), &MeetingSdkVideoSetting::disableVideoJoinMeeting, mute);
}

// ---- Options of microphone and camera ----

bool AVEngine_MeetingSdk_Macos::isAutoAdjustMicEnabled()
{
    // This question and the one on HD video leave the case without settings to ask, unlike the
    // join questions, which choose their default themselves.
    return ask(Sdk::audioSetting(), &MeetingSdkAudioSetting::isAutoAdjustMicOn);
}

int AVEngine_MeetingSdk_Macos::enableAutoAdjustMic(bool enable)
{
    return choose("enableAutoAdjustMic", Sdk::audioSetting(), &MeetingSdkAudioSetting::enableAutoAdjustMic, enable);
}

bool AVEngine_MeetingSdk_Macos::isHdVideoEnabled()
{
    return ask(Sdk::videoSetting(), &MeetingSdkVideoSetting::isHDVideoOn);
}

int AVEngine_MeetingSdk_Macos::enableHDVideo(bool enable)
{
    return choose("enableHDVideo", Sdk::videoSetting(), &MeetingSdkVideoSetting::enableHDVideo, enable);
}

} // namespace QORCLOUD
