#pragma once

#include "conferences.h"
#include "meetings.h"

// Conferences while they run: the call signals (calls.cpp), who is there (endpoints.cpp), room devices
// (equipment.cpp) and what is asked for in a meeting (controls.cpp).

// What tests steer

/// "confmgr_terminate_mention" to those who lead it, at once.
void remindOfEnd(State& state, const Conference& conference);
/// Opens the check-in for so many seconds, or without an end for 0.
void beginCheckIn(State& state, Conference& conference, std::int64_t seconds = 0);
void endCheckIn(State& state, Conference& conference);
/// The "screen" of "confmgr_conference_change_layout", for everybody who is there or comes. Null takes it back.
void pushLayout(State& state, Conference& conference, nlohmann::json screen);
/// A "ctrl_cmd_" event to the device that controls it, with a new "cmdId"; gives that, or nothing without a device.
std::string commandController(State& state, Conference& conference, nlohmann::json command,
                              const char* family = "confmanager_event");

// Rights

/// Its owner, its host, and who was host a moment ago: a client says goodbye before it ends a conference.
bool mayEnd(State& state, const Conference& conference, const std::string& userId);
/// Those, and co-hosts.
bool mayControl(State& state, const Conference& conference, const std::string& userId);

// Who is there

std::optional<MeetingPerson> personOf(State& state, const Conference& conference, const Conference::Endpoint& endpoint);
nlohmann::json endpointForm(State& state, const Conference& conference, const Conference::Endpoint& endpoint);
nlohmann::json endpointForms(State& state, const Conference& conference);
void tellOfEndpoint(State& state, const Conference& conference, const Conference::Endpoint& endpoint,
                    const char* operation, const char* event = "confmgr_endpoint_change");
void tellOfChange(State& state, const Conference& conference, const char* operation,
                  nlohmann::json values = nlohmann::json::object());
void tellOfRefusal(State& state, const Conference& conference, nlohmann::json participant);

/// Takes it in, or tells of its new id in the meeting service.
void join(State& state, Conference& conference, Conference::Endpoint endpoint);
/// The conference goes on even without anybody.
void dropEndpoint(State& state, Conference& conference, const std::string& deviceId);
/// The last client takes the room devices with it, and ends an instant or overdue conference.
void leave(State& state, Conference& conference, const std::string& deviceId);
/// Nobody is there any more. A conference for now or one past its time is over.
void closeRoom(State& state, Conference& conference);
/// Takes out of the meeting, too, who this endpoint was.
void takeOutOfMeeting(State& state, const Conference& conference, const Conference::Endpoint& gone);
void watchEndpoints(State& state);

// Calls

/// Stops ringing the devices of this user; false when none rang.
bool cancelCalls(State& state, Conference& conference, const std::string& userId);
/// Takes a device out, here and in the meeting service, and tells it so.
void hangUp(State& state, Conference& conference, const std::string& deviceId);

/// Has the controlling device call the equipment that was invited, once there is one.
void callEquipment(State& state, Conference& conference);
void hangUpEquipment(State& state, Conference& conference, const Conference::Endpoint& endpoint);

/// Arranges the reminder before its present end, and the end.
void watchEnd(State& state, const Conference& conference);
/// The check-in and the layout, for somebody who comes late.
void tellNewcomer(State& state, const Conference& conference, const std::string& userId);

void addEquipmentRoutes(Router& router, State& state);
void addControlRoutes(Router& router);
