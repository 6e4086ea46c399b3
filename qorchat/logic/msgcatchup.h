#pragma once

#include "dataDef/msgdelivery.h"

#include <optional>
#include <QObject>
#include <QTimer>

/// Decides what to ask the service for once the room list is there, until the store holds all that was missed: the
/// offline batch, then each missing range in pieces. One request is under way at a time, since the answer for a range
/// doesn't name it. One that fails is made again after a pause. The timer runs only while something is still to come.
class MsgCatchUp : public QObject
{
    Q_OBJECT

public:
    explicit MsgCatchUp(QObject* parent = nullptr);

    /// The connection has gone. The room list begins it anew.
    void stop();
    bool hasBegun() const { return m_stage != Stage::Stopped; }
    /// The request under way has failed. A range that the service will never give is left.
    void onFailed(bool isFinal);
    /// The range that these messages answer; one without a room when they answer none that is under way.
    SeqRange answeredBy(const QList<ChatMsgData>& messages);
    /// Goes on from what the store has made of a delivery.
    void onTaken(const MsgDelivery& delivery, const MsgIntake& intake);
    /// The offline batch is stored.
    bool isUpToDate() const { return m_stage == Stage::Ranges; }

signals:
    void sig_askOfflineBatch();
    void sig_askRange(SeqRange range);

private:
    enum class Stage { Stopped, OfflineBatch, Ranges };

    void enter(Stage stage);
    void ask();
    void askNextRange();

    Stage m_stage = Stage::Stopped;
    QMap<QString, SeqRange> m_missing;
    std::optional<SeqRange> m_asked;
    int m_failures = 0; ///< in a row
    QTimer m_again;
};
