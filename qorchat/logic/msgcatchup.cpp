/*
 * Runs the catch-up as a state machine: a room list starts the offline batch, storing that batch
 * opens the stage of ranges, and each stored answer leads to the next entry of m_missing. ask()
 * sends the request that fits the stage and starts the one timer, which repeats it after a silence
 * or, once onFailed() has shortened the wait, after a failure.
 */
#include "logic/msgcatchup.h"

#include <algorithm>
#include <QDebug>

namespace {

constexpr qint64 PIECE = 500;
constexpr int FIRST_PAUSE_MS = 250;
constexpr int DOUBLINGS = 8; ///< to about a minute
/// For an event that doesn't come although its request wasn't refused.
constexpr int SILENCE_MS = 30'000;

} // namespace

MsgCatchUp::MsgCatchUp(QObject* parent)
    : QObject(parent)
    , m_again(this)
{
    m_again.setSingleShot(true);
    connect(&m_again, &QTimer::timeout, this, &MsgCatchUp::ask);
}

void MsgCatchUp::enter(Stage stage)
{
    m_stage = stage;
    m_missing.clear();
    m_asked.reset();
    m_failures = 0;
    m_again.stop();
}

void MsgCatchUp::stop()
{
    enter(Stage::Stopped);
}

void MsgCatchUp::onFailed(bool isFinal)
{
    if (isFinal && m_asked) {
        m_missing.remove(m_asked->roomId);
        askNextRange();
    } else if (m_again.isActive()) {
        // An inactive timer means that nothing is under way, so there is nothing to repeat. The
        // pauses run 250, 500, 1000 ms and so on up to 250 << 8, which is 64 s.
        m_again.start(FIRST_PAUSE_MS << std::min(m_failures++, DOUBLINGS));
    }
}

SeqRange MsgCatchUp::answeredBy(const QList<ChatMsgData>& messages)
{
    const auto isAsked = [this](const ChatMsgData& msg) {
        return msg.getSessionId() == m_asked->roomId && msg.getMsgSeq() >= m_asked->begin &&
               msg.getMsgSeq() <= m_asked->end;
    };
    // m_asked is tested first because the lambda dereferences it. An empty list passes all_of and
    // so counts as the answer.
    return m_asked && std::all_of(messages.begin(), messages.end(), isAsked) ? *m_asked : SeqRange();
}

void MsgCatchUp::onTaken(const MsgDelivery& delivery, const MsgIntake& intake)
{
    const bool isBatch = delivery.source == MsgDelivery::Offline && m_stage == Stage::OfflineBatch;
    const bool isRange =
        m_asked && delivery.answered.roomId == m_asked->roomId && delivery.answered.begin == m_asked->begin;
    if (delivery.source == MsgDelivery::RoomList) {
        enter(Stage::OfflineBatch);
        ask();
        return;
    }
    if (!intake.isStored) {
        if (isBatch || isRange) {
            onFailed(false);
        }
        return;
    }
    if (isBatch) {
        enter(Stage::Ranges);
    }
    if (m_stage != Stage::Ranges) {
        return;
    }
    for (auto room = delivery.rooms.keyBegin(); room != delivery.rooms.keyEnd(); ++room) {
        // Removed before the new gaps go in, so a room without a gap drops out.
        m_missing.remove(*room);
    }
    for (const SeqRange& range : intake.missing) {
        m_missing.insert(range.roomId, range);
    }
    if (isRange || !m_asked) {
        askNextRange();
    }
}

void MsgCatchUp::askNextRange()
{
    m_failures = 0;
    m_asked.reset();
    m_again.stop();
    if (!m_missing.isEmpty()) {
        m_asked = m_missing.first();
        // Both ends count: 1 to 1200 is first asked as 1 to 500.
        m_asked->end = std::min(m_asked->end, m_asked->begin + PIECE - 1);
        qDebug().noquote() << QStringLiteral("Check_Missed_Msg From %1 To %2").arg(m_asked->begin).arg(m_asked->end);
        ask();
    }
}

void MsgCatchUp::ask()
{
    // Started before the signal, so that a slot which calls onFailed() directly finds the timer
    // active.
    m_again.start(SILENCE_MS);
    if (m_stage == Stage::OfflineBatch) {
        emit sig_askOfflineBatch();
    } else if (m_asked) {
        emit sig_askRange(*m_asked);
    }
}
