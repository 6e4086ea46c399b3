/*
 * Turns the service's JSON description of a meeting into a MeetingState and looks up participants
 * in it. parse() reads the single fields first and then builds both lists of participants with one
 * helper. Ids and codes out of range become 0 instead of an error, so callers must expect 0. The
 * functions share no state, and the result owns its data.
 */
#include "meetingstate.h"

#include "qorjson.h"

#include <algorithm>
#include <limits>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

/// 0 for anything that is no user id.
std::uint32_t userId(const json& object, const char* name)
{
    // Checked at 64 bits before narrowing: a bare cast would turn 4294967297 into 1, the id of
    // somebody else.
    const std::int64_t id = Json::number(object, name);
    return id > 0 && id <= std::numeric_limits<std::uint32_t>::max() ? static_cast<std::uint32_t>(id) : 0;
}

// Needs codes that run from 0 to last without a gap. With the audio limit of 6, a 5 is kept and a
// 7 becomes 0, None.
template<class Code>
Code code(const json& object, const char* name, Code last)
{
    const std::int64_t value = Json::number(object, name);
    return value >= 0 && value <= last ? static_cast<Code>(value) : Code();
}

MeetingSdkUserRole role(const json& person)
{
    const std::string name = Json::text(person, "role");
    return name == "host"     ? MeetingSdkUserRole_Host
           : name == "cohost" ? MeetingSdkUserRole_CoHost
                              : MeetingSdkUserRole_Attendee;
}

std::vector<MeetingSdkUserInfo> people(const json& list, std::uint32_t self,
                                       const std::set<std::string>& cancelledCalls = {})
{
    std::vector<MeetingSdkUserInfo> found;
    for (const json& person : list) {
        MeetingSdkUserInfo user;
        user.userID = userId(person, "id");
        // The first entry with an id wins: of 7, 9, 7 the third is skipped. Later code can thus
        // take ids as unique within a list.
        if (user.userID == 0 || MeetingState::find(found, user.userID) ||
            cancelledCalls.count(Json::text(person, "call")) != 0) {
            continue;
        }
        user.userName = Json::text(person, "name");
        user.participantID = Json::text(person, "participantId");
        // Whoever looks for a participant by this id must compare in lower case. The lambda takes
        // unsigned char because tolower() is undefined for negative values other than EOF.
        std::transform(user.participantID.begin(), user.participantID.end(), user.participantID.begin(),
                       [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
        user.userRole = role(person);
        user.audioStatus = code(person, "audio", MeetingSdkAudioStatus_UnMutedAllByHost);
        user.videoStatus = code(person, "video", MeetingSdkVideoStatus_MutedByHost);
        user.mySelf = user.userID == self;
        user.purePhoneUser = Json::flag(person, "phone");
        user.h323User = Json::flag(person, "h323");
        user.interpreter = Json::flag(person, "interpreter");
        user.raisingHand = Json::flag(person, "hand");
        user.talking = Json::flag(person, "talking");
        found.push_back(std::move(user));
    }
    return found;
}

} // namespace

MeetingState MeetingState::parse(const json& state, const std::set<std::string>& cancelledCalls)
{
    const std::string phase = Json::text(state, "phase");
    MeetingState room;
    room.version = static_cast<std::uint64_t>(Json::number(state, "version"));
    // A phase other than these two, even an unknown one, counts as being in the meeting.
    room.status = phase == "waitingForHost" ? MeetingSdkMeetingStatus_WaitingForHost
                  : phase == "waitingRoom"  ? MeetingSdkMeetingStatus_InWaitingRoom
                                            : MeetingSdkMeetingStatus_InMeeting;
    room.self = userId(state, "self");
    // Not checked against the list, so find() may give null for this id, for example when its
    // entry was dropped with a cancelled call.
    room.sharing = userId(state, "sharing");
    room.speaker = userId(state, "speaker");
    room.recording = Json::flag(state, "recording");
    room.locked = Json::flag(state, "locked");
    room.inBreakout = Json::flag(state, "breakout");
    // The own id must be read before this. The leading colons reach the helper, as the plain name
    // means the member here.
    room.people = ::people(Json::array(state, "people"), room.self, cancelledCalls);
    room.waiting = ::people(Json::array(state, "waiting"), 0);
    return room;
}

// Null if there is none. The pointer leads into the given vector and is valid only until that
// changes or goes away.
const MeetingSdkUserInfo* MeetingState::find(const std::vector<MeetingSdkUserInfo>& people, std::uint32_t userID)
{
    const auto found = std::find_if(people.begin(), people.end(),
                                    [userID](const MeetingSdkUserInfo& user) { return user.userID == userID; });
    return found == people.end() ? nullptr : &*found;
}

// The first host in list order, or 0 without one; the waiting list is not searched.
std::uint32_t MeetingState::host() const
{
    const auto found =
        std::find_if(people.begin(), people.end(), [](const MeetingSdkUserInfo& user) { return user.isHost(); });
    return found == people.end() ? 0 : found->userID;
}
