// Single requests to the chat server, from any thread. Their answers are events; only a failure comes as a reply.

#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "imsdk.h"

#include <QDebug>

using namespace QORCLOUD::IM::CHAT;

void WqQorUIInterface::sendChat(const char* command, const QJsonObject& parameters)
{
    send("IM", command, {{"msgobj", parameters}});
}

void WqQorUIInterface::slot_withdrawMessage(const QString& msgId, const QString& roomId)
{
    sendChat(WITHDRAWMESSAGE, {{"_id", msgId}, {"rid", roomId}, {"userData", ""}});
}

void WqQorUIInterface::slot_confirmMessage(qlonglong lsMsgTs, qlonglong lsMsgSeq, const QString& roomId)
{
    sendChat(CONFIRMMESSAGE, {{"lsMsgSeq", lsMsgSeq}, {"lsMsgTs", lsMsgTs}, {"rid", roomId}});
}

void WqQorUIInterface::slot_getRoomList()
{
    sendChat(GETROOMLIST, {});
}

void WqQorUIInterface::slot_getOfflineMessage(qlonglong lsMsgTs)
{
    sendChat(GETOFFLINEMESSAGE, {{"lsMsgTs", lsMsgTs}});
}

void WqQorUIInterface::slot_getOfflineNotice()
{
    sendChat(GETOFFLINENOTICE, {});
}

void WqQorUIInterface::slot_setRoomProfile(const QString& roomId, const QString& key, bool value)
{
    sendChat(SETROOMPROFILE, {{"rid", roomId}, {"profile", QJsonObject{{"key", key}, {"value", value}}}});
}

void WqQorUIInterface::slot_getRoomInfo(const QString& roomId)
{
    sendChat(GETROOMINFO, {{"rid", roomId}});
}

void WqQorUIInterface::slot_loadMissedMessage(const QString& roomId, qlonglong beginSeq, qlonglong endSeq)
{
    sendChat(LOADMISSEDMESSAGE, {{"rid", roomId}, {"seqRange", QJsonArray{beginSeq, endSeq}}});
}

void WqQorUIInterface::slot_clickedPerson(const QString& name)
{
    sendChat(CREATEDIRECTROOM, {{"_id", name}});
}

void WqQorUIInterface::takeChatReply(const QString& command, const QString& data)
{
    const Reply reply(WqJsonConvert::stringToObject(data));
    if (reply.succeeded()) {
        return;
    }
    qDebug() << command << "has failed:" << reply.result.text("type");
    const QString msgId = reply.request.object("msgobj").text("_id");
    if (command == SENDMESSAGE) {
        sendMsgFaild(msgId);
        slot_autoSendMsg();
    } else {
        emit sig_onChatRefused(command, msgId, false);
    }
}
