/*
 * Brings equipment and phone callers into a conference with the help of one client, the
 * controller, which carries out the commands. callEquipment sends it a command for each wanted
 * device and notes the command's id; the answer arrives through a queue, where takeCallResult
 * finds the call by that id and lets the device join or tells of the refusal. Callers whom nobody
 * rang become known through the events that clients report. A report counts for the conference
 * that holds the reporting device, and without one it is acknowledged and dropped.
 */
#include "calls.h"
#include "devices.h"
#include "qorjson.h"
#include "router.h"

#include <algorithm>
#include <utility>

using nlohmann::json;
using Endpoint = Conference::Endpoint;
namespace Json = Qor::Json;

namespace {

constexpr char COMMANDS[] = "callmaster_ctrl_cmd";
constexpr char ROOM_DEVICE[] = "H323_SIP";

/// The device that asked for it; once the host's role has moved on, the host's, since nobody else hears who joins.
std::string controllerOf(State& state, Conference& conference)
{
    const std::string& asked = conference.running.controllerId;
    // A host's client goes before the device that asked, but only if some device has asked at all:
    // with an empty controllerId there is no controller.
    for (const Endpoint& endpoint : conference.endpoints) {
        if (const auto person = personOf(state, conference, endpoint);
            !asked.empty() && endpoint.isClient() && person && person->isHost) {
            return endpoint.deviceId;
        }
    }
    // Without a host's client, the asking device serves as long as it is in the conference. An
    // empty result means that no command can be sent.
    return conference.endpoint(asked) ? asked : std::string();
}

Conference* conferenceOf(State& state, const Session& session)
{
    for (auto& [id, conference] : state.part<Conferences>().all) {
        if (conference.endpoint(session.deviceId)) {
            return &conference;
        }
    }
    return nullptr;
}

// The userId stays empty, so mayClaim refuses such an endpoint the id of a person who has an
// account.
Endpoint caller(const std::string& deviceId, const std::string& meetingId, const std::string& name, const char* type)
{
    Endpoint endpoint{deviceId, {}, meetingId};
    endpoint.name = name;
    endpoint.type = type;
    return endpoint;
}

/// Who came or went without a client of this service. Every client reports every leave.
Answer takeDeviceEvent(State& state, const Session& session, const json& payload)
{
    const json& event = Json::object(payload, "params");
    const json& fields = Json::object(event, "params");
    Conference* conference = conferenceOf(state, session);
    if (!conference) {
        return Answer::success(); // a late one
    }
    const std::string id = std::to_string(Json::number(fields, "sdkUserId"));
    const auto known = std::find_if(conference->endpoints.begin(), conference->endpoints.end(),
                                    [&id](const Endpoint& endpoint) { return endpoint.meetingId == id; });
    if (known != conference->endpoints.end()) {
        // The report alone isn't enough: the meeting must no longer know the person either.
        // Clients aren't taken out here, as they have a session of their own whose end is watched.
        if (Json::text(event, "event") == "LEAVE" && !known->isClient() && !personOf(state, *conference, *known)) {
            // Passes a copy of the id, because a reference into the endpoint would dangle once
            // leave has erased it.
            leave(state, *conference, std::string(known->deviceId));
        }
    } else if (Json::text(event, "event") == "JOIN" && mayControl(state, *conference, session.userId)) {
        // The order matters: a report with both flags counts as a phone.
        const char* type = Json::flag(fields, "purePhoneUser") ? "PSTN"
                           : Json::flag(fields, "qvUser")      ? "QV"
                                                               : ROOM_DEVICE;
        // The device id is made from the person's: 17 becomes "caller-17" in each report, so join
        // would recognise the device.
        const Endpoint endpoint = caller("caller-" + id, id, Json::text(fields, "deviceName"), type);
        if (personOf(state, *conference, endpoint)) { // not gone again meanwhile
            join(state, *conference, endpoint);
        }
    }
    return Answer::success();
}

/// How the call to a piece of equipment ended.
Answer takeCallResult(State& state, const Session& session, const json& response)
{
    Conference* conference = conferenceOf(state, session);
    if (!conference) {
        return Answer::success();
    }
    // extract also removes the call, so an answer counts once. A repeated or unknown cmdId ends in
    // the plain success below.
    const auto call = conference->running.callOuts.extract(Json::text(response, "cmdId"));
    if (!call) {
        return Answer::success();
    }
    const Device& device = state.part<Devices>().all.at(call.mapped());
    if (Json::text(response, "retCode") == "OK") {
        // retData becomes the meetingId, so a later event with the same sdkUserId finds this
        // endpoint and doesn't add a second one as a caller.
        join(state, *conference,
             caller(device.id, std::to_string(Json::number(response, "retData")), device.name, ROOM_DEVICE));
    } else {
        json participant = deviceForm(device);
        participant["name"] = device.name;
        participant["meetingRoomDevice"] = true;
        tellOfRefusal(state, *conference, participant);
    }
    return Answer::success();
}

} // namespace

// Returns the id that the answer will carry, or an empty string if there is no controller and
// nothing was sent. The command is a copy, so the added fields don't reach the caller's.
std::string commandController(State& state, Conference& conference, json command, const char* family)
{
    const std::string controller = controllerOf(state, conference);
    if (controller.empty()) {
        return {};
    }
    const std::string id = randomHex(12);
    command["cmdId"] = id;
    command["confId"] = conference.id;
    tellDevice(state, controller, family, command);
    return id;
}

void callEquipment(State& state, Conference& conference)
{
    // Checked before the list is emptied, so that the wanted equipment is kept until a controller
    // is there and this method is called again.
    if (controllerOf(state, conference).empty()) {
        return;
    }
    // The list is emptied before the commands go out, so each wish is rung once.
    for (const std::string& id : std::exchange(conference.running.wantedEquipment, {})) {
        const Device& device = state.part<Devices>().all.at(id);
        const json called = {{"deviceId", id},
                             {"deviceName", device.name},
                             {"dialString", device.dialNumber},
                             {"e164Num", device.dialNumber},
                             {"protocolType", device.type}};
        const json command = {{"event", "ctrl_cmd_call_out_h323"}, {"h323Device", called}};
        conference.running.callOuts[commandController(state, conference, command, COMMANDS)] = id;
    }
}

// Sends the command and leaves the endpoint in the list; takeDeviceEvent removes it when a client
// reports that it has left.
void hangUpEquipment(State& state, Conference& conference, const Endpoint& endpoint)
{
    commandController(state, conference, {{"event", "ctrl_cmd_hang_up_h323"}, {"sdkUserId", endpoint.meetingId}},
                      COMMANDS);
}

// The handlers keep a reference to the state, which therefore has to outlive the router.
void addEquipmentRoutes(Router& router, State& state)
{
    router.addQueue("MQ_CALLMASTER_DEVICE_EVENT",
                    [&state](Session& session, const json& event) { return takeDeviceEvent(state, session, event); });
    router.addQueue("MQ_CALLMASTER_CMD_RESP",
                    [&state](Session& session, const json& result) { return takeCallResult(state, session, result); });
    // The other commands show in the meeting service, so their answers say nothing new.
    router.addQueue("MQ_CONFMGR", [](Session&, const json&) { return Answer::success(); });
}
