// Chat messages and rooms, and what became of the user's own chat requests.

#include "business/chatmessagereader.h"
#include "business/wqqormessagerecive.h"
#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "dataDef/chatkinds.h"
#include "filemanager/wqavatarmanager.h"
#include "imsdk.h"
#include "tools/jsonreader.h"

#include <algorithm>
#include <QTimer>
#include <QUuid>

using namespace QORCLOUD::IM::CHAT;

namespace {

constexpr int ACCEPTED = 200;
constexpr int NOT_A_MEMBER = 403;
/// Live messages wait no longer for an offline batch. Those that it would have brought are asked for again.
constexpr int LONGEST_HOLD_MS = 15'000;

// Elements that can't be read as a message are left out, so the result may be shorter than "data".
// The order stays.
QList<ChatMsgData> messagesOf(const JsonReader& event, const WqAppContext& context)
{
    QList<ChatMsgData> messages;
    for (const QJsonValue& element : event.array("data")) {
        if (const auto msg = readChatMessage(element.toObject(), context)) {
            messages.append(*msg);
        }
    }
    return messages;
}

/// What only the client knows of a room, as its unread count, stays.
void takeRoom(const JsonReader& json, WqAppContext& context)
{
    // Without an id there is no room to look up, so such a record changes nothing.
    if (json.text("rid").isEmpty()) {
        return;
    }
    const auto room = context.getRoomPtrByID(json.text("rid"));
    room->setMute(json.flag("mute"));
    room->setTop(json.flag("top"));
    room->setHide(json.flag("hide"));
    room->setDone(json.flag("done"));
    room->setLastMsgSeq(json.integer64("lsMsgSeq"));
    room->setMsgSeq(json.integer64("msgSeq"));
    room->setName(json.text("name"));
    // "d" gives 0, "p" gives 1, or 2 when the record has a "prid". Any other letter gives -1.
    const QMap<QString, int> types{{"d", 0}, {"p", json.text("prid").isEmpty() ? 1 : 2}};
    room->setType(types.value(json.text("t"), -1));
    room->setCreator(json.object("createdBy").text("_id"));
    room->setCreatorName(json.object("createdBy").text("username"));
    room->setDescription(json.text("description"));
    room->setPrid(json.text("prid"));
}

// Builds a message that exists only on this computer. It takes over the session of the refused
// one, so it belongs to the same conversation, and the user is both its sender and its receiver.
ChatMsgData notInRoomNotice(const ChatMsgData& refused, qint64 time)
{
    ChatMsgData notice;
    notice.setSessionId(refused.getSessionId());
    notice.setSessionType(refused.getSessionType());
    notice.setSenderId(refused.getSenderId());
    notice.setSenderName("system");
    notice.setReceiverId(refused.getSenderId());
    // A fresh id keeps the notice apart from the refused message, which has its own.
    notice.setMsgId(QUuid::createUuid().toString());
    notice.setMsgType(MsgKind::Notice);
    notice.setMsgTime(QString::number(time));
    notice.setMsgContent(WqQorMessageRecive::tr("User is not in this room"));
    notice.setIsSuccess(SendState::Sent);
    return notice;
}

} // namespace

/// News from another device has no status.
bool WqQorMessageRecive::isRefused(const JsonReader& event, const char* command)
{
    const qint64 status = event.looseInteger64("status", ACCEPTED);
    if (status != ACCEPTED) {
        // The last argument is true for 400 to 499 only: 403 / 100 is 4, while 503 / 100 is 5. The
        // id is empty when the answer's data has none.
        emit pWqQorUIInterface()->sig_onChatRefused(command, event.object("data").text("_id"), status / 100 == 4);
    }
    return status != ACCEPTED;
}

void WqQorMessageRecive::onReceiveMessage(const JsonReader& event)
{
    if (const auto msg = readChatMessage(event, *wqcontext()); msg && wqcontext()->getEnableIM()) {
        // The sender's picture is requested on arrival, even if the message itself still has to
        // wait.
        WqAvatarManager::Instance()->getAvatar(msg->getSenderId(), msg->getSenderHeadUrl(), msg->getSenderName(),
                                               wqcontext()->remoteUserAvatar(msg->getSenderId()), false);
        if (msg->getSessionType() == SessionType::Group) {
            askForMissingGroup(msg->getSessionId());
        }
        // Even with the gate open, a message goes through the list, so it can't overtake one that
        // was held before it.
        m_heldMsgList.append({*msg, false});
        processMsg();
    }
}

/// One that was made on another computer, or that this one hasn't heard of. While the groups are still being loaded,
/// they come with it.
void WqQorMessageRecive::askForMissingGroup(const QString& groupId)
{
    // m_missedGroups remembers what was asked for: ten messages from one unknown group cause a
    // single load. The id is forgotten once the group is there, so the question can be asked again
    // should it go missing later.
    if (wqcontext()->haveGroup(groupId) || wqcontext()->getGroupCacheClassification().isEmpty()) {
        m_missedGroups.remove(groupId);
    } else if (!m_missedGroups.contains(groupId)) {
        m_missedGroups.insert(groupId);
        pWqQorUIInterface()->slot_groupClassfication();
    }
}

/// It waits at the gate as well: the message that it takes back may be held there.
void WqQorMessageRecive::onReceiveWithdrawMessage(const JsonReader& event)
{
    if (auto msg = readChatMessage(event, *wqcontext())) {
        const auto actor = wqcontext()->getPersonByID(msg->getSenderId());
        // The name from the event comes first. The known person's display name only fills a gap.
        if (msg->getSenderName().isEmpty() && actor) {
            msg->setSenderName(actor->getDisplayName());
        }
        m_heldMsgList.append({*msg, true});
        processMsg();
    }
}

void WqQorMessageRecive::processMsg()
{
    if (!m_isOfflineMsgFinish) {
        // The first held message starts the limit and later ones don't extend it. With arrivals at
        // 0 and 14 seconds, both pass at 15 seconds.
        if (!m_holdLimit->isActive()) {
            m_holdLimit->start(LONGEST_HOLD_MS);
        }
        return;
    }
    m_holdLimit->stop();
    // The list is emptied before the first signal, so a message that comes in while a slot runs
    // doesn't change the list being walked. Arrival order is kept, so a withdrawal follows the
    // message it refers to.
    for (const Held& held : std::exchange(m_heldMsgList, {})) {
        if (held.isWithdrawal) {
            emit pWqQorUIInterface()->sig_onReceiveWithdrawMessage(held.msg);
        } else {
            emit pWqQorUIInterface()->sig_onReceiveMessage(held.msg);
        }
    }
}

void WqQorMessageRecive::openGate()
{
    // Called for the offline batch as well as by the hold limit. The gate then stays open until
    // setIsOfflineMsgFinish(false).
    m_isOfflineMsgFinish = true;
    processMsg();
}

void WqQorMessageRecive::onGetOfflineMessages(const JsonReader& event)
{
    // A refused batch leaves the gate shut. What is held then waits for the hold limit.
    if (!wqcontext()->getEnableIM() || isRefused(event, GETOFFLINEMESSAGE)) {
        return;
    }
    const QList<ChatMsgData> batch = messagesOf(event, *wqcontext());
    QSet<QString> ids;
    for (const ChatMsgData& msg : batch) {
        ids.insert(msg.getMsgId());
    }
    // Drops live copies of messages that the batch brings, but keeps withdrawals, which still have
    // to act on the batch. With A, B and a withdrawal of A held and A in the batch, B and the
    // withdrawal remain.
    const auto isInBatch = [&](const Held& held) { return !held.isWithdrawal && ids.contains(held.msg.getMsgId()); };
    m_heldMsgList.erase(std::remove_if(m_heldMsgList.begin(), m_heldMsgList.end(), isInBatch), m_heldMsgList.end());
    // The batch must go out before the gate opens, otherwise the newer live messages would come
    // ahead of the older ones.
    emit pWqQorUIInterface()->sig_onGetOfflineMessage(batch);
    openGate();
}

void WqQorMessageRecive::onLoadMissedMessages(const JsonReader& event)
{
    if (!isRefused(event, LOADMISSEDMESSAGE)) {
        emit pWqQorUIInterface()->sig_onLoadMissedMessage(messagesOf(event, *wqcontext()));
    }
}

void WqQorMessageRecive::onGetRoomList(const JsonReader& event)
{
    if (isRefused(event, GETROOMLIST)) {
        return;
    }
    // Starts as all known rooms and shrinks with each one listed. What is left over is unknown to
    // the service's list, so an empty list leaves every room in it.
    auto unlisted = wqcontext()->allRoomMap();
    for (const QJsonValue& element : event.array("data")) {
        const JsonReader room(element.toObject());
        takeRoom(room, *wqcontext());
        unlisted.remove(room.text("rid"));
    }
    // Should the service open one of these again, it counts from the start.
    for (const auto& room : qAsConst(unlisted)) {
        room->setLastMsgSeq(0);
        room->setMsgSeq(0);
    }
    emit pWqQorUIInterface()->sig_onGetRoomList();
}

void WqQorMessageRecive::onGetRoomInfo(const JsonReader& event)
{
    if (!isRefused(event, GETROOMINFO)) {
        takeRoom(event.object("data"), *wqcontext());
    }
}

void WqQorMessageRecive::onSetRoomProfile(const JsonReader& event)
{
    if (!isRefused(event, SETROOMPROFILE)) {
        // The room's id lies in "data", the changed setting one level deeper in "profile".
        const JsonReader profile = event.object("data").object("profile");
        emit pWqQorUIInterface()->sig_onSetRoomProfile(event.object("data").text("rid"), profile.text("key"),
                                                       profile.flag("value"));
    }
}

void WqQorMessageRecive::onSendMessage(const JsonReader& event)
{
    WqQorUIInterface* const facade = pWqQorUIInterface();
    // isRefused() isn't used here, because a failed message has its own signal and may need a
    // notice.
    const auto status = static_cast<int>(event.looseInteger64("status"));
    const QString msgId = event.object("data").text("_id");
    emit facade->sig_test_MsgResult(status);
    // Empty when its time has run out.
    ChatMsgData msg = facade->getSendMsg(msgId);
    // An accepted answer is passed on even if the facade no longer had the message. It then
    // carries just the id, time and sequence number set here.
    if (status == ACCEPTED) {
        msg.setMsgId(msgId);
        msg.setMsgTime(QString::number(event.integer64("ts")));
        msg.setMsgSeq(event.object("data").integer64("seq"));
        emit facade->sig_onSendMessage(msg);
    } else if (!msg.getMsgId().isEmpty()) {
        emit facade->sig_onSendMessageFaild(msgId);
        // The failure is told first, then the notice goes straight to the facade. It doesn't pass
        // the gate, so it can't be held back.
        if (status == NOT_A_MEMBER) {
            emit facade->sig_onReceiveMessage(notInRoomNotice(msg, event.integer64("ts")));
        }
    }
    // Reached after success and failure alike, so a refused message doesn't keep this call from
    // happening.
    facade->slot_autoSendMsg();
}

void WqQorMessageRecive::onWithdrawMessage(const JsonReader& event)
{
    if (!isRefused(event, WITHDRAWMESSAGE)) {
        // The answer to the user's own withdrawal goes out at once, unlike those of others, which
        // wait at the gate.
        emit pWqQorUIInterface()->sig_onWithdrawMessage(event.object("data").text("_id"),
                                                        event.object("data").text("rid"));
    }
}

void WqQorMessageRecive::onConfirmMessage(const JsonReader& event)
{
    if (!isRefused(event, CONFIRMMESSAGE)) {
        const JsonReader data = event.object("data");
        emit pWqQorUIInterface()->sig_onConfirmMessage(QString::number(data.integer64("lsMsgSeq")), data.text("rid"));
    }
}

void WqQorMessageRecive::onCreateDirectRoom(const JsonReader& event)
{
    if (!isRefused(event, CREATEDIRECTROOM)) {
        // Shares the request for the room's details with rooms that others open. Only the user's
        // own request also sends the click signal below.
        onReceiveCreateDirectRoom(event);
        emit pWqQorUIInterface()->sig_onClickedPerson(event.object("data").text("rid"));
    }
}

void WqQorMessageRecive::onReceiveCreateDirectRoom(const JsonReader& event)
{
    pWqQorUIInterface()->slot_getRoomInfo(event.object("data").text("rid"));
}

void WqQorMessageRecive::dispath_streamNotifyUser(const JsonReader& event) const
{
    const QJsonArray arguments = event.array("args");
    // An eventName "u1/rooms-changed" with "updated" as first argument looks for the handler
    // "rooms-changed_updated". The second argument is what the handler gets.
    if (const Handler take = dealFunc(event.text("eventName").section('/', 1, 1) + '_' + arguments.at(0).toString())) {
        take(arguments.at(1).toObject());
    }
}

void WqQorMessageRecive::dispath_streamRoomMessages(const JsonReader& event) const
{
    for (const QJsonValue& element : event.array("args")) {
        // The key ends in the element's "t", so "t": "uj" looks for "stream-room-messages_uj".
        // Without a "t" the key ends at the underscore.
        if (const Handler take = dealFunc("stream-room-messages_" + element["t"].toString())) {
            take(element.toObject());
        }
    }
}
