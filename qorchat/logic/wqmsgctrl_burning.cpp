// Burn after reading. The time runs by the clock, whatever the user looks at and whether the client runs.

#include "logic/wqmsgctrl_p.h"
#include "logic/wqsqlmgr.h"

#include <algorithm>
#include <QDateTime>

namespace {

// Keeps a table of messages with the moment each one is due, and asks for their deletion once that
// moment has passed. A new countdown goes to the store's signal and straight into the slot as
// well, so the table and the timer are set at once.
constexpr qint64 SECOND_MS = 1000;

} // namespace

void WqMsgCtrl::startBurning(const QString& sessionId, const QString& msgId, int seconds)
{
    if (!d->burning.contains(msgId)) {
        const BurningMsg msg{sessionId, msgId, QDateTime::currentMSecsSinceEpoch() + seconds * SECOND_MS};
        emit WqSqlMgr::Instance()->sig_addBurning(msg);
        d->slot_onBurning(msg);
    }
}

int WqMsgCtrl::burnSecondsLeft(const QString& msgId) const
{
    if (!d->burning.contains(msgId)) {
        return -1;
    }
    const qint64 left = d->burning.value(msgId).due - QDateTime::currentMSecsSinceEpoch();
    // Rounds up: 1 ms left gives (1 + 999) / 1000 = 1. An overdue entry gives 0, while -1 means
    // that nothing burns.
    return static_cast<int>(std::clamp<qint64>((left + SECOND_MS - 1) / SECOND_MS, 0, BURN_SECONDS));
}

void WqMsgCtrl::Private::slot_onBurning(const BurningMsg& msg)
{
    burning.insert(msg.msgId, msg);
    burnWhatIsDue();
}

void WqMsgCtrl::Private::burnWhatIsDue()
{
    burnTimer.stop();
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    // Loops over a copy of the values, since whoever receives the deletion signal may change the
    // table. The timer ends at the shortest wait: 5000 and 2000 ms leave it at 2000.
    for (const BurningMsg& msg : burning.values()) {
        const qint64 left = std::min(msg.due - now, BURN_SECONDS * SECOND_MS);
        if (left <= 0) {
            emit q->sig_delDataByMsgId(msg.sessionId, msg.msgId);
        } else if (!burnTimer.isActive() || left < burnTimer.interval()) {
            burnTimer.start(static_cast<int>(left));
        }
    }
}

ChatMsgData WqMsgCtrl::Private::withoutSecret(ChatMsgData msg)
{
    if (burnsAfterReading(msg) && msg.getMsgType() != MsgKind::Withdrawn) {
        msg.setMsgType(MsgKind::Text);
        msg.setMsgContent(WqMsgCtrl::tr("[Burn after reading]"));
        msg.setUserData(BURN_MARK);
        msg.setFileName({});
    }
    return msg;
}
