#include "avengine_meetingsdk_macos.h"
#include "qorlogger.h"
#include "sdkaccess.h"

#include <utility>

namespace QORCLOUD {

namespace {

constexpr int NO_NUMBER_AS_GUEST = 5;
constexpr int NO_SERVICE = 1;

/// What the user chose for joining; sound and picture come along unless he chose otherwise.
void addMediaChoice(MeetingSdkJoinMeetingElements& elements)
{
    const auto* audio = Sdk::audioSetting();
    const auto* video = Sdk::videoSetting();
    elements.isNoAudio = audio && !audio->isJoinAudoWhenJoinMeetingOn();
    elements.isNoVideo = video && video->isMuteMyVideoWhenJoinMeetingOn();
}

void describe(const MeetingSdkUserInfo& user, _st_AttendeeStatus& status)
{
    status.a_mute = user.isAudioMuted();
    status.v_mute = !user.isVideoOn();
    status.isHost = user.getUserRole() == MeetingSdkUserRole_Host;
    status.isCohost = user.getUserRole() == MeetingSdkUserRole_CoHost;
    status.userid = std::to_string(user.getUserID());
    status.name = user.getUserName();
    status.participantId = user.getParticipantID();
}

} // namespace

int AVEngine_MeetingSdk_Macos::join(const Entry& entry)
{
    QOR_DEBUG("join enter: meeting_number={}, display_name={}, participant_id={}, is_guest={}", entry.meetingNumber,
              entry.displayName, entry.participantId, entry.isGuest);
    if (entry.meetingNumber.empty()) {
        return entry.isGuest ? NO_NUMBER_AS_GUEST : -1;
    }
    auto* service = Sdk::meetingService();
    if (!service) {
        return NO_SERVICE;
    }

    MeetingSdkJoinMeetingElements elements;
    elements.userType = entry.isGuest ? MeetingSdkUserType_WithoutLogin : MeetingSdkUserType_Login;
    elements.participantId = entry.participantId;
    elements.meetingNumber = std::strtoll(entry.meetingNumber.c_str(), nullptr, 10);
    elements.displayName = entry.displayName;
    elements.password = entry.meetingPassword;
    elements.zak = entry.zak;
    addMediaChoice(elements);

    const std::string former = exchangeDisplayName(entry.displayName);
    const int result = service->joinMeeting(elements);
    if (result != 0) {
        exchangeDisplayName(former); // of the meeting that runs
    }
    QOR_DEBUG("join finished...... ret={}", result);
    return result;
}

std::string AVEngine_MeetingSdk_Macos::exchangeDisplayName(const std::string& name)
{
    const std::lock_guard lock(_mutex);
    return std::exchange(_display_name, name);
}

std::string AVEngine_MeetingSdk_Macos::displayName() const
{
    const std::lock_guard lock(_mutex);
    return _display_name;
}

std::string AVEngine_MeetingSdk_Macos::webinarEmail() const
{
    const std::lock_guard lock(_mutex);
    return _webinar_email;
}

int AVEngine_MeetingSdk_Macos::leave()
{
    return leaveWith(MeetingSdkLeaveMeetingCmd_Leave);
}

int AVEngine_MeetingSdk_Macos::endMeeting()
{
    return leaveWith(MeetingSdkLeaveMeetingCmd_End);
}

/// Good also when no meeting runs.
int AVEngine_MeetingSdk_Macos::leaveWith(MeetingSdkLeaveMeetingCmd command)
{
    auto* service = Sdk::meetingService();
    if (!service) {
        return -1;
    }
    const int result = service->leaveMeetingWithCmd(command);
    QOR_DEBUG("leave command={}: {}", static_cast<int>(command), result);
    return 0;
}

bool AVEngine_MeetingSdk_Macos::isInMeeting()
{
    return Sdk::myself().has_value();
}

int AVEngine_MeetingSdk_Macos::getMyUserID()
{
    return static_cast<int>(_myuserid.load());
}

bool AVEngine_MeetingSdk_Macos::checkIsHost()
{
    const auto myself = Sdk::myself();
    return myself && myself->isHost();
}

int AVEngine_MeetingSdk_Macos::getAttendeeStatusByUserid(_st_AttendeeStatus& status, const std::string& userid)
{
    const auto id = Sdk::userId(userid);
    const auto user = id ? Sdk::user(*id) : std::nullopt;
    if (!user) {
        return -1;
    }
    describe(*user, status);
    return 0;
}

int AVEngine_MeetingSdk_Macos::getAllAttendeeStatus(std::map<std::string, _st_AttendeeStatus>& attendees)
{
    for (const std::uint32_t id :
         ask(Sdk::actionController(), &MeetingSdkMeetingActionController::getParticipantsList)) {
        if (const auto user = Sdk::user(id)) {
            _st_AttendeeStatus status;
            describe(*user, status);
            attendees[status.userid] = status;
        }
    }
    return 0;
}

} // namespace QORCLOUD
