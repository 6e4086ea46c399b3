#pragma once

#include <QMetaType>
#include <QString>

/// What the store keeps of a conversation beside its messages.
struct LastMsgData
{
    QString sessionId;
    int unReadCount = -1;
};

Q_DECLARE_METATYPE(LastMsgData)
