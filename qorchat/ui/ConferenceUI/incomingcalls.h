#pragma once

#include "dataDef/wqconference.h"

#include <optional>
#include <QMap>
#include <QObject>
#include <QPointer>

class QTimer;
class WqMsgBox;
struct WqNotifyInfo;

/// Puts the conferences that call the user to him, and carries out his answers. An answer belongs to the conference
/// that its notice named; a call that is over can't be answered any more. For the GUI thread.
class IncomingCalls : public QObject
{
    Q_OBJECT

public:
    explicit IncomingCalls(QObject* parent = nullptr);
    ~IncomingCalls() override;

    /// Somebody else's conference rings, once however often it is reported. Of a flood of calls only the first do.
    void ring(const WqConference& conference);
    /// The user's own planned conference has begun.
    void askToEnter(const WqConference& conference);
    /// The conference is over: nothing asks about it any more.
    void withdraw(const QString& conferenceId);
    /// The caller has given up. Without an id, it is the call that the conference library holds.
    void onCallCanceled(const QString& conferenceId);

private:
    /// He joins in his own way what rings or asks.
    void onJoining(const WqConference& conference);
    std::optional<WqConference> take(const WqNotifyInfo& notice);
    void onAccepted(const WqNotifyInfo& notice);
    void onDeclined(const WqNotifyInfo& notice);
    void onClosed(const WqNotifyInfo& notice);
    void decline(const QString& conferenceId, bool isCall);
    void joinAfterHangUp();
    void onHangUpTooSlow();

    QMap<QString, WqConference> m_ringing; ///< By id: the one on screen, and those behind it.
    /// The one of them that the conference library holds as a call. The others came while it was busy.
    QString m_callId;
    QPointer<WqMsgBox> m_question;
    WqConference m_questioned;          ///< What that question is about.
    std::optional<WqConference> m_next; ///< Accepted during another meeting, which is being left.
    QTimer* const m_hangUpLimit;
};
