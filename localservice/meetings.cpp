#include "meetingservice.h"

#include "qorjson.h"

#include <algorithm>
#include <optional>
#include <utility>

using nlohmann::json;
using namespace std::chrono_literals;
namespace Json = Qor::Json;

namespace MeetingService {

// ---- Telling ----

json describe(const Attendee& person)
{
    return {{"id", person.id},     {"name", person.name},         {"participantId", person.participantId},
            {"role", person.role}, {"audio", person.audio},       {"video", person.video},
            {"phone", false},      {"h323", person.isRoomDevice}, {"interpreter", false},
            {"hand", false},       {"talking", person.isTalking}, {"call", person.call}};
}

void tell(State& state, const Attendee& person, const char* event, json argument)
{
    if (person.peer == 0) {
        return;
    }
    argument["seat"] = person.seat;
    state.send(person.peer, "meeting", event, json::array({argument}));
}

void publish(State& state, Meeting& meeting)
{
    ++meeting.version;
    json people = json::array();
    json waiting = json::array();
    for (const Attendee& person : meeting.people) {
        (person.isIn() ? people : waiting).push_back(describe(person));
    }
    for (const Attendee& person : meeting.people) {
        if (person.peer == 0) { // spares a copy of the list that nobody would get
            continue;
        }
        tell(state, person, "state",
             {{"version", meeting.version},
              {"phase", person.phase},
              {"self", person.id},
              {"sharing", person.isIn() ? meeting.sharing : 0},
              {"speaker", person.isIn() ? meeting.speaker : 0},
              {"recording", person.isIn() && meeting.isRecorded},
              {"locked", person.isIn() && meeting.isLocked},
              {"breakout", person.isInBreakout},
              {"people", person.isIn() ? people : json::array()},
              {"waiting", person.mayControl() ? waiting : json::array()}});
    }
}

MeetingPerson outline(const Meeting& meeting, const Attendee& person)
{
    MeetingPerson outlined;
    outlined.id = person.id;
    outlined.number = meeting.plan.number;
    outlined.userId = person.userId;
    outlined.isIn = person.isIn();
    outlined.isHost = person.isHost();
    outlined.isCohost = person.role == "cohost";
    outlined.isMuted = person.audio != UnMuted;
    outlined.isVideoOff = person.video != VideoOn;
    outlined.isSharing = meeting.sharing == person.id;
    return outlined;
}

/// The last step of whatever takes people out, since a conference may end its meeting on hearing it.
void tellWhoLeft(State& state)
{
    Meetings& all = state.part<Meetings>();
    for (const MeetingPerson& person : std::exchange(all.gone, {})) {
        all.onLeft(person);
    }
}

// ---- Coming and going ----

void letIn(Meeting& meeting, Attendee& person)
{
    Attendee* host = meeting.host();
    const bool isOwner = !person.userId.empty() && person.userId == meeting.plan.ownerId;
    const bool mayOpen = meeting.isPlanned ? isOwner || !meeting.plan.waitsForHost : !person.userId.empty();
    const bool isGuest = person.userId.empty();
    if (!host && (!mayOpen || (isGuest && meeting.plan.hasWaitingRoom))) {
        person.phase = "waitingForHost";
    } else if (host && meeting.plan.hasWaitingRoom && !isOwner) {
        person.phase = "waitingRoom";
    } else {
        person.phase = "in";
        if (host && isOwner) {
            host->role = "attendee";
        }
        if ((!host && !isGuest) || isOwner) {
            person.role = "host";
        }
    }
}

void letInWhoWaited(Meeting& meeting)
{
    for (Attendee& person : meeting.people) {
        if (!person.isIn() && !meeting.host()) {
            letIn(meeting, person);
        }
    }
    for (Attendee& person : meeting.people) {
        if (person.phase == "waitingForHost" && meeting.host()) {
            letIn(meeting, person);
        }
    }
}

void chooseHost(Meeting& meeting)
{
    const auto isCoHost = [](const Attendee& person) { return person.role == "cohost"; };
    const auto hasAccount = [](const Attendee& person) { return person.isIn() && !person.userId.empty(); };
    const auto isThere = [](const Attendee& person) { return person.isIn() && !person.isRoomDevice; };
    Attendee* next = meeting.find(isCoHost);
    next = next ? next : meeting.find(hasAccount);
    next = next ? next : meeting.find(isThere);
    if (next) {
        next->role = "host";
    }
}

/// Tells nobody: the caller does.
void takeOut(State& state, Meeting& meeting, std::uint32_t id)
{
    const MeetingPerson gone = outline(meeting, *meeting.find(id));
    state.part<Meetings>().gone.push_back(gone);
    auto& people = meeting.people;
    people.erase(std::remove_if(people.begin(), people.end(), [id](const Attendee& person) { return person.id == id; }),
                 people.end());
    if (meeting.sharing == id) {
        meeting.sharing = 0;
    }
    if (meeting.speaker == id) {
        meeting.speaker = 0;
    }
    if (gone.isHost) {
        chooseHost(meeting);
        letInWhoWaited(meeting);
    }
    meeting.isLocked = meeting.isLocked && meeting.host();
}

void remove(State& state, Meeting& meeting, std::uint32_t id)
{
    takeOut(state, meeting, id);
    publish(state, meeting);
    if (meeting.people.empty() && !meeting.isPlanned) {
        state.part<Meetings>().meetings.erase(meeting.plan.number);
    }
    tellWhoLeft(state);
}

/// His client may be away just now, and would take its place again.
void endSeat(State& state, const Attendee& person, EndReason reason)
{
    tell(state, person, "ended", {{"reason", reason}});
    state.part<Meetings>().lostSeats[person.seat] = reason == EndedByHost ? MeetingOver : Removed;
}

void sendAway(State& state, Meeting& meeting, const Attendee& person)
{
    endSeat(state, person, RemovedByHost);
    remove(state, meeting, person.id);
}

void endForAll(State& state, Meeting& meeting)
{
    for (const Attendee& person : meeting.people) {
        endSeat(state, person, EndedByHost);
        state.part<Meetings>().gone.push_back(outline(meeting, person));
    }
    meeting.people.clear();
    meeting.sharing = meeting.speaker = 0;
    meeting.isLocked = false;
    if (!meeting.isPlanned) {
        state.part<Meetings>().meetings.erase(meeting.plan.number);
    }
    tellWhoLeft(state);
}

void dropWhoNeverCameBack(State& state)
{
    Meetings& all = state.part<Meetings>();
    const auto isLost = [](const Attendee& person) { return person.keptUntil && Clock::now() >= *person.keptUntil; };
    while (const auto place = all.find(isLost)) {
        remove(state, *place.meeting, place.person->id);
    }
}

void keepSeats(State& state, Meeting& meeting, std::chrono::milliseconds time)
{
    for (Attendee& person : meeting.people) {
        if (person.keptUntil) {
            person.keptUntil = Clock::now() + time;
        }
    }
    state.later(time + 1ms, [&state] { dropWhoNeverCameBack(state); });
}

/// Somebody comes, again or for the first time. If all were away, the others come now, too, or not at all.
void expectOthers(State& state, Meeting& meeting)
{
    if (!meeting.people.empty() && !meeting.find([](const Attendee& person) { return person.peer != 0; })) {
        keepSeats(state, meeting, state.part<Meetings>().seatTime);
    }
}

/// When the last connection breaks, it is no single client's trouble, and nobody is there to see empty seats: the
/// meeting waits for longer.
void onClosed(State& state, const Session& session)
{
    Meetings& all = state.part<Meetings>();
    all.clients.erase(session.peer);
    const auto place = all.atPeer(session.peer);
    if (!place) {
        return;
    }
    place.person->peer = 0;
    place.person->keptUntil = Clock::now() + all.seatTime;
    if (place.meeting->find([](const Attendee& person) { return person.peer != 0; })) {
        state.later(all.seatTime + 1ms, [&state] { dropWhoNeverCameBack(state); });
    } else {
        keepSeats(state, *place.meeting, 4 * all.seatTime);
    }
}

// ---- Methods ----

Answer refusal(int error)
{
    Answer answer = Answer::failure("REFUSED");
    answer.body["data"] = {{"error", error}};
    return answer;
}

/// The same seat again: everything is as it was, but what was muted meanwhile, here or there, stays muted.
Answer returnTo(State& state, const Meetings::Place& place, const Session& session, const json& request)
{
    Attendee& person = *place.person;
    expectOthers(state, *place.meeting);
    person.peer = session.peer;
    person.keptUntil.reset();
    if (Json::text(request, "microphone") == "muted" && person.audio == UnMuted) {
        person.audio = Muted;
    }
    if (!Json::flag(request, "camera") && person.video == VideoOn) {
        person.video = VideoOff;
    }
    publish(state, *place.meeting);
    return Answer::success();
}

Answer join(State& state, Session& session, Client& client, const json& request)
{
    dropWhoNeverCameBack(state);
    Meetings& all = state.part<Meetings>();
    Attendee person;
    person.seat = Json::text(request, "seat");
    const auto isSeat = [&person](const Attendee& other) { return other.seat == person.seat; };
    if (person.seat.empty()) {
        return Answer::failure("BAD_REQUEST");
    }
    if (const auto place = all.find(isSeat)) {
        return returnTo(state, place, session, request);
    }
    if (const auto lost = all.lostSeats.find(person.seat); lost != all.lostSeats.end()) {
        return refusal(lost->second);
    }

    const auto zak = all.hostTokens.find(Json::text(request, "zak"));
    if (zak != all.hostTokens.end()) {
        person.userId = zak->second;
    } else if (!Json::flag(request, "guest")) {
        person.userId = client.userId;
    }
    const std::int64_t number = Json::number(request, "number");
    if (number <= 0) {
        return refusal(NoSuchMeeting);
    }

    const bool isNew = all.meetings.count(number) == 0;
    Meeting& meeting = all.meetings[number];
    const std::string passcode = Json::text(request, "passcode");
    if (isNew) {
        meeting.plan.number = number, meeting.plan.passcode = passcode;
    }
    const bool isOwner = !person.userId.empty() && person.userId == meeting.plan.ownerId;
    if (passcode != meeting.plan.passcode && !isOwner) {
        return refusal(WrongPasscode);
    }
    if (meeting.removed.count(person.userId)) {
        return refusal(Removed);
    }
    if (meeting.isLocked && !isOwner) {
        return refusal(Locked);
    }
    if (meeting.plan.limit > 0 && std::int64_t(meeting.people.size()) >= meeting.plan.limit && !isOwner) {
        return refusal(Full);
    }
    if (meeting.plan.needsRegistration && !isOwner && Json::text(request, "email").empty()) {
        return Answer::failure("REGISTRATION_NEEDED");
    }

    const std::string microphone = Json::text(request, "microphone");
    person.id = all.newId();
    person.peer = session.peer;
    person.name = Json::text(request, "name");
    person.participantId = Json::text(request, "participantId");
    person.audio = microphone == "on" ? UnMuted : microphone == "muted" ? Muted : NoAudio;
    person.video = Json::flag(request, "camera") ? VideoOn : VideoOff;
    expectOthers(state, meeting);
    letIn(meeting, person);
    meeting.people.push_back(person);
    letInWhoWaited(meeting);
    publish(state, meeting);
    return Answer::success();
}

/// By the seat, since a client may say it on its next connection.
Answer leave(State& state, const json& request)
{
    const std::string seat = Json::text(request, "seat");
    const auto place = state.part<Meetings>().find([&seat](const Attendee& person) { return person.seat == seat; });
    if (!place || seat.empty()) {
        return Answer::failure("NOT_IN_MEETING", 409);
    }
    if (Json::flag(request, "end") && place.person->isHost()) {
        endForAll(state, *place.meeting);
    } else {
        remove(state, *place.meeting, place.person->id);
    }
    return Answer::success();
}

Answer set(State& state, const Meetings::Place& place, const json& request)
{
    auto& [meeting, person] = place;
    if (const std::string microphone = Json::text(request, "microphone"); !microphone.empty()) {
        person->audio = microphone == "on" ? UnMuted : microphone == "muted" ? Muted : NoAudio;
    }
    if (request.contains("camera")) {
        person->video = Json::flag(request, "camera") ? VideoOn : VideoOff;
    }
    if (const std::string name = Json::text(request, "name"); !name.empty()) {
        person->name = name;
    }
    const bool begins = Json::flag(request, "sharing");
    const bool mayShare = person->isIn() && (meeting->sharing == 0 || meeting->sharing == person->id);
    if (request.contains("sharing") && mayShare) {
        meeting->sharing = begins ? person->id : 0;
    }
    if (request.contains("talking")) {
        person->isTalking = Json::flag(request, "talking");
    }
    person->isTalking = person->isTalking && person->isIn() && person->audio == UnMuted;
    if (person->isTalking) {
        meeting->speaker = person->id;
    }
    publish(state, *meeting);
    return begins && !mayShare ? Answer::failure("NO_PERMISSION", 403) : Answer::success();
}

void mute(Attendee& person, int how)
{
    if (person.audio == UnMuted) {
        person.audio = how;
    }
    person.isTalking = false;
}

void ask(State& state, const Attendee& person, const char* what)
{
    if (person.isIn()) {
        tell(state, person, "asked", {{"what", what}});
    }
}

/// What it is done to is nobody for the actions on all.
using Action = std::function<void(State&, Meeting&, Attendee*, const std::string& name)>;

struct Control
{
    bool isForHostAlone;
    Action action;
    bool isForAll = false;
    bool isForWaiting = false;
};

void muteAll(State&, Meeting& meeting, Attendee*, const std::string&)
{
    for (Attendee& person : meeting.people) {
        if (!person.isHost()) {
            mute(person, MutedWithAll);
        }
    }
}

void unmuteAll(State& state, Meeting& meeting, Attendee*, const std::string&)
{
    for (const Attendee& person : meeting.people) {
        if (!person.isHost() && person.audio != UnMuted) {
            ask(state, person, "microphone");
        }
    }
}

void stopVideo(State&, Meeting&, Attendee* person, const std::string&)
{
    if (person->video == VideoOn) {
        person->video = StoppedByHost;
    }
}

void makeHost(State&, Meeting& meeting, Attendee* person, const std::string&)
{
    meeting.host()->role = "attendee";
    person->role = "host";
}

Action changeRole(const char* role)
{
    return [role](State&, Meeting&, Attendee* person, auto&) { person->role = person->isHost() ? "host" : role; };
}

Action askFor(const char* what)
{
    return [what](State& state, Meeting&, Attendee* person, auto&) { ask(state, *person, what); };
}

Action setLock(bool isLocked)
{
    return [isLocked](State&, Meeting& meeting, Attendee*, auto&) { meeting.isLocked = isLocked; };
}

void rename(State&, Meeting&, Attendee* person, const std::string& name)
{
    if (!name.empty()) {
        person->name = name;
    }
}

void removeByHost(State& state, Meeting& meeting, Attendee* person, const std::string&)
{
    endSeat(state, *person, RemovedByHost);
    if (!person->userId.empty()) {
        meeting.removed.insert(person->userId);
    }
    takeOut(state, meeting, person->id);
}

const std::map<std::string, Control>& controls()
{
    static const std::map<std::string, Control> CONTROLS = {
        {"mute", {false, [](State&, Meeting&, Attendee* person, auto&) { mute(*person, MutedByHost); }}},
        {"askUnmute", {false, askFor("microphone")}},
        {"stopVideo", {false, stopVideo}},
        {"askVideo", {false, askFor("camera")}},
        {"muteAll", {false, muteAll, true}},
        {"unmuteAll", {false, unmuteAll, true}},
        {"lock", {false, setLock(true), true}},
        {"unlock", {false, setLock(false), true}},
        {"makeHost", {true, makeHost}},
        {"makeCoHost", {true, changeRole("cohost")}},
        {"dropCoHost", {true, changeRole("attendee")}},
        {"rename", {false, rename}},
        {"remove", {false, removeByHost}},
        {"admit", {false, [](State&, Meeting&, Attendee* person, auto&) { person->phase = "in"; }, false, true}},
    };
    return CONTROLS;
}

Answer control(State& state, const Meetings::Place& place, const json& request)
{
    auto& [meeting, self] = place;
    const auto found = controls().find(Json::text(request, "action"));
    if (found == controls().end()) {
        return Answer::failure("BAD_REQUEST");
    }
    const Control& control = found->second;
    Attendee* person = meeting->find(static_cast<std::uint32_t>(Json::number(request, "user")));
    const bool isOnHost = person && person->isHost();
    if (control.isForHostAlone || isOnHost ? !self->isHost() : !self->mayControl()) {
        return Answer::failure("NO_PERMISSION", 403);
    }
    if (!control.isForAll && (!person || person->isIn() == control.isForWaiting)) {
        return Answer::failure("NO_SUCH_USER", 404);
    }
    control.action(state, *meeting, person, Json::text(request, "name"));
    publish(state, *meeting);
    tellWhoLeft(state);
    return Answer::success();
}

void joinWithRoomDevice(State& state, const Meetings::Place& caller, const json& request)
{
    Attendee device;
    device.id = state.part<Meetings>().newId();
    device.name = Json::text(request, Json::text(request, "name").empty() ? "address" : "name");
    device.isRoomDevice = true;
    device.call = Json::text(request, "call");
    device.caller = caller.person->id;
    device.audio = UnMuted;
    device.video = VideoOn;
    caller.meeting->people.push_back(device);
    publish(state, *caller.meeting);
}

/// A room device rings, and then it takes the call and joins, or it doesn't.
Answer call(State& state, const Meetings::Place& place, const json& request)
{
    const std::string id = Json::text(request, "call");
    if (id.empty()) {
        return Answer::failure("BAD_REQUEST");
    }
    if (!place.person->isIn()) {
        return Answer::failure("NOT_IN_MEETING", 409);
    }
    Meetings& all = state.part<Meetings>();
    const auto device = all.roomDevices.find(Json::text(request, "address"));
    const int status = device == all.roomDevices.end() ? Taken : device->second;
    all.ringing.insert(id);
    tell(state, *place.person, "call", {{"call", id}, {"status", Rings}});
    const auto end = [&state, request, id, status, caller = place.person->id, peer = place.person->peer] {
        Meetings& all = state.part<Meetings>();
        const auto place = all.withId(caller);
        if (all.ringing.erase(id) == 0 || !place || place.person->peer != peer) {
            return; // cancelled, or over with the caller's connection
        }
        tell(state, *place.person, "call", {{"call", id}, {"status", status == Rings ? NoAnswer : status}});
        if (status == Taken) {
            joinWithRoomDevice(state, place, request);
        }
    };
    state.later(status == Rings ? std::chrono::milliseconds(60s) : 300ms, end);
    return Answer::success();
}

/// A device that has just taken the call goes again.
Answer cancelCall(State& state, const Meetings::Place& place, const json& request)
{
    const std::string id = Json::text(request, "call");
    const std::uint32_t caller = place.person->id;
    const auto isCalled = [&](const Attendee& other) { return other.caller == caller && other.call == id; };
    if (const Attendee* device = place.meeting->find(isCalled)) {
        remove(state, *place.meeting, device->id);
    } else if (state.part<Meetings>().ringing.erase(id) == 0) {
        return Answer::failure("NO_SUCH_CALL", 404);
    }
    return Answer::success();
}

Answer leaveBreakout(State& state, const Meetings::Place& place, const json&)
{
    place.person->isInBreakout = false;
    publish(state, *place.meeting);
    return Answer::success();
}

} // namespace MeetingService

using namespace MeetingService;

void addMeetingRoutes(Router& router, State& state)
{
    state.onClosed.push_back([&state](Session& session) { onClosed(state, session); });

    const auto parameter = [](const json& params) { return params.empty() ? json::object() : params[0]; };
    const auto add = [&](const std::string& name, auto handler) {
        router.addMethod(
            name,
            [&state, parameter, handler](Session& session, const json& params) {
                Client& client = state.part<Meetings>().clients[session.peer];
                return handler(session, client, parameter(params));
            },
            Router::Access::Anyone);
    };
    add("meeting.auth", [&state](Session&, Client& client, const json& request) {
        client.isAdmitted = Json::text(request, "token") == meetingToken(state);
        return client.isAdmitted ? Answer::success() : Answer::failure("UNAUTHORIZED", 401);
    });

    const auto addForAdmitted = [&](const std::string& name, auto handler) {
        add(name, [handler](Session& session, Client& client, const json& request) {
            return client.isAdmitted ? handler(session, client, request) : Answer::failure("UNAUTHORIZED", 401);
        });
    };
    addForAdmitted("meeting.login", [&state](Session&, Client& client, const json& request) {
        const Person* person = state.personByAccount(Json::text(request, "user"));
        const bool isGood = person && person->passwordDigest == Json::text(request, "password");
        client.userId = isGood ? person->id : "";
        return isGood ? Answer::success() : Answer::failure("UNAUTHORIZED", 401);
    });
    addForAdmitted("meeting.logout", [](Session&, Client& client, const json&) {
        client.userId.clear();
        return Answer::success();
    });
    addForAdmitted("meeting.join", [&state](Session& session, Client& client, const json& request) {
        return join(state, session, client, request);
    });
    addForAdmitted("meeting.leave", [&state](Session&, Client&, const json& request) { return leave(state, request); });

    using Method = Answer (*)(State&, const Meetings::Place&, const json&);
    for (const auto& [name, method] : std::map<std::string, Method>{{"meeting.set", set},
                                                                    {"meeting.control", control},
                                                                    {"meeting.call", call},
                                                                    {"meeting.cancelCall", cancelCall},
                                                                    {"meeting.leaveBreakout", leaveBreakout}}) {
        addForAdmitted(name, [&state, method = method](Session& session, Client&, const json& request) {
            const auto place = state.part<Meetings>().atPeer(session.peer);
            return place ? method(state, place, request) : Answer::failure("NOT_IN_MEETING", 409);
        });
    }
}
