#include "calls.h"
#include "devices.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>
#include <optional>
#include <utility>

using nlohmann::json;
namespace Json = Qor::Json;

namespace {

constexpr char CALLS[] = "callmaster_event";
constexpr std::int64_t RING_TIME = 30 * 1000;      ///< for which clients ring
constexpr std::int64_t ROOM_TIME = 60 * 60 * 1000; ///< of a conference that a call to a room's number opens

// Signals: a start line, a header that says whose call it is, and a body

std::string newCallId()
{
    std::string id = randomHex(16);
    for (const std::size_t place : {8, 13, 18, 23}) {
        id.insert(place, 1, '-');
    }
    return id;
}

json signal(const char* command, json header, json body)
{
    return {
        {"startLine", {{"command", command}}}, {"signalHeader", std::move(header)}, {"signalBody", std::move(body)}};
}

/// A signal that starts something of its own, from a conference to a device.
json request(State& state, const char* command, const Conference& conference, const std::string& deviceId, json body)
{
    body["conferenceId"] = conference.id;
    return signal(command,
                  {{"from", {{"dialNumber", conference.number}}},
                   {"to", {{"dialNumber", state.part<Devices>().all.at(deviceId).dialNumber}}},
                   {"contact", json::object()},
                   {"cseq", std::string("123456789 ") + command},
                   {"callId", newCallId()}},
                  std::move(body));
}

json refusal(const json& call, int code, const char* message, const json& reason = json::array())
{
    json answer = signal("ERROR", call["signalHeader"], json::object());
    answer["startLine"]["statusCode"] = {{"code", code}, {"message", message}, {"reason", reason}};
    return answer;
}

/// The latest BYE and the latest CANCEL to each device, which a broken connection may have swallowed.
struct Farewells
{
    std::map<std::string, std::map<std::string, json>> byDevice;
};

void sayFarewell(State& state, const std::string& deviceId, const json& farewell)
{
    state.part<Farewells>().byDevice[deviceId][farewell["startLine"]["command"]] = farewell;
    tellDevice(state, deviceId, CALLS, farewell);
}

void cancel(State& state, Conference& conference, const std::string& deviceId)
{
    const auto call = conference.ringing.extract(deviceId);
    if (!call) {
        return;
    }
    conference.admitted.erase(deviceId);
    json cancelled = request(state, "CANCEL", conference, deviceId, json::object());
    cancelled["signalHeader"]["callId"] = call.mapped().callId;
    sayFarewell(state, deviceId, cancelled);
}

void sayBye(State& state, Conference& conference, const std::string& deviceId, const std::string& reason)
{
    conference.admitted.erase(deviceId);
    sayFarewell(state, deviceId,
                request(state, "BYE", conference, deviceId, {{"signalMessage", {{"messageCode", reason}}}}));
}

bool isInCall(State& state, const std::string& deviceId)
{
    auto& all = state.part<Conferences>().all;
    return std::any_of(all.begin(), all.end(), [&](auto& entry) { return entry.second.endpoint(deviceId); });
}

/// A device that is in a call takes no second one, so its user gets an event.
void ringDevice(State& state, Conference& conference, const Device& device)
{
    json body = conferenceForm(state, conference);
    body["sdpParameters"] = json::object();
    const json invite = request(state, "INVITE", conference, device.id, body);
    conference.ringing[device.id] = {invite["signalHeader"]["callId"], state.tick()};
    conference.admitted.insert(device.id);
    if (isInCall(state, device.id)) {
        body["event"] = "confmgr_invitation";
        state.notify(device.userId, conference.tenantId, "confmanager_event", body);
    } else {
        tellDevice(state, device.id, CALLS, invite);
    }
}

/// For a device whose connection was broken. One that isn't in a call any more takes no notice of its end, nor one that
/// rings of a second INVITE.
void sayWhatStands(State& state, const std::string& deviceId)
{
    auto& all = state.part<Conferences>().all;
    for (const auto& [command, farewell] : std::exchange(state.part<Farewells>().byDevice[deviceId], {})) {
        const auto conference = all.find(Json::text(farewell["signalBody"], "conferenceId"));
        if (conference == all.end() || conference->second.admitted.count(deviceId) == 0) {
            tellDevice(state, deviceId, CALLS, farewell);
        }
    }
    for (auto& [id, conference] : all) {
        const auto call = conference.ringing.find(deviceId);
        if (call != conference.ringing.end() && state.tick() - call->second.since < RING_TIME) {
            ringDevice(state, conference, state.part<Devices>().all.at(deviceId));
        }
    }
}

// What devices send

/// A call to a meeting room opens a conference there.
Conference* openRoom(State& state, const Session& session, const std::string& number)
{
    for (const auto& [id, room] : state.part<Conferences>().rooms) {
        const std::string owner = room.ownerId.empty() ? session.userId : room.ownerId;
        if (room.tenantId != session.tenantId || room.number != number || state.people.at(owner).isGuest) {
            continue;
        }
        json plan = room.settings;
        plan["roomId"] = id;
        plan["usePmi"] = true;
        plan["immediate"] = true;
        plan["startTime"] = state.tick();
        plan["duration"] = ROOM_TIME;
        return &planConference(state, session.tenantId, owner, plan);
    }
    return nullptr;
}

/// Two clients of one account on one computer are one device. Its call belongs to the one that dialled or accepted
/// last.
struct Callers
{
    std::map<std::string, std::string> byDevice; ///< sign-in tokens, which outlast a broken connection
};

/// Each of them may decline what rings.
bool isOthersCall(State& state, const Conference& conference, const Session& session)
{
    const auto& callers = state.part<Callers>().byDevice;
    const auto caller = callers.find(session.deviceId);
    return caller != callers.end() && caller->second != session.token &&
           conference.ringing.count(session.deviceId) == 0;
}

/// A device that dials is in no call, whatever became of its last one. The conference that it dials goes on.
void forgetFormerCall(State& state, const Session& session, const Conference* dialled)
{
    const std::string& deviceId = session.deviceId;
    for (auto& [id, conference] : state.part<Conferences>().all) {
        const Conference::Endpoint* former = conference.endpoint(deviceId);
        if (!former) {
            continue;
        }
        const Conference::Endpoint gone = *former;
        (&conference == dialled ? dropEndpoint : leave)(state, conference, deviceId);
        takeOutOfMeeting(state, conference, gone);
    }
    state.part<Callers>().byDevice[deviceId] = session.token;
}

/// Nothing when the caller is let in.
std::optional<json> refuseCaller(State& state, const Session& session, const Conference& conference, const json& call)
{
    if (conference.ownerId == session.userId) {
        return std::nullopt;
    }
    const std::string given = Json::text(Json::object(call, "signalBody"), "joinPassword");
    if (Json::text(conference.plan, "passcode") != given) {
        return refusal(call, 403,
                       given.empty() ? "CONFERENCE_JOIN_FAIL_MISSING_PASSCODE"
                                     : "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE");
    }
    if (isMeetingLocked(state, std::stoll(conference.number)) || Json::flag(conference.plan, "locked")) {
        return refusal(call, 403, "CONFERENCE_JOIN_FAIL_LOCKED_STATUS");
    }
    return conference.isFull() ? std::optional(refusal(call, 403, "PARTICIPANT_OUT_LIMIT")) : std::nullopt;
}

/// Whoever calls a room's number then means the room, whose conference doesn't reach into this one.
bool isFarOff(State& state, const Conference& conference)
{
    const std::int64_t now = state.tick();
    return conference.endpoints.empty() && !Span{now, now + ROOM_TIME}.overlaps({conference.start(), conference.end()});
}

json answerInvite(State& state, const Session& session, const json& call)
{
    const std::string number = Json::text(Json::object(call["signalHeader"], "to"), "dialNumber");
    Conference* conference = state.part<Conferences>().called(state, session.tenantId, number);
    const bool isForRoom = !conference || isFarOff(state, *conference);
    forgetFormerCall(state, session, conference);
    Conference* opened = isForRoom ? openRoom(state, session, number) : nullptr;
    conference = opened ? opened : conference;
    if (!conference) {
        return refusal(call, 404, "CONFERENCE_JOIN_FAIL_NOT_FOUND");
    }
    if (const auto refused = refuseCaller(state, session, *conference, call)) {
        if (opened) { // It would be taken for the one that is planned under this number.
            state.part<Conferences>().all.erase(std::string(opened->id));
        }
        return *refused;
    }
    if (conference->endpoints.empty()) {
        openNumber(state, *conference);
    }
    conference->admitted.insert(session.deviceId);
    return signal("ACCEPTED", call["signalHeader"],
                  {{"sdpParameters", json::object()},
                   {"conferenceId", conference->id},
                   {"externalDialNumber", conference->number}});
}

/// The conference that the signal names by its id, or by its number.
Conference* conferenceOf(State& state, const Session& session, const json& call)
{
    auto& conferences = state.part<Conferences>();
    const auto found = conferences.all.find(Json::text(Json::object(call, "signalBody"), "conferenceId"));
    if (found != conferences.all.end()) {
        return found->second.tenantId == session.tenantId && !found->second.isOver ? &found->second : nullptr;
    }
    return conferences.called(state, session.tenantId,
                              Json::text(Json::object(Json::object(call, "signalHeader"), "to"), "dialNumber"));
}

/// The device has its id in the meeting service, or a new one.
Answer enter(State& state, Conference& conference, const Session& session, const json& call)
{
    if (conference.admitted.count(session.deviceId) == 0) {
        return Answer::failure("OPERATOR_MUST_BE_PARTICIPANT", 403);
    }
    const std::string meetingId = Json::text(Json::object(call, "signalBody"), "externalGuid");
    if (Json::text(Json::object(call, "startLine"), "command") == "ACCEPTED") {
        state.part<Callers>().byDevice[session.deviceId] = session.token;
        json acknowledged = signal("ACK", call["signalHeader"], {{"conferenceId", conference.id}});
        acknowledged["signalHeader"]["cseq"] = "123456789 ACK";
        tellDevice(state, session.deviceId, CALLS, acknowledged);
    } else if (isOthersCall(state, conference, session)) { // which began while this client was away
        const auto person = personOf(state, conference, {session.deviceId, session.userId, meetingId});
        if (person && person->userId == session.userId) {
            removeMeetingPerson(state, person->id);
        }
        return Answer::success();
    }
    conference.ringing.erase(session.deviceId);
    cancelCalls(state, conference, session.userId); // taken on this device
    join(state, conference, {session.deviceId, session.userId, meetingId});
    return Answer::success();
}

/// Who was away when the conference ended comes back to it, and would sit alone under its number.
Answer sendHome(State& state, const Session& session, const json& call)
{
    auto& all = state.part<Conferences>().all;
    const auto over = all.find(Json::text(Json::object(call, "signalBody"), "conferenceId"));
    if (over == all.end() || over->second.tenantId != session.tenantId) {
        return Answer::failure("CONFERENCE_JOIN_FAIL_NOT_FOUND", 404);
    }
    sayBye(state, over->second, session.deviceId, "HOST_END");
    return Answer::success();
}

Answer takeSignal(State& state, const Session& session, const json& call)
{
    const std::string command = Json::text(Json::object(call, "startLine"), "command");
    if (!call.is_object() || !call.contains("signalHeader")) {
        return Answer::failure("BAD_REQUEST");
    }
    const auto reply = [&](const json& answer) { tellDevice(state, session.deviceId, CALLS, answer); };
    if (command == "REGISTER" || command == "UNREGISTER") {
        reply(signal("OK", call["signalHeader"], json::object()));
        if (command == "REGISTER") {
            sayWhatStands(state, session.deviceId);
        }
        return Answer::success();
    }
    if (command == "INVITE") {
        reply(answerInvite(state, session, call));
        return Answer::success();
    }

    const bool enters = command == "ACCEPTED" || command == "ACK" || command == "UPDATE" || command == "OK";
    Conference* conference = conferenceOf(state, session, call);
    if (!conference) {
        return enters ? sendHome(state, session, call) : Answer::failure("CONFERENCE_JOIN_FAIL_NOT_FOUND", 404);
    }
    if (enters) {
        return enter(state, *conference, session, call);
    }
    if ((command == "BYE" || command == "ERROR") && !isOthersCall(state, *conference, session)) {
        conference->admitted.erase(session.deviceId);
        if (conference->ringing.erase(session.deviceId) != 0) {
            tellOfRefusal(state, *conference, state.describe(state.people.at(session.userId)));
        }
        leave(state, *conference, session.deviceId);
    }
    return Answer::success();
}

} // namespace

void ring(State& state, Conference& conference, const json& participants)
{
    for (const json& participant : participants) {
        const std::string userId = Json::text(participant, "userId");
        for (const auto& [id, device] : state.part<Devices>().all) {
            const bool isMeant =
                id == Json::text(participant, "deviceId") || (!userId.empty() && device.userId == userId);
            if (!isMeant || device.tenantId != conference.tenantId || conference.isThere(device.userId)) {
                continue;
            }
            if (!device.userId.empty()) {
                ringDevice(state, conference, device);
            } else if (!conference.endpoint(id)) {
                conference.running.wantedEquipment.insert(id);
            }
        }
    }
    callEquipment(state, conference);
}

bool cancelCalls(State& state, Conference& conference, const std::string& userId)
{
    const std::size_t before = conference.ringing.size();
    for (const auto& [deviceId, call] : std::map(conference.ringing)) {
        if (state.part<Devices>().all.at(deviceId).userId == userId) {
            cancel(state, conference, deviceId);
        }
    }
    return conference.ringing.size() != before;
}

void hangUp(State& state, Conference& conference, const std::string& deviceId)
{
    const Conference::Endpoint* found = conference.endpoint(deviceId);
    if (!found) {
        return;
    }
    const Conference::Endpoint gone = *found;
    sayBye(state, conference, deviceId, "HOST_DISCONNECT");
    leave(state, conference, deviceId);
    takeOutOfMeeting(state, conference, gone);
}

void closeConference(State& state, Conference& conference, const std::string& reason)
{
    for (const auto& [deviceId, call] : std::map(conference.ringing)) {
        cancel(state, conference, deviceId);
    }
    for (const auto& endpoint : conference.endpoints) {
        if (endpoint.isClient()) {
            sayBye(state, conference, endpoint.deviceId, reason);
        }
    }
    const bool wasRunning = !conference.endpoints.empty();
    conference.endpoints.clear();
    conference.isOver = true;
    if (wasRunning || !state.part<Conferences>().called(state, conference.tenantId, conference.number)) {
        endMeeting(state, std::stoll(conference.number));
    }
}

void endConference(State& state, Conference& conference, const std::string& reason)
{
    if (conference.isOver) {
        return;
    }
    Conference ended = conference; // with those who were there
    ended.isOver = true;
    closeConference(state, conference, reason);
    announceConference(state, ended, "confmgr_terminated_success");
}

void addCallRoutes(Router& router, State& state)
{
    router.addQueue("MQ_CALLMASTER",
                    [&state](Session& session, const json& call) { return takeSignal(state, session, call); });
    watchEndpoints(state);
    addEquipmentRoutes(router, state);
    addControlRoutes(router);
}
