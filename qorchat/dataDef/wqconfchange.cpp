#include "dataDef/wqconfchange.h"

#include "dataDef/participant.h"

namespace {

QString operationOf(const JsonReader& json)
{
    return json.text(json.has("action") ? "action" : "operation");
}

/// What the objects "participant" and "endpoint" share.
void readPerson(const JsonReader& json, WqPerson& person)
{
    Participant::readRoles(json, person);
    person.setId(json.text("userId"));
    person.setName(json.text("name"));
    person.setExternalGuid(json.text("externalGuid"));
    person.setExternalDeviceid(json.text("externalDeviceId"));
    person.setLocalMuteAudio(json.flag("localMute"));
    person.setAdminMuteAudio(json.flag("adminMute"));
    person.setVideoMute(json.flag("videoMute"));
    person.setConnection(json.flag("connection"));
    person.setIsHandUp(json.flag("handUp"));
    person.setReject(json.flag("reject"));
    person.setBlocked(json.flag("blocked"));
}

} // namespace

void WqConfChange::parse(const QJsonObject& object)
{
    const JsonReader json(object);
    m_event = json.text("event");
    m_confId = json.text("confId");
    m_externalConfId = json.text("externalConfId");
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
    readPerson(json.object("participant"), m_person);
}

void WqConfChange::parseFromEndPoint(const QJsonObject& object)
{
    const JsonReader json(object);
    const JsonReader endpoint = json.object("endpoint");
    m_confId = json.text("confId");
    m_externalConfId = json.text("externalConfId");
    m_muteAll = json.flag("muteAll");
    m_operation = operationOf(json);
    readPerson(endpoint, m_person);
    m_person.setEndpointType(endpoint.text("endpointType"));
    m_person.setAudioMute(endpoint.flag("adminMute"));
    m_person.setHaveCamera(endpoint.flag("camera"));
    m_person.setHaveMicphone(endpoint.flag("microphone"));
    Participant::readIdentity(endpoint, m_person);

    m_person.setRegUserType(endpoint.text("regUserType"));
    if (m_person.getRegUserType() == "guest") {
        m_person.setName(endpoint.text("deviceName"));
    }
}
