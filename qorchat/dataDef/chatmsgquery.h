#pragma once

#include <QMap>
#include <QMetaType>
#include <QString>
#include <QVariant>

/// One read of a conversation's stored messages. It travels to the store and comes back with the answer.
struct ChatMsgQuery
{
    QString sessionId = "";
    QString senderId = "";             ///< Empty for any sender.
    QString msgId = "";                ///< The message to count from; empty for the newest page.
    QString searchText = "";           ///< Empty for any text.
    int queryType = 0;                 ///< 0 all, 2 files, 3 pictures and videos, 4 the picture viewer's pictures.
    qint64 dayStart = -1;              ///< Start of one day, in milliseconds since the epoch; -1 for any day.
    int count = -1;                    ///< Page size; -1 for no limit.
    int direction = -1;                ///< Below 0 older than msgId, else from it on.
    bool clearList = false;            ///< The view empties its list before it adds the answer.
    QMap<QString, QVariant> extraData; ///< "PicPath": the picture that the viewer opens with.
};

Q_DECLARE_METATYPE(ChatMsgQuery)
