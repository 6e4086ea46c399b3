// What the service delivers: each message is taken once, counted once, and moves its room's mark.

#include "dataDef/chatkinds.h"
#include "logic/wqmsgsqlmgr.h"

#include <algorithm>

namespace {

/// The mark of no room. It is there once the first offline batch has been taken, which the marks begin with.
constexpr char BEGUN[] = "";
/// So many messages of a room come at first, even if others have filled the first batch: its last ones, and all that
/// are unread up to a limit.
constexpr qint64 LAST = 20;
constexpr qint64 MOST_UNREAD = 500;

/// Where a room's mark begins: before these, and before its oldest message of the first batch. A withdrawn one may be
/// much older.
qint64 firstMark(const QList<ChatMsgData>& messages, const MsgDelivery::Numbers& room)
{
    const qint64 wanted = std::max<qint64>(0, std::clamp(room.read, room.newest - MOST_UNREAD, room.newest - LAST));
    const auto oldest = std::find_if(messages.begin(), messages.end(),
                                     [](const ChatMsgData& msg) { return msg.getMsgType() != MsgKind::Withdrawn; });
    return oldest == messages.end() ? wanted : std::clamp<qint64>(oldest->getMsgSeq() - 1, 0, wanted);
}

} // namespace

struct WqMsgSqlMgr::Taking
{
    const MsgDelivery& delivery;
    MsgIntake intake;
    QSet<QString> changedSessions;
    QMap<QString, qint64> newestBefore; ///< of each conversation in which messages were missed
};

void WqMsgSqlMgr::slot_takeDelivery(const MsgDelivery& delivery)
{
    Taking taking{delivery, {}, {}, {}};
    if (delivery.source == MsgDelivery::Offline || delivery.source == MsgDelivery::Missed) {
        for (auto room = delivery.rooms.keyBegin(); room != delivery.rooms.keyEnd(); ++room) {
            taking.newestBefore.insert(*room, newestTime(*room));
        }
    }
    const auto take = [&](const ChatMsgData& msg) { return takeMessage(msg, taking); };
    const auto count = [this](const QString& sessionId) { return recount(sessionId); };
    const bool isStored = inTransaction([&] {
        taking.intake = {};
        taking.changedSessions.clear();
        return std::all_of(delivery.messages.begin(), delivery.messages.end(), take) && placeFailed(taking) &&
               takeReadNumbers(taking) &&
               std::all_of(taking.changedSessions.cbegin(), taking.changedSessions.cend(), count) &&
               oweConfirmation(taking) &&
               (delivery.source == MsgDelivery::RoomList ? fallBackMarks(delivery) && recallConfirmations(taking)
                                                         : moveMarks(taking));
    });
    if (!isStored) {
        emit sig_onTakeDelivery(delivery, {});
        return;
    }
    taking.intake.isStored = true;
    taking.intake.isInFile = isInFile();
    taking.intake.hasBegun = markOf(BEGUN).has_value();
    for (const QString& sessionId : qAsConst(taking.changedSessions)) {
        taking.intake.lastMessages.append(getLastMsg(sessionId));
    }
    emit sig_onTakeDelivery(delivery, taking.intake);
}

bool WqMsgSqlMgr::takeMessage(const ChatMsgData& msg, Taking& taking)
{
    const Inserted inserted = insert(msg);
    if (inserted != Inserted::Yes) {
        return inserted == Inserted::No && takeKnownMessage(msg, taking);
    }
    const QString sessionId = msg.getSessionId();
    if (!taking.changedSessions.contains(sessionId) && !ensureLastMsg(sessionId)) {
        return false;
    }
    taking.changedSessions.insert(sessionId);
    taking.intake.added.append(msg);
    const bool isUnread = msg.getSenderId() != taking.delivery.userId && msg.getMsgType() != MsgKind::Notice &&
                          msg.getMsgSeq() > taking.delivery.rooms.value(sessionId).read;
    return !isUnread ||
           write("insert or ignore into unreadmsg values (?,?,?)", {msg.getMsgId(), sessionId, msg.getMsgSeq()});
}

/// An own message that seemed not to have left turns sent, and any message can turn out withdrawn.
bool WqMsgSqlMgr::takeKnownMessage(const ChatMsgData& msg, Taking& taking)
{
    const bool isOwn = msg.getSenderId() == taking.delivery.userId;
    const bool isWithdrawn = msg.getMsgType() == MsgKind::Withdrawn;
    if (!isOwn && !isWithdrawn) {
        return true;
    }
    const ChatMsgData stored = getChatMsg(msg.getMsgId());
    const bool turnsSent = isOwn && stored.getIsSuccess() != SendState::Sent;
    const bool turnsWithdrawn = isWithdrawn && stored.getMsgType() != MsgKind::Withdrawn;
    if (stored.getSessionId() != msg.getSessionId() || (!turnsSent && !turnsWithdrawn)) {
        return true;
    }
    if ((turnsSent && !updateData(msg)) || (turnsWithdrawn && !updateWithdrawData(msg))) {
        return false;
    }
    taking.changedSessions.insert(msg.getSessionId());
    taking.intake.changed.append(getChatMsg(msg.getMsgId()));
    return true;
}

/// This computer's clock has dated them, and may be ahead: none stays below what is written after it. What the user had
/// missed when he wrote them stands above: else nobody would see that they haven't left.
bool WqMsgSqlMgr::placeFailed(Taking& taking)
{
    const MsgDelivery& delivery = taking.delivery;
    for (auto before = taking.newestBefore.cbegin(); before != taking.newestBefore.cend(); ++before) {
        if (!keepFailedLast(before.key(), *before, taking)) {
            return false;
        }
    }
    if (delivery.source != MsgDelivery::Live && delivery.source != MsgDelivery::Sent) {
        return true;
    }
    for (const ChatMsgData& msg : delivery.messages) {
        const QString before = QString::number(msg.getMsgTime().toLongLong() - 1);
        for (ChatMsgData failed : select("where SessionId=? and MsgTime>? and isSuccess=?",
                                         {msg.getSessionId(), msg.getMsgTime(), SendState::Failed})) {
            failed.setMsgTime(before);
            if (!updateData(failed)) {
                return false;
            }
            taking.intake.changed.append(failed);
        }
    }
    return true;
}

bool WqMsgSqlMgr::keepFailedLast(const QString& sessionId, qint64 since, Taking& taking)
{
    const qint64 newest = newestTime(sessionId);
    for (ChatMsgData failed :
         select("where SessionId=? and MsgTime>=? and MsgTime<=? and isSuccess=? order by MsgTime, Id",
                {sessionId, QString::number(since), QString::number(newest), SendState::Failed})) {
        failed.setMsgTime(QString::number(newest + 1));
        if (!updateData(failed)) {
            return false;
        }
        taking.intake.changed.append(failed);
    }
    return true;
}

qint64 WqMsgSqlMgr::newestTime(const QString& sessionId)
{
    QSqlQuery newest =
        run("select MsgTime from chatmsg where SessionId=? and isSuccess=? order by MsgTime desc limit 1",
            {sessionId, SendState::Sent});
    return newest.next() ? newest.value(0).toLongLong() : 0;
}

bool WqMsgSqlMgr::takeReadNumbers(Taking& taking)
{
    const MsgDelivery& delivery = taking.delivery;
    for (auto room = delivery.rooms.begin(); room != delivery.rooms.end(); ++room) {
        const bool isSeen = room.key() == delivery.seenSession;
        const QSqlQuery read = run("delete from unreadmsg where SessionId=? and MsgSeq<=?",
                                   {room.key(), isSeen ? std::numeric_limits<qint64>::max() : room->read});
        if (!read.isActive()) {
            return false;
        }
        if (read.numRowsAffected() > 0 || (isSeen && delivery.source == MsgDelivery::Read)) {
            taking.changedSessions.insert(room.key());
        }
    }
    return true;
}

/// Noted with the reading itself: the connection, or the program, may end before the service hears of it.
bool WqMsgSqlMgr::oweConfirmation(Taking& taking)
{
    const QString& seen = taking.delivery.seenSession;
    const MsgDelivery::Numbers numbers = taking.delivery.rooms.value(seen);
    if (!taking.changedSessions.contains(seen) || numbers.newest <= numbers.read) {
        return true;
    }
    const ReadMark mark{seen, getLastMsg(seen).getMsgTime().toLongLong(), numbers.newest};
    taking.intake.toConfirm.append(mark);
    return write("insert or replace into readmark values (?,?,?)", {mark.roomId, mark.time, mark.number});
}

/// A number beyond a room's newest is one that the service has forgotten.
bool WqMsgSqlMgr::recallConfirmations(Taking& taking)
{
    QList<QVariantList> settled;
    for (QSqlQuery row = run("select SessionId, MsgTime, MsgSeq from readmark"); row.next();) {
        const ReadMark mark{row.value(0).toString(), row.value(1).toLongLong(), row.value(2).toLongLong()};
        const MsgDelivery::Numbers numbers = taking.delivery.rooms.value(mark.roomId);
        if (mark.number > numbers.read && mark.number <= numbers.newest) {
            taking.intake.toConfirm.append(mark);
        } else {
            settled.append(QVariantList{mark.roomId});
        }
    }
    return writeAll("delete from readmark where SessionId=?", settled);
}

void WqMsgSqlMgr::slot_takeConfirmation(const QString& sessionId, qlonglong number)
{
    write("delete from readmark where SessionId=? and MsgSeq<=?", {sessionId, number});
}

/// A service that has forgotten a room counts its messages anew.
bool WqMsgSqlMgr::fallBackMarks(const MsgDelivery& delivery)
{
    QList<QVariantList> forgotten;
    for (QSqlQuery mark = run("select SessionId, TakenSeq from roommark"); mark.next();) {
        if (mark.value(1).toLongLong() > delivery.rooms.value(mark.value(0).toString()).newest) {
            forgotten.append(QVariantList{mark.value(0)});
        }
    }
    return writeAll("delete from roommark where SessionId=?", forgotten);
}

bool WqMsgSqlMgr::moveMarks(Taking& taking)
{
    const MsgDelivery& delivery = taking.delivery;
    const bool isFirst = !markOf(BEGUN);
    if (isFirst && (delivery.source != MsgDelivery::Offline || delivery.since > 0)) {
        return true;
    }
    QMap<QString, QList<ChatMsgData>> byRoom;
    for (const ChatMsgData& msg : delivery.messages) {
        byRoom[msg.getSessionId()].append(msg);
    }
    for (auto room = delivery.rooms.begin(); room != delivery.rooms.end(); ++room) {
        const QList<ChatMsgData> messages = byRoom.value(room.key());
        const qint64 before = markOf(room.key()).value_or(0);
        qint64 taken = isFirst ? firstMark(messages, *room) : before;
        if (delivery.answered.roomId == room.key() && delivery.answered.begin <= taken + 1) {
            taken = std::max(taken, delivery.answered.end);
        }
        for (const ChatMsgData& msg : messages) {
            taken += msg.getMsgSeq() == taken + 1 ? 1 : 0;
        }
        if (taken != before && !setMark(room.key(), taken)) {
            return false;
        }
        if (taken < room->newest) {
            taking.intake.missing.append({room.key(), taken + 1, room->newest});
        }
    }
    return !isFirst || setMark(BEGUN, 0);
}

std::optional<qint64> WqMsgSqlMgr::markOf(const QString& sessionId)
{
    QSqlQuery mark = run("select TakenSeq from roommark where SessionId=?", {sessionId});
    return mark.next() ? std::optional(mark.value(0).toLongLong()) : std::nullopt;
}

bool WqMsgSqlMgr::setMark(const QString& sessionId, qint64 number)
{
    return write("insert or replace into roommark values (?,?)", {sessionId, number});
}
