// What the service delivers goes to the store first. The windows hear only of what was new there.

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/session.h"
#include "logic/wqmsgctrl_p.h"
#include "logic/wqsqlmgr.h"
#include "tools/savefile.h"

#include <algorithm>
#include <QFileInfo>
#include <QSaveFile>

namespace {

// Takes messages and read marks from the service, brings them into one shape for the store, and
// tells the windows what the store made of them. The incoming slots call deliver(), which sorts
// the messages, raises the rooms' numbers and emits sig_takeDelivery; the store's answer returns
// to slot_onTakeDelivery, which moves the time mark and has announce() inform the windows. A
// withdrawal that comes by itself goes straight to the windows instead. While storePath is empty,
// neither deliver() nor its answer does anything. The time mark lies in a file beside the store
// and only moves forward, except when a new store resets it.
QString timeMarkPath(const QString& storePath)
{
    return QFileInfo(storePath).path() + "/LastMsgTime.ini";
}

// A message holds its time as text. Text that is no number gives 0 and so sorts before real times.
qint64 timeOf(const ChatMsgData& msg)
{
    return msg.getMsgTime().toLongLong();
}

// Time decides first, the sequence number only between equal times: (1000, 7) comes before (1000,
// 8), and both before (1001, 3).
bool isOlder(const ChatMsgData& one, const ChatMsgData& other)
{
    return std::pair(timeOf(one), one.getMsgSeq()) < std::pair(timeOf(other), other.getMsgSeq());
}

} // namespace

QString WqMsgCtrl::curSessionId() const
{
    return d->curRid;
}

void WqMsgCtrl::setChatSeen(bool isSeen)
{
    // Only a change counts. When the chat goes out of sight, seenSession() is already empty, so
    // the call does nothing.
    if (std::exchange(d->isChatSeen, isSeen) != isSeen) {
        d->readSeenSession();
    }
}

void WqMsgCtrl::Private::slot_setCurChatInfo(const WqAddressBookPtr& info, int nType)
{
    if (!info) {
        curRid.clear();
        return;
    }
    // curRid must name the new conversation before readSeenSession() runs, since that delivers for
    // whichever room curRid holds.
    getSessionId(info->getId(), nType, curRid);
    readSeenSession();
}

QString WqMsgCtrl::Private::seenSession() const
{
    return isChatSeen ? curRid : QString();
}

/// The count falls with the store's answer: whoever opens the conversation can still read how many are new.
void WqMsgCtrl::Private::readSeenSession()
{
    if (!seenSession().isEmpty()) {
        // No message goes along, but naming the room is enough for deliver() to pass on its two
        // numbers.
        deliver(MsgDelivery::Read, {}, {curRid});
    }
}

void WqMsgCtrl::Private::slot_onGetRoomList()
{
    if (!appContext()) {
        return;
    }
    deliver(MsgDelivery::RoomList, {}, appContext()->allRoomMap().keys());
    emit q->sig_getLastMsgList();
}

void WqMsgCtrl::Private::slot_getOfflineMessage(qlonglong lsMsgTs)
{
    pWqQorUIInterface->slot_getOfflineMessage(lsMsgTs);
}

void WqMsgCtrl::Private::slot_loadMissedMessage(const QString& roomId, qlonglong beginSeq, qlonglong endSeq)
{
    pWqQorUIInterface->slot_loadMissedMessage(roomId, beginSeq, endSeq);
}

void WqMsgCtrl::Private::slot_onReceiveMessage(const ChatMsgData& msgInfo)
{
    deliver(MsgDelivery::Live, {msgInfo});
}

void WqMsgCtrl::Private::slot_onGetOfflineMessage(const QList<ChatMsgData>& dataList)
{
    // All known rooms go along, so the store also gets the numbers of those for which no message
    // came.
    deliver(MsgDelivery::Offline, dataList, appContext() ? appContext()->allRoomMap().keys() : QStringList());
}

void WqMsgCtrl::Private::slot_onLoadMissedMessage(const QList<ChatMsgData>& dataList)
{
    // The range travels with the delivery and comes back to catchUp in onTaken(). Its room is
    // named apart from the messages, so an empty list can still carry it.
    const SeqRange range = catchUp.answeredBy(dataList);
    deliver(MsgDelivery::Missed, dataList, {range.roomId}, range);
}

void WqMsgCtrl::Private::slot_confirmMessage(qlonglong lsMsgTs, qlonglong lsMsgSeq, const QString& roomId)
{
    const auto room = appContext()->getRoomPtrByID(roomId);
    if (lsMsgSeq > room->getLastMsgSeq()) {
        // Raised before the service answers. With the mark at 12, confirming 13 sets it to 13, so
        // the answer for 13 finds nothing higher in slot_onConfirmMessage and causes no second
        // delivery.
        room->setLastMsgSeq(lsMsgSeq);
        pWqQorUIInterface->slot_confirmMessage(lsMsgTs, lsMsgSeq, roomId);
    }
}

/// The answer to an own confirmation, or the news of one from another device.
void WqMsgCtrl::Private::slot_onConfirmMessage(const QString& lsMsgSeq, const QString& roomId)
{
    const qint64 number = lsMsgSeq.toLongLong();
    if (!storePath.isEmpty()) {
        // The store hears of the confirmation even if the room's mark is already that high, as
        // after an own one.
        emit WqSqlMgr::Instance()->sig_takeConfirmation(roomId, number);
    }
    const auto room = appContext() ? appContext()->getRoomPtrByID(roomId) : nullptr;
    if (room && number > room->getLastMsgSeq()) {
        room->setLastMsgSeq(number);
        deliver(MsgDelivery::Read, {}, {roomId});
    }
}

void WqMsgCtrl::Private::slot_onReceiveWithdrawMessage(ChatMsgData msg)
{
    turnIntoWithdrawal(msg, msg.getSenderId());
    emit q->sig_updateWithdrawData(msg.getSessionId(), msg);
}

void WqMsgCtrl::Private::turnIntoWithdrawal(ChatMsgData& msg, const QString& actorId)
{
    const QString actor = actorId == Session::currentUserID() ? WqMsgCtrl::tr("You") : msg.getSenderName();
    msg.setMsgType(MsgKind::Withdrawn);
    msg.setIsAt(0);
    msg.setMsgContent(QObject::tr("%1 withdraw a message").arg(actor));
    // Whoever wants to keep the text must set it after this call, as slot_onWithdrawMessage does
    // for an own text.
    msg.setUserData({});
}

void WqMsgCtrl::Private::deliver(MsgDelivery::Source source, QList<ChatMsgData> messages, QStringList rooms,
                                 const SeqRange& answered)
{
    if (!appContext() || storePath.isEmpty()) {
        return;
    }
    MsgDelivery delivery{source, appContext()->currentUserID(), {}, {}, seenSession(), answered, batchSince};
    // Oldest first, for two reasons: own messages in a row can move the read mark one by one
    // below, and messages.last() is the newest when the time mark is set.
    std::stable_sort(messages.begin(), messages.end(), isOlder);
    for (ChatMsgData& msg : messages) {
        msg.setIsSuccess(SendState::Sent);
        praseUserData(msg);
        if (msg.getMsgType() == MsgKind::Withdrawn) {
            turnIntoWithdrawal(msg, msg.getSenderId());
        }
        const auto room = appContext()->getRoomPtrByID(msg.getSessionId());
        // Missed messages may be older than what is known: with the room at 40, number 31 leaves
        // it at 40.
        room->setMsgSeq(std::max(room->getMsgSeq(), msg.getMsgSeq()));
        // What came before it stays unread: he may have forwarded something, and not have looked.
        if (msg.getSenderId() == delivery.userId && msg.getMsgSeq() == room->getLastMsgSeq() + 1) {
            // With the mark at 12, own messages 13 and 14 move it to 14. If 13 is somebody else's,
            // 14 leaves it at 12.
            room->setLastMsgSeq(msg.getMsgSeq());
        }
        rooms.append(msg.getSessionId());
    }
    rooms.removeDuplicates();
    // Removing one empty id is enough, because the duplicates have just gone.
    rooms.removeOne({});
    for (const QString& roomId : qAsConst(rooms)) {
        const auto room = appContext()->getRoomPtrByID(roomId);
        // Read after the loop, so that both numbers, last read and highest, already count this
        // delivery.
        delivery.rooms.insert(roomId, {room->getLastMsgSeq(), room->getMsgSeq()});
    }
    delivery.messages = messages;
    emit WqSqlMgr::Instance()->sig_takeDelivery(delivery);
}

void WqMsgCtrl::Private::slot_onTakeDelivery(const MsgDelivery& delivery, const MsgIntake& intake)
{
    if (!appContext() || storePath.isEmpty()) {
        return;
    }
    // Must come before the mark is set below, since setLastMsgTime() refuses a time that isn't
    // later than the old one.
    if (delivery.source == MsgDelivery::RoomList && !intake.hasBegun) {
        lastMsgTime = 0; // The mark was another store's.
    }
    // Told before isUpToDate() is asked, so that the question is put with this delivery taken into
    // account.
    catchUp.onTaken(delivery, intake);
    // Only these two leave nothing behind them: all that is older has come, or is a gap in some room's numbers.
    const bool isFront = delivery.source == MsgDelivery::Offline || delivery.source == MsgDelivery::Live;
    // The mark may not run ahead of what is in the file, or messages before it would not be asked
    // for again after a loss.
    if (isFront && intake.isInFile && catchUp.isUpToDate() && !delivery.messages.isEmpty()) {
        q->setLastMsgTime(timeOf(delivery.messages.last()));
    }
    if (!intake.isStored && delivery.source == MsgDelivery::Sent) {
        // slot_onSendMessage delivers exactly one message, so the first is the one that was sent.
        const ChatMsgData& sent = delivery.messages.first();
        emit q->sig_onUpdateData(sent.getSessionId(), sent, {}, NOT_STORED);
        announceOutcome(sent, {}, NOT_STORED);
    }
    announce(delivery, intake);
}

void WqMsgCtrl::Private::announce(const MsgDelivery& delivery, const MsgIntake& intake)
{
    QMap<QString, QList<ChatMsgData>> added;
    for (const ChatMsgData& msg : intake.added) {
        added[msg.getSessionId()].append(msg);
        downloadOnArrival(msg);
    }
    for (auto session = added.cbegin(); session != added.cend(); ++session) {
        emit q->sig_onAddDataList(session.key(), *session, {}, STORED);
    }
    for (const ChatMsgData& msg : intake.changed) {
        const bool isMoved = msg.getIsSuccess() == SendState::Failed; // It only has another place.
        if (!isMoved) {
            // This also takes the message out of the outbox and stops its upload, so what the
            // store already has isn't sent once more.
            q->deleteTaskInfo(msg.getMsgId());
        }
        emit q->sig_onUpdateData(msg.getSessionId(), msg, {}, STORED);
        if (!isMoved && msg.getSenderId() == delivery.userId && msg.getMsgType() != MsgKind::Withdrawn) {
            announceOutcome(msg, {}, STORED);
        }
    }
    for (const ReadMark& mark : intake.toConfirm) {
        slot_confirmMessage(mark.time, mark.number, mark.roomId);
    }
    for (const ChatMsgData& last : intake.lastMessages) {
        if (added.contains(last.getSessionId())) {
            emit q->sig_onAddLastMsg(last, {}, STORED);
        }
        slot_onUpdateLastMsgD(last, {}, STORED);
    }
    // A live delivery holds a single message, so the first is the one to tell of. An own one, as
    // from another device, gives no tip.
    if (delivery.source == MsgDelivery::Live && !intake.added.isEmpty() &&
        intake.added.first().getSenderId() != delivery.userId) {
        emit q->sig_onMsgTip(seenSession(), withoutSecret(intake.added.first()));
    }
}

qint64 WqMsgCtrl::getLastMsgTime() const
{
    return d->lastMsgTime;
}

void WqMsgCtrl::Private::readLastMsgTime()
{
    constexpr int longest = 32;
    QFile file(timeMarkPath(storePath));
    // A file that can't be opened, or holds no number, gives 0, as if nothing had come yet. 32
    // bytes are ample for a 64-bit number.
    lastMsgTime = file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.read(longest)).toLongLong() : 0;
}

/// A mark that isn't written stays behind, which only brings known messages again.
void WqMsgCtrl::setLastMsgTime(qint64 time)
{
    if (time <= d->lastMsgTime || d->storePath.isEmpty()) {
        return;
    }
    d->lastMsgTime = time;
    static std::atomic<quint64> latest;
    // The path is copied, as storePath may change before the job runs. Of several waiting jobs
    // only the newest writes: if turns 5 and 6 are queued, 5 finds latest at 6 and leaves the file
    // alone.
    d->markWriter.start([path = timeMarkPath(d->storePath), time, turn = ++latest] {
        // The old file stays until the new one is committed, so a broken write loses no mark.
        QSaveFile file(path);
        if (turn == latest && file.open(QIODevice::WriteOnly)) {
            file.write(QByteArray::number(time));
            commitWhole(file);
        }
    });
}
