#include "meetingservice.h"

using namespace MeetingService;
using nlohmann::json;

// ---- For other areas ----

void planMeeting(State& state, const MeetingPlan& plan)
{
    Meeting& meeting = state.part<Meetings>().meetings[plan.number];
    meeting.plan = plan;
    meeting.isPlanned = true;
}

void endMeeting(State& state, std::int64_t number)
{
    auto& meetings = state.part<Meetings>().meetings;
    const auto meeting = meetings.find(number);
    if (meeting == meetings.end()) {
        return;
    }
    meeting->second.isPlanned = false;
    endForAll(state, meeting->second);
}

std::optional<MeetingPerson> meetingPerson(State& state, std::uint32_t id)
{
    const auto place = state.part<Meetings>().withId(id);
    return place ? std::optional(outline(*place.meeting, *place.person)) : std::nullopt;
}

std::vector<MeetingPerson> meetingPeople(State& state, std::int64_t number)
{
    const auto& meetings = state.part<Meetings>().meetings;
    const auto meeting = meetings.find(number);
    std::vector<MeetingPerson> people;
    if (meeting != meetings.end()) {
        for (const Attendee& person : meeting->second.people) {
            people.push_back(outline(meeting->second, person));
        }
    }
    return people;
}

void removeMeetingPerson(State& state, std::uint32_t person)
{
    if (const auto place = state.part<Meetings>().withId(person)) {
        sendAway(state, *place.meeting, *place.person);
    }
}

bool isMeetingLocked(State& state, std::int64_t number)
{
    const auto& meetings = state.part<Meetings>().meetings;
    const auto meeting = meetings.find(number);
    return meeting != meetings.end() && meeting->second.isLocked;
}

void onMeetingLeft(State& state, std::function<void(const MeetingPerson&)> listener)
{
    state.part<Meetings>().onLeft = std::move(listener);
}

std::string meetingToken(const State& state)
{
    return hmacSha256Hex(state.sdkKeys.begin()->second, "meeting");
}

MeetingAccount meetingAccount(const State& state, const std::string& userId)
{
    const auto person = state.people.find(userId);
    if (person == state.people.end()) {
        return {};
    }
    return {person->second.account, person->second.passwordDigest};
}

std::string meetingHostToken(State& state, const std::string& userId)
{
    const std::string token = randomHex(16);
    state.part<Meetings>().hostTokens[token] = userId;
    return token;
}

// ---- For tests ----

std::uint32_t addMeetingPerson(State& state, std::int64_t number, const std::string& name, bool asHost)
{
    Meetings& all = state.part<Meetings>();
    Meeting& meeting = all.meetings[number];
    meeting.plan.number = number;
    Attendee person;
    person.id = all.newId();
    person.name = name;
    person.audio = UnMuted;
    if (Attendee* host = meeting.host(); host && asHost) {
        host->role = "attendee";
    }
    if (asHost || !meeting.host()) {
        person.role = "host";
    }
    meeting.people.push_back(person);
    letInWhoWaited(meeting);
    publish(state, meeting);
    return person.id;
}

void setMeetingPerson(State& state, std::uint32_t person, const std::string& what, bool on)
{
    const auto place = state.part<Meetings>().withId(person);
    if (place) {
        set(state, place, {{what, what == "microphone" ? json(on ? "on" : "muted") : json(on)}});
    }
}

void controlMeetingPerson(State& state, const std::string& action, std::uint32_t person)
{
    const auto place = state.part<Meetings>().withId(person);
    if (place && place.meeting->host()) {
        control(state, {place.meeting, place.meeting->host()}, {{"action", action}, {"user", person}});
    }
}

void setMeetingRecording(State& state, std::int64_t number, bool on)
{
    Meeting& meeting = state.part<Meetings>().meetings[number];
    meeting.isRecorded = on;
    publish(state, meeting);
}

void setMeetingBreakout(State& state, std::uint32_t person, bool inside)
{
    if (const auto place = state.part<Meetings>().withId(person)) {
        place.person->isInBreakout = inside;
        publish(state, *place.meeting);
    }
}

void setRoomDevice(State& state, const std::string& address, int status)
{
    state.part<Meetings>().roomDevices[address] = status;
}

void setMeetingSeatTime(State& state, std::chrono::milliseconds time)
{
    state.part<Meetings>().seatTime = time;
}
