#pragma once

#include "dataDef/quickjoindata.h"

#include <QObject>
#include <QPointer>
#include <QUuid>

class WqConference;
class WqConferenceRoom;
class WqMessageBox;

/// What "New" does: it starts a meeting in the user's own room. And the question when the service refuses a start
/// because another conference of his is running.
class InstantConference : public QObject
{
    Q_OBJECT

public:
    explicit InstantConference(QObject* parent);

    /// During a meeting it brings that one to the front.
    void start();

private slots:
    void slot_onConfRoominfo(const WqConferenceRoom& room);
    void slot_onConfCreateConflict(const QString& msg);

private:
    static void dailPmiToJoin(const WqConference& conference);
    /// Whether the answer that is being announced is ours.
    bool takeAnswer();
    void startByForce();

    const QUuid m_instantConfRequestId = QUuid::createUuid();
    QString m_awaitedRoomId;
    QPointer<WqMessageBox> m_conflictBox;
    QuickJoinData m_refused; ///< What the box asks about.
};
