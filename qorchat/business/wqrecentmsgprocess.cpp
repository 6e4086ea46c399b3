/*
 * Reads the members of a room from a JSON text into the room, and names a room of type 0 after the
 * other member.
 */
#include "business/wqrecentmsgprocess.h"

#include "common/wqappcontext.h"
#include "tools/jsonreader.h"

#include <QJsonDocument>

WqRecentMsgProcess::WqRecentMsgProcess(QObject* parent)
    : QObject(parent)
{
}

bool WqRecentMsgProcess::parseRoomInfo(WqRoom& room, const QString& text) const
{
    const QJsonDocument document = QJsonDocument::fromJson(text.toUtf8());
    if (document.isNull()) {
        return false;
    }
    const QStringList userNames = JsonReader(document.object()).object("room").texts("usernames");
    if (room.getType() == 0) {
        QStringList others = userNames;
        others.removeAll(wqcontext()->getMyUserName());
        // From [anna, ben], with anna as the user, ben remains. If nobody remains, value(-1) gives
        // an empty name.
        const QString other = others.value(others.size() - 1);
        room.setName(other);
        room.setRoomPic(wqcontext()->remoteUserAvatar(other));
    }
    room.setUserList(userNames);
    return true;
}
