/*
 * Fills a WqPerson from the service's JSON for people and devices. The readers build on one
 * another: readState begins with readRoles, and readDevices ends with readIdentity. readIdentity
 * asks for a user's picture at the address that readRoles has stored, so whoever needs both has to
 * read the roles first.
 */
#include "dataDef/participant.h"

#include "dataDef/session.h"

#include <QCryptographicHash>

namespace {

/// A guest's picture is drawn from his name, and he may come back under another one.
QString pictureKey(const JsonReader& json, const WqPerson& person)
{
    // Id and name come from the person, so both have to be set before. A guest "g1" gets "g1"
    // followed by the 40 hex digits of his name's SHA-1; anybody else gets the plain id.
    return json.text("regUserType") == "guest"
               ? person.getId() + QCryptographicHash::hash(person.getName().toUtf8(), QCryptographicHash::Sha1).toHex()
               : person.getId();
}

} // namespace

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
    // A device leaves here, before the steps that ask for a picture.
    if (json.flag("meetingRoomDevice")) {
        person.setDevice(json.text("deviceId"), json.text("deviceName"));
        return;
    }
    person.setId(json.text("userId"));
    person.setType("USER");
    person.setName(json.text("name"));
    // The key needs the id and name set above, and provideAvatar passes on the path that is set
    // here.
    person.setLocalPath(Session::avatarPath(pictureKey(json, person)));
    Session::provideAvatar(person);
}

void Participant::readState(const JsonReader& json, WqPerson& person)
{
    readRoles(json, person);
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

void Participant::readDevices(const JsonReader& json, WqPerson& person)
{
    person.setEndpointType(json.text("endpointType"));
    // The same member that readState puts into adminMuteAudio.
    person.setAudioMute(json.flag("adminMute"));
    person.setHaveCamera(json.flag("camera"));
    person.setHaveMicphone(json.flag("microphone"));
    readIdentity(json, person);
}

WqPerson Participant::roomDevice(const JsonReader& json)
{
    WqPerson device;
    device.setDevice(json.text("deviceId"), json.text("deviceName"));
    device.setDispUserName(json.text("description"));
    device.setPhoneNum(json.text("dialNumber"));
    // For a device the e-mail field carries the serial number; writing a conference's participants
    // takes it from there again.
    device.setEmail(json.text("serialNumber"));
    return device;
}
