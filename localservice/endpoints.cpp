/*
 * Keeps the list of devices in each conference in step with the people in its meeting and tells
 * the participants who came, changed or went. A device enters through join and goes through leave,
 * which uses dropEndpoint and, once no client is left, closeRoom. An endpoint is tied to a person
 * by its meetingId, a number kept as text that personOf looks up; the roles of host and cohost are
 * read from that person at each question instead of being stored. watchEndpoints connects two
 * outside causes: sign-outs, which take effect after a delay, and people who leave the meeting.
 */
#include "calls.h"
#include "devices.h"
#include "qorjson.h"

#include <algorithm>
#include <charconv>

using nlohmann::json;
using namespace std::chrono_literals;
using Endpoint = Conference::Endpoint;
namespace Json = Qor::Json;

namespace {

constexpr auto PATIENCE = 35s;            ///< a broken connection may come back
constexpr std::int64_t FAREWELL = 30'000; ///< milliseconds for which a host who has left may still end it

/// How often connections have ended.
struct Breaks
{
    // Counted by device id. A delayed check carries the count it saw, so that a newer break of the
    // same device makes the older check void.
    std::map<std::string, unsigned> byDevice;
};

template<class Condition>
bool hasEndpoint(const Conference& conference, Condition condition)
{
    return std::any_of(conference.endpoints.begin(), conference.endpoints.end(), condition);
}

/// What a client says of its id counts only when that isn't somebody else's.
bool mayClaim(State& state, const Conference& conference, const Endpoint& endpoint)
{
    const auto person = personOf(state, conference, endpoint);
    // If the meeting has no such person, there is nobody to protect and the claim stands. A person
    // with an account can be claimed only by an endpoint with the same userId.
    if (!person || !person->userId.empty()) {
        return !person || person->userId == endpoint.userId;
    }
    // The person has no account to compare, so the first device that names the id keeps it.
    // Another device with the same meetingId is turned down, while the same device may repeat its
    // claim.
    return !hasEndpoint(conference, [&endpoint](const Endpoint& other) {
        return other.meetingId == endpoint.meetingId && other.deviceId != endpoint.deviceId;
    });
}

// Lets a host who goes end the conference for a while longer; mayEnd compares the stored time with
// the present tick. Another call for the same user replaces the time, so the period starts again.
void rememberHost(State& state, Conference& conference, const Endpoint& endpoint)
{
    conference.formerHosts[endpoint.userId] = state.tick() + FAREWELL;
}

/// Who waits has no id, and a strange client may name any, so people with an account are known by that as well.
bool standsFor(const Endpoint& endpoint, const MeetingPerson& person)
{
    // Equipment has an empty userId. Without the check for an account it would match each person
    // who has none either.
    return endpoint.meetingId == std::to_string(person.id) ||
           (!person.userId.empty() && endpoint.userId == person.userId);
}

// Called by join for the first endpoint only, after that endpoint has entered the list and before
// its own arrival is told.
void open(State& state, Conference& conference)
{
    announceConference(state, conference, "confmgr_launched");
    tellOfChange(state, conference, "confmgr_conference_change_activation");
    watchEnd(state, conference);
}

/// An instant conference calls everybody whom it wants; a planned one its equipment, which can't come by itself.
void ringInvited(State& state, Conference& conference)
{
    json wanted = json::array();
    for (const json& participant : Json::array(conference.plan, "participants")) {
        if (Json::flag(conference.plan, "immediate") || Json::text(participant, "userId").empty()) {
            wanted.push_back(participant);
        }
    }
    ring(state, conference, wanted);
}

/// Whoever has a place in the meeting keeps his endpoint, too, and loses both together.
void leaveUnlessBack(State& state, const std::string& deviceId)
{
    // A session with the same deviceId but an empty userId doesn't count as being back.
    const bool isBack = std::any_of(state.sessions.begin(), state.sessions.end(), [&](const auto& entry) {
        return entry.second.deviceId == deviceId && !entry.second.userId.empty();
    });
    for (auto& [id, conference] : state.part<Conferences>().all) {
        const Endpoint* lost = conference.endpoint(deviceId);
        if (!lost || isBack) {
            continue;
        }
        // std::stoll throws on text that isn't a number, so a conference's number has to be the
        // meeting's number in decimal digits.
        const auto people = meetingPeople(state, std::stoll(conference.number));
        // If somebody in the meeting still stands for the endpoint, it stays until that person
        // leaves, which leaveWith takes care of.
        if (std::none_of(people.begin(), people.end(), [&](const auto& person) { return standsFor(*lost, person); })) {
            leave(state, conference, deviceId);
        }
    }
}

/// For the host, or to be let in.
bool waits(const Endpoint& endpoint)
{
    // With 0 as its position, rfind looks at the beginning only: "-3" waits, while "3" and an
    // empty id don't.
    return endpoint.meetingId.rfind('-', 0) == 0;
}

// Stores the device's form among the visitors, replacing an earlier one of the same device. Who
// waits is recorded later, when join gives his endpoint an id without the minus sign.
void remember(State& state, Conference& conference, const Endpoint& endpoint)
{
    if (!waits(endpoint)) {
        conference.visitors[endpoint.deviceId] = endpointForm(state, conference, endpoint);
    }
}

/// Who waits has no id, so he is known by his account.
void leaveWith(State& state, Conference& conference, const MeetingPerson& person)
{
    const auto people = meetingPeople(state, person.number);
    // Waiting is over only for a person who wasn't in the meeting and whose account has no other
    // entry there. One entry that remains under the same userId keeps the waiting endpoints.
    const bool stoppedWaiting =
        !person.isIn && !person.userId.empty() &&
        std::none_of(people.begin(), people.end(), [&](const auto& other) { return other.userId == person.userId; });
    // Goes through a copy, because leave erases from conference.endpoints and would invalidate the
    // iterators. If one leave has closed the room, the next ones find no device and return.
    for (const Endpoint& endpoint : std::vector(conference.endpoints)) {
        const bool waited = endpoint.userId == person.userId && waits(endpoint);
        if (endpoint.meetingId != std::to_string(person.id) && !(stoppedWaiting && waited)) {
            continue;
        }
        // The role comes from the person handed in, since dropEndpoint remembers a host only while
        // personOf still finds him.
        if (person.isHost) {
            rememberHost(state, conference, endpoint);
        }
        leave(state, conference, endpoint.deviceId);
    }
}

} // namespace

// Finds the person behind an endpoint, but only within this conference's own meeting. Without the
// comparison of numbers, an id from another meeting would bring its role along, and mayEnd and
// mayControl would accept it.
std::optional<MeetingPerson> personOf(State& state, const Conference& conference, const Endpoint& endpoint)
{
    // An empty id or one with a minus sign can't be read as unsigned, so 0 is looked up. Reading
    // stops at the first character that is no digit: "17x" gives 17.
    std::uint32_t id = 0;
    std::from_chars(endpoint.meetingId.data(), endpoint.meetingId.data() + endpoint.meetingId.size(), id);
    const auto person = meetingPerson(state, id);
    return person && std::to_string(person->number) == conference.number ? person : std::nullopt;
}

bool mayEnd(State& state, const Conference& conference, const std::string& userId)
{
    const auto former = conference.formerHosts.find(userId);
    // The limit itself no longer counts: a host remembered at tick 5000 may end the conference
    // until 34999, but not at 35000.
    const bool wasHost = former != conference.formerHosts.end() && state.tick() < former->second;
    // For a former host whom isThere finds again, the old entry has no effect, and his present
    // role decides.
    return userId == conference.ownerId || (wasHost && !conference.isThere(userId)) ||
           hasEndpoint(conference, [&](const Endpoint& endpoint) {
               return endpoint.userId == userId &&
                      personOf(state, conference, endpoint).value_or(MeetingPerson()).isHost;
           });
}

// Whoever may end the conference may also control it; operators and cohosts come on top. The
// operator's flag is stored with the endpoint, the cohost's role is read from the meeting.
bool mayControl(State& state, const Conference& conference, const std::string& userId)
{
    return mayEnd(state, conference, userId) || hasEndpoint(conference, [&](const Endpoint& endpoint) {
               return endpoint.userId == userId &&
                      (endpoint.isOperator || personOf(state, conference, endpoint).value_or(MeetingPerson()).isCohost);
           });
}

// Describes a device for the clients. A client's names and type come from its account and its
// registered device, so both must be known to the state; other endpoints bring their own name and
// type.
json endpointForm(State& state, const Conference& conference, const Endpoint& endpoint)
{
    const auto& devices = state.part<Devices>().all;
    const auto device = devices.find(endpoint.deviceId);
    // A caller has a made-up device id such as "caller-17", so a device that isn't registered gets
    // a form that starts with nothing but the id.
    json form = device == devices.end() ? json{{"deviceId", endpoint.deviceId}} : deviceForm(device->second);
    if (endpoint.isClient()) {
        const Person& person = state.people.at(endpoint.userId);
        form.update(state.describe(person));
        form["meetingRoomDevice"] = device->second.isRoomDevice;
        form["endpointType"] = device->second.type;
        form["regUserType"] = person.isGuest ? "guest" : "system-user";
    } else {
        form["deviceName"] = form["name"] = form["dispUserName"] = endpoint.name;
        form["meetingRoomDevice"] = true;
        form["endpointType"] = endpoint.type;
    }
    // Without a person in the meeting, the roles and mute states are those of a newly made
    // MeetingPerson.
    const MeetingPerson person = personOf(state, conference, endpoint).value_or(MeetingPerson());
    form["externalDeviceId"] = endpoint.deviceId;
    form["externalGuid"] = endpoint.meetingId;
    form["externalId"] = endpoint.meetingId;
    form["isHost"] = person.isHost;
    form["isCohost"] = person.isCohost;
    form["isOperator"] =
        endpoint.isOperator || endpoint.userId == conference.ownerId || person.isHost || person.isCohost;
    form["adminMute"] = person.isMuted;
    form["videoMute"] = person.isVideoOff;
    form["contentShare"] = person.isSharing;
    form["handUp"] = endpoint.isHandUp;
    form["connection"] = true;
    form["camera"] = endpoint.hasCamera;
    form["microphone"] = endpoint.hasMicrophone;
    return form;
}

json endpointForms(State& state, const Conference& conference)
{
    json forms = json::array();
    for (const Endpoint& endpoint : conference.endpoints) {
        forms.push_back(endpointForm(state, conference, endpoint));
    }
    return forms;
}

// The endpoint needn't be in the conference's list any more: dropEndpoint passes the copy of one
// that it has erased.
void tellOfEndpoint(State& state, const Conference& conference, const Endpoint& endpoint, const char* operation,
                    const char* event)
{
    json notice = conferenceForm(state, conference);
    notice.erase("endpoints");
    notice["event"] = event;
    notice["operation"] = operation;
    notice["endpoint"] = endpointForm(state, conference, endpoint);
    notice["waitingRoom"] = Json::flag(conference.plan, "waitingRoom") ? "enable" : "disable";
    tellConference(state, conference, notice);
}

// The caller's values come first, so the event, the operation and the two flags set here replace
// fields of the same name.
void tellOfChange(State& state, const Conference& conference, const char* operation, json values)
{
    values["event"] = "confmgr_conference_change";
    values["operation"] = operation;
    values["allowUnmute"] = Json::flag(conference.plan, "allowUnmute");
    values["recordStatus"] = Json::flag(conference.plan, "recordStatus");
    tellConference(state, conference, values);
}

void tellOfRefusal(State& state, const Conference& conference, json participant)
{
    participant["reject"] = true;
    tellConference(state, conference,
                   {{"event", "confmgr_participant_request"},
                    {"operation", "confmgr_invitation_participant_reject"},
                    {"participant", participant}});
}

// Adds a device, or gives one that is already in a new meetingId. Repeating the call with the same
// id changes nothing and sends no notice.
void join(State& state, Conference& conference, Endpoint endpoint)
{
    if (!mayClaim(state, conference, endpoint)) {
        // A refused claim costs only the id; the device joins all the same.
        endpoint.meetingId.clear();
    }
    if (Endpoint* known = conference.endpoint(endpoint.deviceId)) {
        // An empty id doesn't replace a known one, so a refused claim leaves the device what it
        // had. When "-2" becomes "17", somebody who waited has been let in, and he is now recorded
        // as a visitor.
        if (!endpoint.meetingId.empty() && endpoint.meetingId != known->meetingId) {
            known->meetingId = endpoint.meetingId;
            remember(state, conference, *known);
            tellOfEndpoint(state, conference, *known, "confmgr_participant_join");
        }
        return;
    }
    // Has to be read before push_back, after which the list is never empty.
    const bool isFirst = conference.endpoints.empty();
    conference.endpoints.push_back(endpoint);
    remember(state, conference, endpoint);
    if (isFirst) {
        open(state, conference);
    }
    tellOfEndpoint(state, conference, endpoint, "confmgr_participant_join");
    tellNewcomer(state, conference, endpoint.userId);
    if (isFirst) {
        ringInvited(state, conference);
    }
}

// Takes one device out without asking whether the conference goes on. leave asks that afterwards,
// and closeRoom can empty the list with this method without starting itself again.
void dropEndpoint(State& state, Conference& conference, const std::string& deviceId)
{
    const Endpoint* found = conference.endpoint(deviceId);
    if (!found) {
        return;
    }
    // A copy, because erase overwrites or destroys what found points to, and the notice still
    // needs the endpoint.
    const Endpoint gone = *found;
    if (const auto person = personOf(state, conference, gone); person && person->isHost) {
        rememberHost(state, conference, gone);
    }
    conference.endpoints.erase(conference.endpoints.begin() + (found - conference.endpoints.data()));
    tellOfEndpoint(state, conference, gone, "confmgr_participant_leave");
}

void closeRoom(State& state, Conference& conference)
{
    while (!conference.endpoints.empty()) {
        const Endpoint device = conference.endpoints.back();
        dropEndpoint(state, conference, device.deviceId);
        // The host keeps his place in the meeting, the others lose theirs. The endpoint is gone by
        // now, so if the removal leads back to leaveWith, leave finds no device and returns.
        if (const auto person = personOf(state, conference, device); person && !person->isHost) {
            removeMeetingPerson(state, person->id);
        }
    }
    conference.plan.erase("locked");
    conference.running = {};
    tellOfChange(state, conference, "confmgr_conference_change_deactivation");
    // An instant conference is over as soon as its room is empty. A planned one ends only when its
    // time has passed; before that, the next join opens it again.
    if (Json::flag(conference.plan, "immediate") || conference.end() < state.tick()) {
        endConference(state, conference, "HOST_END");
    }
}

// Equipment and callers don't keep a conference going: when the last client has left, closeRoom
// takes them out as well. A second leave for the same device returns at once and so doesn't close
// the room twice.
void leave(State& state, Conference& conference, const std::string& deviceId)
{
    if (!conference.endpoint(deviceId)) {
        return;
    }
    dropEndpoint(state, conference, deviceId);
    if (!hasEndpoint(conference, [](const Endpoint& endpoint) { return endpoint.isClient(); })) {
        closeRoom(state, conference);
    }
}

// Expects that gone is off the list already. While it is still there with the person's id, it
// counts as another device, and the person stays in the meeting.
void takeOutOfMeeting(State& state, const Conference& conference, const Endpoint& gone)
{
    for (const MeetingPerson& person : meetingPeople(state, std::stoll(conference.number))) {
        const bool isOnAnotherDevice = hasEndpoint(
            conference, [&](const Endpoint& other) { return other.meetingId == std::to_string(person.id); });
        if (standsFor(gone, person) && !isOnAnotherDevice) {
            removeMeetingPerson(state, person.id);
        }
    }
}

void watchEndpoints(State& state)
{
    state.onSignedOut.push_back([&state](Session& session) {
        // A device that breaks at second 0 and again at second 20 has the numbers 1 and 2. The
        // check at second 35 finds 2 instead of 1 and does nothing; the one at second 55 decides.
        const unsigned number = ++state.part<Breaks>().byDevice[session.deviceId];
        // The id is copied, since the session may be gone when the time is up.
        state.later(PATIENCE, [&state, number, deviceId = session.deviceId] {
            if (state.part<Breaks>().byDevice[deviceId] == number) { // a later break has its own time
                leaveUnlessBack(state, deviceId);
            }
        });
    });
    onMeetingLeft(state, [&state](const MeetingPerson& person) {
        for (auto& [id, conference] : state.part<Conferences>().all) {
            if (conference.number == std::to_string(person.number)) {
                leaveWith(state, conference, person);
            }
        }
    });
}
