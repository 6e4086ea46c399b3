/*
 * Makes conference rooms and templates from JSON, and has the avatar manager get the owner's
 * picture for a room that names an owner.
 */
#include "business/conferencerecords.h"

#include "dataDef/session.h"
#include "filemanager/wqavatarmanager.h"

WqConferenceRoom roomOf(const JsonReader& json)
{
    WqConferenceRoom room(json.toObject());
    if (room.getOwnerId().isEmpty()) {
        return room;
    }
    // Set before the request below, which reads the path back from the room.
    room.setLocalPath(Session::avatarPath(room.getOwnerId()));
    WqAvatarManager::Instance()->getAvatar(room.getOwnerId(), room.getOwnerAvatarUrl(), room.getOwnerNickName(),
                                           room.getLocalPath(), false);
    return room;
}

WqConference templateOf(const JsonReader& json)
{
    WqConference confTemplate(json.toObject());
    confTemplate.setType("conftemplate");
    return confTemplate;
}
