#pragma once

#include "dataDef/wqaddressbook.h"

#include <QJsonObject>

struct WqReqFriendFields
{
    QString status = "apply"; ///< "apply" while it waits for an answer.
    QString applicationId;    ///< The request's id on the server.
};

/// A friend request; id, name and avatar are those of the person who asks.
class WqReqFriend : public Record<WqAddressBook, WqReqFriendFields>
{
public:
    WqReqFriend();

    /// Who asks.
    void parseFromReq(const QJsonObject& json);

    RECORD_FIELD(status, getStatus, setStatus)
    RECORD_FIELD(applicationId, getApplicationId, setApplicationId)
};

using WqReqFriendPtr = QSharedPointer<WqReqFriend>;

Q_DECLARE_METATYPE(WqReqFriend)
Q_DECLARE_METATYPE(WqReqFriendPtr)
