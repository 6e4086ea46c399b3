// Chat messages leave one at a time. Each waits for its confirmation until the send timer gives it up.

#include "business/wqqoruiinterface.h"
#include "imsdk.h"

#include <QDebug>
#include <QTimer>

// If another message is still waiting, the new one stays in the queue until a later call of
// slot_autoSendMsg.
void WqQorUIInterface::slot_sendMessage(const ChatMsgData& msg)
{
    m_outgoing.append(msg);
    slot_autoSendMsg();
}

// A message that went out sets m_waiting, which ends the loop. A refused one leaves it empty, so
// the next is tried at once: with three queued and no IM service, one call reports all three as
// failed.
void WqQorUIInterface::slot_autoSendMsg()
{
    while (!m_waiting && !m_outgoing.isEmpty()) {
        qDebug() << "Wait_Send_Msg_Count = " << m_outgoing.size();
        const ChatMsgData msg = m_outgoing.takeFirst();
        if (!toServer_sendTextMsg(msg)) {
            emit sig_onSendMessageFaild(msg.getMsgId());
        }
    }
}

bool WqQorUIInterface::toServer_sendTextMsg(const ChatMsgData& msg)
{
    if (!QORCLOUD::SDKManager::getInstance()->getIMService()) {
        return false;
    }
    // Set before the message goes out, so that its confirmation finds something to match.
    m_waiting = msg;
    m_sendTimer->start();
    const QJsonObject message{
        {"_id", msg.getMsgId()},
        {"rid", msg.getSessionId()},
        {"msg", msg.getMsgContent()},
        {"userData", msg.getUserData()},
        {"msgType", msg.getMsgType()},
        {"u", QJsonObject{{"senderName", msg.getSenderName()}, {"senderHeadUrl", msg.getSenderHeadUrl()}}},
    };
    send("IM", QORCLOUD::IM::CHAT::SENDMESSAGE,
         {{"msgobj", message}, {"rid", msg.getSessionId()}, {"encrypto", msg.getIsEncryped()}});
    emit sig_cardStatus(false);
    return true;
}

// Takes the waiting message away, so a second call with the same id gets an empty one. An id that
// doesn't match leaves both the message and its timer alone.
ChatMsgData WqQorUIInterface::getSendMsg(const QString& msgId)
{
    if (!isWaiting(msgId)) {
        return {};
    }
    m_sendTimer->stop();
    return *std::exchange(m_waiting, std::nullopt);
}

bool WqQorUIInterface::isWaiting(const QString& msgId) const
{
    return m_waiting && m_waiting->getMsgId() == msgId;
}

void WqQorUIInterface::sendMsgFaild(const QString& msgId)
{
    if (isWaiting(msgId)) {
        // m_waiting is already cleared when the signal goes out, so a slot that sends again isn't
        // held up.
        emit sig_onSendMessageFaild(getSendMsg(msgId).getMsgId());
    }
}

void WqQorUIInterface::sendMsgFaild()
{
    // The queue is emptied first, so nothing is left to follow once the waiting message has
    // failed.
    while (!m_outgoing.isEmpty()) {
        emit sig_onSendMessageFaild(m_outgoing.takeFirst().getMsgId());
    }
    if (m_waiting) {
        sendMsgFaild(m_waiting->getMsgId());
    }
}

void WqQorUIInterface::slot_sendMessageTimeout()
{
    if (m_waiting) {
        sendMsgFaild(m_waiting->getMsgId());
    }
    slot_autoSendMsg();
}
