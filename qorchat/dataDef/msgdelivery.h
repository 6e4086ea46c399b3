#pragma once

#include "dataDef/chatmsgdata.h"

#include <QMap>

/// Some of a room's message numbers, both ends included.
struct SeqRange
{
    QString roomId;
    qint64 begin = 0;
    qint64 end = 0;
};

/// How far the user has read a room.
struct ReadMark
{
    QString roomId;
    qint64 time = 0;
    qint64 number = 0;
};

/// What the service has told of conversations. The store takes all of it or nothing.
struct MsgDelivery
{
    enum Source {
        RoomList, ///< the numbers of all rooms
        Offline,  ///< the batch of the time away
        Missed,   ///< the answer for a range
        Live,     ///< a message as it was written
        Sent,     ///< an own message was accepted
        Read      ///< a conversation was read, here or on another device
    };
    struct Numbers
    {
        qint64 read = 0;
        qint64 newest = 0;
    };

    Source source = Live;
    QString userId;
    QList<ChatMsgData> messages;  ///< oldest first
    QMap<QString, Numbers> rooms; ///< at least those of the messages
    QString seenSession;          ///< the user looks at it: nothing there is unread
    SeqRange answered;            ///< the messages are all that there is in it
    qint64 since = 0;             ///< of an offline batch: the time from which it was asked for
};

/// What a delivery has changed.
struct MsgIntake
{
    bool isStored = false;
    bool isInFile = false; ///< else in memory, while the file can't be written
    bool hasBegun = false; ///< The store has taken an offline batch from the beginning of time.
    QList<ChatMsgData> added;
    QList<ChatMsgData> changed;
    QList<ChatMsgData> lastMessages; ///< of each conversation that changed, with its unread count
    QList<SeqRange> missing;         ///< in the delivery's rooms
    QList<ReadMark> toConfirm;       ///< read just now; with a room list, all that the service hasn't heard of
};

/// A burn-after-reading message that was opened.
struct BurningMsg
{
    QString sessionId;
    QString msgId;
    qint64 due = 0; ///< in milliseconds since the epoch
};

Q_DECLARE_METATYPE(MsgDelivery)
Q_DECLARE_METATYPE(MsgIntake)
Q_DECLARE_METATYPE(BurningMsg)
