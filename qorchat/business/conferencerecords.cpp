#include "business/conferencerecords.h"

#include "business/wqqorprocess.h"
#include "dataDef/session.h"
#include "filemanager/wqavatarmanager.h"

#include <QJsonArray>

WqConferenceRoom roomOf(const JsonReader& json)
{
    WqConferenceRoom room(json.toObject());
    if (room.getOwnerId().isEmpty()) {
        return room;
    }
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

QJsonObject conf_externalnotification(const QString& idSuffix, const QString& payload)
{
    const QJsonObject request{
        {"type", "put"}, {"url", "/api/quivvel/confmgr/1.0/conference/externalnotification"}, {"payload", payload}};
    return WqQorProcess::commonToRocketJson("externalnotification_" + idSuffix, "quivvel", {request});
}
