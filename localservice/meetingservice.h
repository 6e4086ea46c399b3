#pragma once

#include "meetings.h"
#include "router.h"
#include "state.h"

#include <algorithm>

/// What the meeting service keeps, for its own sources.
namespace MeetingService {

using Clock = std::chrono::steady_clock;

enum Audio { NoAudio, Muted, UnMuted, MutedByHost, MutedWithAll = 5 };
enum Video { VideoOff, VideoOn, StoppedByHost };
enum Refusal { WrongPasscode = 4, MeetingOver = 6, NoSuchMeeting = 8, Full = 9, Locked = 12, Removed = 61 };
enum EndReason { RemovedByHost = 1, EndedByHost = 2 };
enum Call { Taken, Rings, NoAnswer };

struct Attendee
{
    std::uint32_t id = 0;
    std::string phase = "in"; ///< or "waitingForHost" or "waitingRoom"
    std::string seat;
    std::uint64_t peer = 0;                     ///< 0 while the connection is broken, and for people without a client
    std::optional<Clock::time_point> keptUntil; ///< while the connection is broken
    std::string userId;                         ///< empty for guests
    std::string name;
    std::string participantId;
    std::string role = "attendee";
    int audio = NoAudio;
    int video = VideoOff;
    bool isRoomDevice = false;
    std::string call;         ///< that brought the room device
    std::uint32_t caller = 0; ///< who called it
    bool isTalking = false;
    bool isInBreakout = false;

    bool isIn() const { return phase == "in"; }
    bool isHost() const { return role == "host"; }
    bool mayControl() const { return isHost() || role == "cohost"; }
};

struct Meeting
{
    MeetingPlan plan;
    bool isPlanned = false;
    std::uint64_t version = 0;
    std::vector<Attendee> people; ///< in the order of joining, those who wait included
    std::uint32_t sharing = 0;
    std::uint32_t speaker = 0;
    bool isRecorded = false;
    bool isLocked = false;
    std::set<std::string> removed; ///< user ids

    Attendee* find(std::uint32_t id)
    {
        return find([id](const Attendee& person) { return person.id == id; });
    }
    Attendee* host()
    {
        return find([](const Attendee& person) { return person.isHost(); });
    }
    template<class Condition>
    Attendee* find(Condition condition)
    {
        const auto found = std::find_if(people.begin(), people.end(), condition);
        return found == people.end() ? nullptr : &*found;
    }
};

/// A connection of the meeting part of a client.
struct Client
{
    bool isAdmitted = false;
    std::string userId;
};

class Meetings
{
public:
    std::map<std::uint64_t, Client> clients;
    std::map<std::int64_t, Meeting> meetings;
    std::map<std::string, std::string> hostTokens; ///< user ids
    std::map<std::string, int> roomDevices;
    std::set<std::string> ringing;            ///< calls to room devices
    std::map<std::string, Refusal> lostSeats; ///< whose people were sent away, and why they can't return
    std::chrono::milliseconds seatTime = std::chrono::seconds(30);
    std::vector<MeetingPerson> gone; ///< until the conferences have heard of them
    std::function<void(const MeetingPerson&)> onLeft;

    std::uint32_t newId() { return ++m_lastId; }

    struct Place
    {
        Meeting* meeting = nullptr;
        Attendee* person = nullptr;
        explicit operator bool() const { return person; }
    };

    template<class Condition>
    Place find(Condition condition)
    {
        for (auto& [number, meeting] : meetings) {
            if (Attendee* person = meeting.find(condition)) {
                return {&meeting, person};
            }
        }
        return {};
    }
    Place atPeer(std::uint64_t peer)
    {
        return find([peer](const Attendee& person) { return person.peer == peer; });
    }
    Place withId(std::uint32_t id)
    {
        return find([id](const Attendee& person) { return person.id == id; });
    }

private:
    // Not from 1, so that a client that outlives the service never takes a stranger for somebody it knew.
    std::uint32_t m_lastId = static_cast<std::uint32_t>(Clock::now().time_since_epoch().count() / 1000000) % 1000000000;
};

MeetingPerson outline(const Meeting& meeting, const Attendee& person);
/// To everybody, after each change.
void publish(State& state, Meeting& meeting);
/// Once there is a host, or nobody who could let them in.
void letInWhoWaited(Meeting& meeting);
void remove(State& state, Meeting& meeting, std::uint32_t id);
/// Removes him, and tells his client if he has one.
void sendAway(State& state, Meeting& meeting, const Attendee& person);
void endForAll(State& state, Meeting& meeting);
/// "meeting.set" and "meeting.control".
Answer set(State& state, const Meetings::Place& place, const nlohmann::json& request);
Answer control(State& state, const Meetings::Place& place, const nlohmann::json& request);

} // namespace MeetingService
