#include "mtgsdkmeetingactionlistener.h"

#include "qorlogger.h"
#include "sdkaccess.h"

using nlohmann::json;

namespace QORCLOUD {

namespace {

constexpr char PARTICIPANTS[] = "MeetingParticipantsCtrl";
constexpr char ROLES[] = "MeetingParticipantsCtrlListener";
constexpr char AUDIO[] = "MeetingAudioCtrlListener";
constexpr char VIDEO[] = "MeetingVideoCtrlEvent";
constexpr char DEVICES[] = "VideoSettingListener";

// By MeetingSdkAudioStatus: whoever muted or unmuted, the result is the same.
constexpr const char* AUDIO_NAMES[] = {"Audio_None",    "Audio_Muted", "Audio_UnMuted", "Audio_Muted",
                                       "Audio_UnMuted", "Audio_Muted", "Audio_UnMuted"};
constexpr const char* VIDEO_NAMES[] = {"Video_Mute", "Video_UnMute", "Video_Mute_ByHost"};

} // namespace

void MtgSdkMeetingActionListener::onUserJoin(const std::vector<std::uint32_t>& users)
{
    for (const std::uint32_t id : users) {
        const auto user = Sdk::user(id);
        if (!user) {
            continue;
        }
        notify(PARTICIPANTS, "onUserJoin",
               {{"userid", std::to_string(id)},
                {"username", user->getUserName()},
                {"participantID", user->getParticipantID()},
                {"isPurePhoneUser", user->isPurePhoneUser()},
                {"isH323User", user->isH323User()},
                {"isInterpreter", user->isInterpreter()},
                {"isInWaitingRoom", false},
                {"isRaiseHand", user->isRaisingHand()},
                {"isMyself", user->isMySelf()},
                {"isTalking", user->isTalking()},
                {"isVideoOn", user->isVideoOn()},
                {"isAudioMuted", user->isAudioMuted()}});
    }
}

void MtgSdkMeetingActionListener::onUserLeft(const std::vector<std::uint32_t>& users)
{
    for (const std::uint32_t id : users) {
        notify(PARTICIPANTS, "onUserLeft", {{"userid", std::to_string(id)}});
    }
}

void MtgSdkMeetingActionListener::onUserAudioStatusChange(const std::vector<MeetingSdkUserAudioStatus>& changes)
{
    if (changes.empty()) {
        return;
    }
    json list = json::array();
    for (const MeetingSdkUserAudioStatus& change : changes) {
        const auto user = Sdk::user(change.getUserID());
        if (user && user->isMySelf()) {
            notify(DEVICES, "onComputerMicDeviceChanged",
                   {{"microphone", change.getStatus() != MeetingSdkAudioStatus_None}});
        }
        const char* name = nameOf(change.getStatus(), AUDIO_NAMES);
        list.push_back({{"audio_status", name ? name : "Audio_None"}, {"userid", std::to_string(change.getUserID())}});
    }
    notify(AUDIO, "onUserAudioStatusChange", {{"change_list", list}, {"result", 0}});
}

void MtgSdkMeetingActionListener::onVideoStatusChange(MeetingSdkVideoStatus status, std::uint32_t userID)
{
    const char* name = nameOf(status, VIDEO_NAMES);
    notify(VIDEO, "onUserVideoStatusChange",
           {{"muted", name ? name : ""}, {"result", 0}, {"userid", std::to_string(userID)}});
}

void MtgSdkMeetingActionListener::onHostChange(std::uint32_t userID)
{
    notify(ROLES, "onHostChangeNotification", {{"new_host_userid", std::to_string(userID)}, {"result", 0}});
}

void MtgSdkMeetingActionListener::onCoHostChange(std::uint32_t userID)
{
    const auto user = Sdk::user(userID);
    const bool isCoHost = user && user->getUserRole() == MeetingSdkUserRole_CoHost;
    notify(ROLES, "onCoHostChangeNotification",
           {{"is_cohost", isCoHost}, {"result", 0}, {"userid", std::to_string(userID)}});
}

void MtgSdkMeetingActionListener::onActiveVideoUserChanged(std::uint32_t userID)
{
    notify(VIDEO, "onActiveVideoUserChanged", {{"result", 0}, {"userid", std::to_string(userID)}});
}

void MtgSdkMeetingActionListener::onActiveSpeakerVideoUserChanged(std::uint32_t userID)
{
    notify(VIDEO, "onActiveSpeakerVideoUserChanged", {{"result", 0}, {"userid", std::to_string(userID)}});
}

void MtgSdkMeetingActionListener::onHostAskUnmute()
{
    notify(AUDIO, "onHostRequestStartAudio", nullptr);
}

void MtgSdkMeetingActionListener::onHostAskStartVideo()
{
    notify(VIDEO, "onHostRequestStartVideo", nullptr);
}

void MtgSdkMeetingActionListener::onMeetingLockStatus(bool locked)
{
    notify("MeetingServiceEvent", "onMeetingLocked", {{"lock", locked}});
}

} // namespace QORCLOUD
