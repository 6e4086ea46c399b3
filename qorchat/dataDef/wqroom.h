#pragma once

#include "dataDef/record.h"

#include <QJsonObject>
#include <QList>
#include <QMetaType>
#include <QStringList>

struct WqRoomFields
{
    QString rid = "";
    QString prid = ""; ///< The room inside which this one was opened.
    int type = -1;     ///< 0 one-to-one, 1 group, 2 group with a parent room.
    QString name = "";
    QString roomPic = "";
    int unReadCount = 0;
    bool mute = false;
    bool top = false;
    bool hide = false;
    bool done = false;
    bool readOnly = false;
    QString status = "0";
    QString creator = "";
    QString creatorName = "";
    quint64 roomCreateDTime = 0;
    QString topic = "";
    QString description = "";
    QStringList mutedList; ///< User names.
    QStringList userList;  ///< User names.
    quint64 jitsiTimeout = 0;
    QString lastMsgID = "";
    QString lastMsg = "";
    quint64 nTime = 0; ///< When the last message last changed, in milliseconds since the epoch.
    QString timeStr = "";
    QString lastMsgSenderName = "";
    qint64 lastMsgSeq = 0;
    qint64 msgSeq = 0;
};

/// A chat room as the conversation list sees it.
class WqRoom : public Record<RecordLock, WqRoomFields>
{
public:
    /// The chat server's room object. The result is always true.
    bool parse(const QJsonObject& json);

    RECORD_FIELD(rid, getRid, setRid)
    RECORD_FIELD(prid, getPrid, setPrid)
    RECORD_FIELD(type, getType, setType)
    RECORD_TEXT(name, getName, setName, asName)
    RECORD_FIELD(roomPic, getRoomPic, setRoomPic)
    RECORD_FIELD(unReadCount, getUnReadCount, setUnReadCount)
    RECORD_FIELD(mute, getMute, setMute)
    RECORD_FIELD(top, getTop, setTop)
    RECORD_FIELD(hide, getHide, setHide)
    RECORD_FIELD(done, getDone, setDone)
    RECORD_FIELD(readOnly, getReadOnly, setReadOnly)
    RECORD_FIELD(status, getStatus, setStatus)
    RECORD_FIELD(creator, getCreator, setCreator)
    RECORD_FIELD(creatorName, getCreatorName, setCreatorName)
    RECORD_FIELD(roomCreateDTime, getRoomCreateDTime, setRoomCreateDTime)
    RECORD_FIELD(topic, getTopic, setTopic)
    RECORD_FIELD(description, getDescription, setDescription)
    RECORD_FIELD(mutedList, getMutedList, setMutedList)
    RECORD_FIELD(userList, getUserList, setUserList)
    RECORD_FIELD(jitsiTimeout, getJitsiTimeout, setJitsiTimeout)
    RECORD_FIELD(lastMsgID, getLastMsgID, setLastMsgID)
    RECORD_FIELD(lastMsg, getLastMsg, setLastMsg)
    RECORD_FIELD(nTime, getNTime, setNTime)
    RECORD_FIELD(timeStr, getTimeStr, setTimeStr)
    RECORD_FIELD(lastMsgSenderName, getLastMsgSenderName, setLastMsgSenderName)
    RECORD_FIELD(lastMsgSeq, getLastMsgSeq, setLastMsgSeq)
    RECORD_FIELD(msgSeq, getMsgSeq, setMsgSeq)
};

using WqMyRoomList = QList<WqRoom>;

Q_DECLARE_METATYPE(WqRoom)
