#pragma once

#include "business/wqqorprocess.h"

#include <QObject>

class WqRoom;

/// Rooms of recent conversations.
class WqRecentMsgProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqRecentMsgProcess(QObject* parent = nullptr);

    QString sign() override { return "wqrecentMSG"; }

    // Not used by the client itself.
    /// The rooms come as events, not as one text.
    bool jsonToContext(const QString&) { return false; }
    /// Takes the members' user names, and for a room of two the other one's name and picture. False for a text that is
    /// no JSON.
    bool parseRoomInfo(WqRoom& room, const QString& text) const;
};
