#pragma once

#include "dataDef/rolenames.h"

#include <QMetaType>
#include <QString>

/// One row of the session list; equal to another one of the same conversation.
class LastMsgModelData
{
    Q_GADGET

public:
    enum LastMsgRoles {
        Role_SessionId = Qt::UserRole + 1,
        Role_SessionType,
        Role_SessionName,
        Role_SessionHead,
        Role_UnReadCount,
        Role_IsTop,
        Role_IsMute,
        Role_SenderId,
        Role_SenderName,
        Role_MsgId,
        Role_MsgTime,
        Role_DisplayTime,
        Role_MsgType,
        Role_MsgContent,
        Role_DisplayContent,
        Role_IsDraftMsg,
        Role_IsAtMsg,
        Role_IsSpMsg,
        Role_DraftStr,
        Role_SortKey
    };
    Q_ENUM(LastMsgRoles)

    static QHash<int, QByteArray> roleNames() { return roleNamesOf<LastMsgRoles>(); }
    bool operator==(const LastMsgModelData& other) const { return sessionId == other.sessionId; }

    QString sessionId;
    QString senderId;
    QString senderName;
    QString msgId;
    qint64 msgTime = -1; ///< Milliseconds since the epoch.
    int msgType = -1;
    QString msgContent;
    QString userData;
    bool isDraftMsg = false;
    bool isAtMsg = false; ///< The last message mentions the signed-in user.
    bool isSpMsg = false; ///< The last message hasn't left.
    QString sortKey = ""; ///< The time; "zz" in front of it keeps the conversation on top.
    QString draftStr = "";

    // Not used by the client itself.
    void initData() { *this = {}; }
};

Q_DECLARE_METATYPE(LastMsgModelData)
