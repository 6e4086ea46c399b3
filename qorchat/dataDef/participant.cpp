#include "dataDef/participant.h"

#include "dataDef/session.h"

void Participant::readRoles(const JsonReader& json, WqPerson& person)
{
    person.setUserName(json.text("username"));
    person.setHeadUrl(json.text("avatarUrl"));
    person.setExternalId(json.text("externalId"));
    person.setIsLecturer(json.flag("isLecturer"));
    person.setIsOperator(json.flag("isOperator"));
    person.setIsHost(json.flag("isHost"));
    person.setIsCohost(json.flag("isCohost"));
}

void Participant::readIdentity(const JsonReader& json, WqPerson& person)
{
    if (json.flag("meetingRoomDevice")) {
        person.setDevice(json.text("deviceId"), json.text("deviceName"));
        return;
    }
    person.setId(json.text("userId"));
    person.setType("USER");
    person.setName(json.text("name"));
    person.setLocalPath(Session::avatarPath(person.getId()));
    Session::provideAvatar(person);
}
