#pragma once

#include "dataDef/wqperson.h"
#include "tools/jsonreader.h"

/// What the service's objects for participants and endpoints have in common.
namespace Participant {

/// User name, avatar address, the id at the meeting service, and the roles in the meeting.
void readRoles(const JsonReader& json, WqPerson& person);
/// A meeting-room device, or a user, who then gets a picture.
void readIdentity(const JsonReader& json, WqPerson& person);

} // namespace Participant
