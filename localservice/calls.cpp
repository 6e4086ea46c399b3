#include "conferences.h"
#include "devices.h"
#include "meetings.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>
#include <charconv>

using nlohmann::json;
using namespace std::chrono_literals;
namespace Json = Qor::Json;

namespace {

constexpr char CALLS[] = "callmaster_event";
constexpr auto PATIENCE = 35s; ///< a broken connection may come back; the meeting service keeps the place for 30 s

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

// Who is there

json endpointForm(State& state, const Conference& conference, const Conference::Endpoint& endpoint)
{
    const Person& person = state.people.at(endpoint.userId);
    const Device& device = state.part<Devices>().all.at(endpoint.deviceId);
    json form = deviceForm(device);
    form.update(state.describe(person));
    form["meetingRoomDevice"] = device.isRoomDevice;
    form["externalDeviceId"] = device.id;
    form["externalGuid"] = endpoint.meetingId;
    form["externalId"] = endpoint.meetingId;
    form["endpointType"] = device.type;
    form["regUserType"] = person.isGuest ? "guest" : "system-user";
    form["isOperator"] = endpoint.isOperator || person.id == conference.ownerId;
    form["handUp"] = endpoint.isHandUp;
    form["connection"] = true;
    form["camera"] = true;
    form["microphone"] = true;
    return form;
}

void tellOfEndpoint(State& state, const Conference& conference, const Conference::Endpoint& endpoint, const char* event,
                    const char* operation)
{
    json notice = conferenceForm(state, conference);
    notice["event"] = event;
    notice["operation"] = operation;
    notice["endpoint"] = endpointForm(state, conference, endpoint);
    notice["waitingRoom"] = Json::flag(conference.plan, "waitingRoom") ? "enable" : "disable";
    tellConference(state, conference, notice);
}

void tellOfChange(State& state, const Conference& conference, const char* operation, json values = json::object())
{
    values["event"] = "confmgr_conference_change";
    values["operation"] = operation;
    values["allowUnmute"] = Json::flag(conference.plan, "allowUnmute");
    values["recordStatus"] = Json::flag(conference.plan, "recordStatus");
    tellConference(state, conference, values);
}

void cancel(State& state, Conference& conference, const std::string& deviceId)
{
    if (conference.ringing.erase(deviceId) != 0) {
        tellDevice(state, deviceId, CALLS, request(state, "CANCEL", conference, deviceId, json::object()));
    }
}

void join(State& state, Conference& conference, const Session& session, const std::string& meetingId)
{
    if (Conference::Endpoint* known = conference.endpoint(session.deviceId)) {
        known->meetingId = meetingId;
        return;
    }
    const bool isFirst = conference.endpoints.empty();
    conference.ringing.erase(session.deviceId);
    const std::set<std::string> ringing = conference.ringing;
    for (const std::string& deviceId : ringing) {
        if (state.part<Devices>().all.at(deviceId).userId == session.userId) {
            cancel(state, conference, deviceId); // taken on another device
        }
    }
    conference.endpoints.push_back({session.deviceId, session.userId, meetingId});
    conference.visitors[session.deviceId] = endpointForm(state, conference, conference.endpoints.back());
    if (isFirst) {
        announceConference(state, conference, "confmgr_launched");
        tellOfChange(state, conference, "confmgr_conference_change_activation");
    }
    tellOfEndpoint(state, conference, conference.endpoints.back(), "confmgr_endpoint_change",
                   "confmgr_participant_join");
    if (isFirst && Json::flag(conference.plan, "immediate")) {
        ring(state, conference, Json::array(conference.plan, "participants"));
    }
}

void leave(State& state, Conference& conference, const std::string& deviceId)
{
    const Conference::Endpoint* found = conference.endpoint(deviceId);
    if (!found) {
        return;
    }
    const Conference::Endpoint gone = *found;
    conference.endpoints.erase(conference.endpoints.begin() + (found - conference.endpoints.data()));
    tellOfEndpoint(state, conference, gone, "confmgr_endpoint_change", "confmgr_participant_leave");
    if (!conference.endpoints.empty()) {
        return;
    }
    tellOfChange(state, conference, "confmgr_conference_change_deactivation");
    if (Json::flag(conference.plan, "immediate") || conference.end() < state.tick()) {
        endConference(state, conference, "HOST_END");
    }
}

void leaveUnlessBack(State& state, const std::string& deviceId)
{
    const bool isBack = std::any_of(state.sessions.begin(), state.sessions.end(), [&](const auto& entry) {
        return entry.second.deviceId == deviceId && !entry.second.userId.empty();
    });
    for (auto& [id, conference] : state.part<Conferences>().all) {
        if (!isBack) {
            leave(state, conference, deviceId);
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
        plan["duration"] = 60 * 60 * 1000;
        return &planConference(state, session.tenantId, owner, plan);
    }
    return nullptr;
}

json answerInvite(State& state, const Session& session, const json& call)
{
    const std::string number = Json::text(Json::object(call["signalHeader"], "to"), "dialNumber");
    Conference* conference = state.part<Conferences>().called(state, session.tenantId, number);
    if (!conference) {
        conference = openRoom(state, session, number);
    }
    if (!conference) {
        return refusal(call, 404, "CONFERENCE_JOIN_FAIL_NOT_FOUND");
    }
    const std::string passcode = Json::text(conference->plan, "passcode");
    const std::string given = Json::text(Json::object(call, "signalBody"), "joinPassword");
    if (conference->ownerId != session.userId) {
        if (passcode != given) {
            return refusal(call, 403,
                           given.empty() ? "CONFERENCE_JOIN_FAIL_MISSING_PASSCODE"
                                         : "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE");
        }
        if (Json::flag(conference->plan, "locked")) {
            return refusal(call, 403, "CONFERENCE_JOIN_FAIL_LOCKED_STATUS");
        }
    }
    if (conference->endpoints.empty()) {
        openNumber(state, *conference);
    }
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

/// Somebody whom the conference calls says no.
void decline(State& state, Conference& conference, const Session& session)
{
    if (conference.ringing.erase(session.deviceId) == 0) {
        return;
    }
    json participant = state.describe(state.people.at(session.userId));
    participant["reject"] = true;
    tellConference(state, conference,
                   {{"event", "confmgr_participant_request"},
                    {"operation", "confmgr_invitation_participant_reject"},
                    {"participant", participant}});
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
        return Answer::success();
    }
    if (command == "INVITE") {
        reply(answerInvite(state, session, call));
        return Answer::success();
    }

    Conference* conference = conferenceOf(state, session, call);
    const std::string meetingId = Json::text(Json::object(call, "signalBody"), "externalGuid");
    if (!conference) {
        return Answer::failure("CONFERENCE_JOIN_FAIL_NOT_FOUND", 404);
    }
    if (command == "ACCEPTED") {
        json acknowledged = signal("ACK", call["signalHeader"], {{"conferenceId", conference->id}});
        acknowledged["signalHeader"]["cseq"] = "123456789 ACK";
        reply(acknowledged);
    }
    if (command == "ACCEPTED" || command == "ACK" || command == "UPDATE" || command == "OK") {
        join(state, *conference, session, meetingId);
    } else if (command == "BYE" || command == "ERROR") {
        decline(state, *conference, session);
        leave(state, *conference, session.deviceId);
    }
    return Answer::success();
}

// In-meeting requests

using Control = Answer (*)(State&, const Request&, Conference&);

bool isOwner(const Request& request, const Conference& conference)
{
    return conference.ownerId == request.userId;
}

Answer notAllowed()
{
    return Answer::failure("OPERATION_NOT_PERMIT", 403);
}

Answer addParticipants(State& state, const Request& request, Conference& conference)
{
    const json& added = Json::array(request.body, "participants");
    json& participants = conference.plan["participants"];
    for (const json& participant : added) {
        if (Json::text(participant, "userId").empty() || !conference.isInvited(Json::text(participant, "userId"))) {
            participants.push_back(participant);
        }
    }
    ring(state, conference, added);
    return Answer::success();
}

/// Takes a device out, and tells it so.
void hangUp(State& state, Conference& conference, const std::string& deviceId)
{
    const json body = {{"signalMessage", {{"messageCode", "HOST_DISCONNECT"}}}};
    tellDevice(state, deviceId, CALLS, request(state, "BYE", conference, deviceId, body));
    leave(state, conference, deviceId);
}

Answer disconnect(State& state, const Request& request, Conference& conference)
{
    if (!isOwner(request, conference)) {
        return notAllowed();
    }
    if (!conference.endpoint(request.parameter("device"))) {
        return Answer::failure("OPERATOR_MUST_BE_PARTICIPANT", 404);
    }
    hangUp(state, conference, request.parameter("device"));
    return Answer::success();
}

void tellOfRole(State& state, const Conference& conference, const Conference::Endpoint& endpoint, const char* operation,
                bool isHost)
{
    json participant = endpointForm(state, conference, endpoint);
    participant["isHost"] = isHost;
    tellConference(state, conference,
                   {{"event", "confmgr_participant_change"}, {"operation", operation}, {"participant", participant}});
}

/// Clients name the participant by the user or by the id in the meeting service.
Conference::Endpoint* participantOf(const Request& request, Conference& conference)
{
    const std::string name = request.parameter("participant");
    const auto found =
        std::find_if(conference.endpoints.begin(), conference.endpoints.end(),
                     [&](const auto& endpoint) { return endpoint.userId == name || endpoint.meetingId == name; });
    return found == conference.endpoints.end() ? nullptr : &*found;
}

Answer giveAuthority(State& state, const Request& request, Conference& conference)
{
    Conference::Endpoint* endpoint = participantOf(request, conference);
    if (!isOwner(request, conference)) {
        return notAllowed();
    }
    if (!endpoint) {
        return Answer::failure("OPERATOR_MUST_BE_PARTICIPANT", 404);
    }
    endpoint->isOperator = request.queryText("authority") == "1";
    tellOfRole(state, conference, *endpoint, "confmgr_participant_update", false);
    return Answer::success();
}

/// The owner takes the host's role back, here and in the meeting service.
Answer reclaimHost(State& state, const Request& request, Conference& conference)
{
    const Conference::Endpoint* endpoint = conference.endpoint(request.parameter("device"));
    if (!isOwner(request, conference)) {
        return notAllowed();
    }
    if (!endpoint || endpoint->userId != request.userId) {
        return Answer::failure("OPERATOR_MUST_BE_PARTICIPANT", 404);
    }
    std::uint32_t person = 0;
    std::from_chars(endpoint->meetingId.data(), endpoint->meetingId.data() + endpoint->meetingId.size(), person);
    controlMeetingPerson(state, "makeHost", person);
    tellOfRole(state, conference, *endpoint, "confmgr_participant_update_host", true);
    return Answer::success();
}

/// Somebody who is called, or already there, isn't wanted.
Answer refuse(State& state, const Request& request, Conference& conference)
{
    if (!isOwner(request, conference)) {
        return notAllowed();
    }
    for (const std::string& deviceId : std::set<std::string>(conference.ringing)) {
        if (state.part<Devices>().all.at(deviceId).userId == request.parameter("participant")) {
            cancel(state, conference, deviceId);
        }
    }
    if (const Conference::Endpoint* endpoint = participantOf(request, conference)) {
        hangUp(state, conference, std::string(endpoint->deviceId));
    }
    return Answer::success();
}

Answer allowUnmute(State& state, const Request& request, Conference& conference)
{
    if (!isOwner(request, conference)) {
        return notAllowed();
    }
    const bool isAllowed = request.queryText("allow") == "1";
    conference.plan["allowUnmute"] = isAllowed;
    tellOfChange(state, conference,
                 isAllowed ? "confmgr_conference_change_allow_unmute" : "confmgr_conference_change_not_allow_unmute");
    return Answer::success();
}

Answer changeInviteMode(State& state, const Request& request, Conference& conference)
{
    if (!isOwner(request, conference)) {
        return notAllowed();
    }
    conference.plan["inviteMode"] = request.queryText("invitemode");
    tellOfChange(state, conference, "confmgr_conference_change_invite_mode",
                 {{"inviteMode", conference.plan["inviteMode"]}});
    return Answer::success();
}

/// The body has one of the two.
Answer synchronise(State& state, const Request& request, Conference& conference)
{
    for (const auto& [name, operation] : {std::pair{"recordStatus", "confmgr_conference_change_recordstatus"},
                                          std::pair{"locked", "confmgr_conference_change_lock"}}) {
        if (!request.body.is_object() || !request.body.contains(name)) {
            continue;
        }
        conference.plan[name] = Json::flag(request.body, name);
        tellOfChange(state, conference, operation, {{name, conference.plan[name]}});
    }
    return Answer::success();
}

Answer raiseHand(State& state, const Request& request, Conference& conference)
{
    Conference::Endpoint* endpoint = conference.endpoint(request.parameter("device"));
    if (!endpoint) {
        return Answer::failure("OPERATOR_MUST_BE_PARTICIPANT", 404);
    }
    endpoint->isHandUp = request.queryText("handup") == "1";
    tellOfEndpoint(state, conference, *endpoint, "confmgr_endpoint_request",
                   endpoint->isHandUp ? "confmgr_endpoint_handup" : "confmgr_endpoint_handup_cancel");
    return Answer::success();
}

Answer listEndpoints(State& state, const Request&, Conference& conference)
{
    json endpoints = json::array();
    for (const auto& endpoint : conference.endpoints) {
        endpoints.push_back(endpointForm(state, conference, endpoint));
    }
    return Answer::success({{"muteAll", Json::flag(conference.plan, "muteAll")},
                            {"allowUnmute", Json::flag(conference.plan, "allowUnmute")},
                            {"endpoints", endpoints}});
}

/// Reports of a device on itself. Who shares, speaks or leads is kept by the meeting service, so nothing hangs on them.
Answer takeNote(State&, const Request&, Conference&)
{
    return Answer::success();
}

/// For running conferences, and those who are in them or own them.
Router::Route inConference(Control control)
{
    return [control](State& state, const Request& request) {
        auto& all = state.part<Conferences>().all;
        const auto found = all.find(request.parameter("conference"));
        if (found == all.end() || found->second.tenantId != request.tenantId || found->second.isOver) {
            return Answer::failure("CONFERENCE_JOIN_FAIL_NOT_FOUND", 404);
        }
        Conference& conference = found->second;
        return conference.isThere(request.userId) || isOwner(request, conference)
                   ? control(state, request, conference)
                   : Answer::failure("OPERATOR_MUST_BE_PARTICIPANT", 403);
    };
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
            json body = conferenceForm(state, conference);
            body["sdpParameters"] = json::object();
            conference.ringing.insert(id);
            tellDevice(state, id, CALLS, request(state, "INVITE", conference, id, body));
        }
    }
}

void closeConference(State& state, Conference& conference, const std::string& reason)
{
    for (const std::string& deviceId : std::set<std::string>(conference.ringing)) {
        cancel(state, conference, deviceId);
    }
    for (const auto& endpoint : conference.endpoints) {
        tellDevice(
            state, endpoint.deviceId, CALLS,
            request(state, "BYE", conference, endpoint.deviceId, {{"signalMessage", {{"messageCode", reason}}}}));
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
    state.onSignedOut.push_back([&state](Session& session) {
        state.later(PATIENCE, [&state, deviceId = session.deviceId] { leaveUnlessBack(state, deviceId); });
    });

    const std::string conference = "/api/quivvel/confmgr/{version}/conference/{conference}";
    const std::string endpoint = conference + "/endpoint/{device}";
    const std::tuple<const char*, std::string, Control> controls[] = {
        {"post", conference + "/participant", addParticipants},
        {"put", conference + "/participant/{participant}/control/authority", giveAuthority},
        {"put", conference + "/participant/{participant}/deny", refuse},
        {"put", conference + "/control/allowunmute", allowUnmute},
        {"put", conference + "/control/invitemode", changeInviteMode},
        {"put", conference + "/syncdata", synchronise},
        {"get", conference + "/controlpanel/", listEndpoints},
        {"put", endpoint + "/control/authority", reclaimHost},
        {"put", endpoint + "/control/disconnect", disconnect},
        {"put", endpoint + "/handup", raiseHand},
        {"get", endpoint + "/ping", takeNote},
        {"put", endpoint + "/connection", takeNote},
        {"put", endpoint + "/contentshare", takeNote},
        {"put", endpoint + "/turnascontroller", takeNote},
    };
    for (const auto& [verb, path, control] : controls) {
        router.add(verb, path, inConference(control));
    }
}
