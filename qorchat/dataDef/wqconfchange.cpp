/*
 * Turns three kinds of change messages into one WqConfChange. An option's change fills the plain
 * fields only, while the other two also fill the person through the Participant readers, whose
 * results are then corrected for devices and guests.
 */
#include "dataDef/wqconfchange.h"

#include "dataDef/participant.h"

namespace {

QString operationOf(const JsonReader& json)
{
    // Messages name the operation in either member; "action" wins when both are there.
    return json.text(json.has("action") ? "action" : "operation");
}

} // namespace

void WqConfChange::parse(const QJsonObject& object)
{
    const JsonReader json(object);
    m_event = json.text("event");
    m_confId = json.text("confId");
    m_externalConfId = json.text("externalConfId");
    // Member names are case-sensitive: here it is "Participant", in parseFromParticipant
    // "participant".
    m_participantID = json.object("Participant").text("userId");
    m_inviteMode = json.text("inviteMode");
    m_operation = operationOf(json);
    m_lockStatus = json.flag("locked", m_lockStatus);
}

void WqConfChange::parseFromParticipant(const QJsonObject& object)
{
    const JsonReader json(object);
    m_confId = json.text("confId");
    m_externalConfId = json.text("externalConfId");
    m_muteAll = json.flag("muteAll");
    m_operation = operationOf(json);
    const JsonReader participant = json.object("participant");
    Participant::readState(participant, m_person);
    // This has to follow readState, which sets id and name from the user's members.
    if (participant.flag("meetingRoomDevice")) { // Equipment has no user's id.
        m_person.setDevice(participant.text("deviceId"), participant.text("deviceName"));
    }
}

void WqConfChange::parseFromEndPoint(const QJsonObject& object)
{
    const JsonReader json(object);
    const JsonReader endpoint = json.object("endpoint");
    m_confId = json.text("confId");
    m_externalConfId = json.text("externalConfId");
    m_muteAll = json.flag("muteAll");
    m_operation = operationOf(json);
    // The roles come first because readDevices asks for the picture and needs the avatar address
    // from them.
    Participant::readState(endpoint, m_person);
    Participant::readDevices(endpoint, m_person);

    m_person.setRegUserType(endpoint.text("regUserType"));
    if (m_person.getRegUserType() == "guest") {
        // Set last, since readDevices writes "name" into the same field. The guest's picture has
        // been asked for under that "name" by then.
        m_person.setName(endpoint.text("deviceName"));
    }
}
