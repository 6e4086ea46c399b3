#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

struct State;

// The meeting service, as far as other areas and tests have to do with it. All of it runs under the state's mutex.

/// A meeting that belongs to a conference. Without a plan, a number becomes a meeting when somebody joins it.
struct MeetingPlan
{
    std::int64_t number = 0;
    std::string passcode;
    std::string ownerId; ///< user id of the person who is host whenever he comes
    bool waitsForHost = false;
    bool hasWaitingRoom = false;
    bool needsRegistration = false;
    std::int64_t limit = 0; ///< so many people at most, and the owner; 0 for any number
};

/// Planning a number again changes what comes next, not who is there.
void planMeeting(State& state, const MeetingPlan& plan);
/// Everybody is told that the host has ended it; the plan is forgotten.
void endMeeting(State& state, std::int64_t number);

/// Somebody who is in a meeting or waits before it.
struct MeetingPerson
{
    std::uint32_t id = 0;
    std::int64_t number = 0; ///< of the meeting
    std::string userId;      ///< empty without an account
    bool isIn = false;
    bool isHost = false;
    bool isCohost = false;
    bool isMuted = false;
    bool isVideoOff = false;
    bool isSharing = false;
};
std::optional<MeetingPerson> meetingPerson(State& state, std::uint32_t id);
/// Everybody who is in it or waits.
std::vector<MeetingPerson> meetingPeople(State& state, std::int64_t number);
bool isMeetingLocked(State& state, std::int64_t number);
/// He can't return to his seat, but join anew.
void removeMeetingPerson(State& state, std::uint32_t person);
/// The one listener hears of everybody who goes, as he was last. It may end the meeting.
void onMeetingLeft(State& state, std::function<void(const MeetingPerson&)> listener);

/// "jwt" of the privacy information.
std::string meetingToken(const State& state);

/// "qvUserName" and "qvPassword" (here the plain one) of a person's device; empty for somebody unknown.
struct MeetingAccount
{
    std::string user;
    std::string password;
};
MeetingAccount meetingAccount(const State& state, const std::string& userId);

/// The "zak" that lets its bearer join as this person.
std::string meetingHostToken(State& state, const std::string& userId);

// What tests steer. Numbers of people are those of the protocol.

/// Somebody without a client comes in; he never waits. Gives his number.
std::uint32_t addMeetingPerson(State& state, std::int64_t number, const std::string& name, bool asHost = false);
/// He changes own things, as with "meeting.set".
void setMeetingPerson(State& state, std::uint32_t person, const std::string& what, bool on);
/// An action of "meeting.control", done by the host.
void controlMeetingPerson(State& state, const std::string& action, std::uint32_t person);

void setMeetingRecording(State& state, std::int64_t number, bool on);
void setMeetingBreakout(State& state, std::uint32_t person, bool inside);
/// How a room device at this address takes calls from now on: a "status" of the event "call", where 1 rings for a
/// minute. All others answer.
void setRoomDevice(State& state, const std::string& address, int status);
/// How long the place of a broken connection is kept: 30 s unless changed, and four times that when all have broken.
void setMeetingSeatTime(State& state, std::chrono::milliseconds time);
