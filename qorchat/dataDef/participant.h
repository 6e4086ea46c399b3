#pragma once

#include "dataDef/wqperson.h"
#include "tools/jsonreader.h"

/// What the service's objects for participants and endpoints have in common.
namespace Participant {

/// User name, avatar address, the id at the meeting service, and the roles in the meeting.
void readRoles(const JsonReader& json, WqPerson& person);
/// A meeting-room device, or a user, who then gets a picture.
void readIdentity(const JsonReader& json, WqPerson& person);
/// The roles, and how somebody stands in the meeting.
void readState(const JsonReader& json, WqPerson& person);
/// What an endpoint has beyond that: its identity, its kind, its camera and its microphone.
void readDevices(const JsonReader& json, WqPerson& person);
/// A meeting-room device as the device manager describes it.
WqPerson roomDevice(const JsonReader& json);

} // namespace Participant
