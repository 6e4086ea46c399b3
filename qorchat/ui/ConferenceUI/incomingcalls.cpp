/*
 * Keeps the conferences that ring until the user answers, and then joins or declines them. ring()
 * stores a conference and shows a notice; the notice's signals come back through take(), which
 * removes the entry, so each ringing is answered once. Accepting during a running meeting hangs up
 * first and parks the new conference in m_next until the end is reported or the limit passes.
 * askToEnter() asks in a dialog instead, and withdraw() clears a conference out of all these
 * places.
 */
#include "ui/ConferenceUI/incomingcalls.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "filemanager/wqavatarmanager.h"
#include "logic/wqconfctrl.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqnotifywgt.h"

#include <QCoreApplication>
#include <QRandomGenerator>
#include <QTimer>
#include <utility>

namespace {

constexpr std::chrono::seconds HANG_UP_LIMIT(10);
constexpr int QUESTION_MS = 30'000;
constexpr int MOST_RINGING = 5; ///< Each takes its time-out, one after the other.

void join(const WqConference& conference)
{
    if (appContext()->isCustomerization) {
        // Stored before the signal, so that whoever handles it finds the id already there.
        appContext()->setJoinNowAfterConfInfo(conference.getId());
        emit WqConfCtrl::Instance()->sig_shortConfInfo(conference.getId(), {});
    } else {
        emit WqConfCtrl::Instance()->sig_confBeginJoin(conference);
    }
}

WqNotifyInfo noticeOf(const WqConference& conference)
{
    WqNotifyInfo notice;
    notice.notifyType = NotifyType_ConfInvite;
    notice.headPath = appContext()->remoteUserAvatar(conference.getOwnerId());
    notice.title = QCoreApplication::translate("MainPanelWgt", "confenence invite");
    notice.text = isolated(conference.getOwnerDisplayName()) +
                  QCoreApplication::translate("MainPanelWgt", " is asking for a video with you. Do you accept it?");
    if (conference.getOwnerId() == appContext()->currentUserID()) { // He is in another one when his own begins.
        notice.title = QCoreApplication::translate("MainPanelWgt", "Enter the Conference");
        notice.text = QCoreApplication::translate("MainPanelWgt", "Do you want enter the conference immediately?");
    }
    // take() finds the conference again by this id.
    notice.userData = conference.getId();
    return notice;
}

} // namespace

IncomingCalls::IncomingCalls(QObject* parent)
    : QObject(parent)
    , m_hangUpLimit(new QTimer(this))
{
    m_hangUpLimit->setObjectName("hangUpLimit");
    m_hangUpLimit->setSingleShot(true);
    connect(m_hangUpLimit, &QTimer::timeout, this, &IncomingCalls::onHangUpTooSlow);
    // Queued, so that joining begins after the code that reported the end has returned.
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onCallEnd, this, &IncomingCalls::joinAfterHangUp,
            Qt::QueuedConnection);
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confBeginJoin, this, &IncomingCalls::onJoining);
}

IncomingCalls::~IncomingCalls()
{
    // keys() returns a list of its own, so withdraw() may remove entries during the loop.
    for (const QString& id : m_ringing.keys()) {
        withdraw(id);
    }
}

void IncomingCalls::ring(const WqConference& conference)
{
    const QString id = conference.getId();
    const bool isBusy = WqConfCtrl::Instance()->getSdkIsRunning();
    // Passed over are a repeated call, a sixth at the same time and the meeting that the user is
    // in. No refusal is sent for them.
    if (m_ringing.contains(id) || m_ringing.size() >= MOST_RINGING ||
        (isBusy && id == appContext()->getCurConf().getId())) {
        return;
    }
    m_ringing.insert(id, conference);
    // Holds the first one that rings outside a meeting, the one that reject_conference() is used
    // for. If A rings and then B, it stays A: declining B only emits the refusal, declining A also
    // rejects the call.
    if (!isBusy && m_callId.isEmpty()) {
        m_callId = id;
    }
    const WqNotifyInfo info = noticeOf(conference);
    WqAvatarManager::Instance()->getAvatar(conference.getOwnerId(), conference.getOwnerAvatarUrl(),
                                           conference.getOwnerDisplayName(), info.headPath, true);
    auto* notice = WqNotifyWgt::instance();
    // Each ring() comes by here with the same notice object. Without the unique connection the
    // second call would be answered twice.
    connect(notice, &WqNotifyWgt::sig_Accept, this, &IncomingCalls::onAccepted, Qt::UniqueConnection);
    connect(notice, &WqNotifyWgt::sig_Reject, this, &IncomingCalls::onDeclined, Qt::UniqueConnection);
    connect(notice, &WqNotifyWgt::sig_TimeOut, this, &IncomingCalls::onDeclined, Qt::UniqueConnection);
    connect(notice, &WqNotifyWgt::sig_Close, this, &IncomingCalls::onClosed, Qt::UniqueConnection);
    notice->showBottomTip(info);
    if (appContext()->isAutoTest()) {
        // Between 1 and 9 seconds, as the upper bound is excluded.
        QTimer::singleShot(std::chrono::seconds(QRandomGenerator::global()->bounded(1, 10)), this,
                           [] { emit WqConfCtrl::Instance()->sig_answerThePhone(); });
    }
}

void IncomingCalls::askToEnter(const WqConference& conference)
{
    if (m_questioned.getId() == conference.getId() && m_question) {
        return;
    }
    withdraw(m_questioned.getId()); // The same words can't stand there twice.
    m_questioned = conference;
    m_question = WqDialogManager::Instance()->interrupt(
        this, QCoreApplication::translate("MainPanelWgt", "Enter the Conference"),
        QCoreApplication::translate("MainPanelWgt", "Do you want enter the conference immediately?"),
        [this, conference](int answer) {
            // Emptied first, because sig_confBeginJoin runs onJoining() directly, and its
            // withdraw() would close the box that is just being answered.
            m_question = nullptr;
            if (answer == BoxAnswer::Yes) {
                emit WqConfCtrl::Instance()->sig_confBeginJoin(conference);
            } else if (answer == BoxAnswer::No) {
                // Counts as the call itself only while no ringing one holds m_callId. An answer
                // that is neither Yes nor No sends nothing.
                decline(conference.getId(), m_callId.isEmpty());
            }
        });
    if (m_question) {
        m_question->startCloseWidgetTimeOut(QUESTION_MS);
    }
}

void IncomingCalls::withdraw(const QString& conferenceId)
{
    // An id that is found in none of the places changes nothing, so callers needn't check first.
    if (conferenceId == m_callId) {
        m_callId.clear();
    }
    // Removed before the notice goes, so that a signal from its closing finds no entry in take().
    if (m_ringing.remove(conferenceId) > 0) {
        WqNotifyWgt::instance()->withdraw(NotifyType_ConfInvite, conferenceId);
    }
    if (m_question && conferenceId == m_questioned.getId()) {
        std::exchange(m_question, nullptr)->closeWidget();
    }
    if (m_next && m_next->getId() == conferenceId) {
        m_next.reset();
        m_hangUpLimit->stop();
    }
}

void IncomingCalls::onJoining(const WqConference& conference)
{
    if (OtherConference::isInOne()) {
        return; // This only brings the running one to the front, or is refused.
    }
    const QString number = conference.getConferenceDialNumber(); // Who has typed it doesn't know the id.
    QList<WqConference> all = m_ringing.values();
    all.append(m_questioned);
    for (const WqConference& asked : std::as_const(all)) {
        // Two empty numbers don't count as equal, or joining one conference without a number would
        // withdraw the others without one.
        if (asked.getId() == conference.getId() || (!number.isEmpty() && asked.getConferenceDialNumber() == number)) {
            withdraw(asked.getId());
        }
    }
}

void IncomingCalls::onCallCanceled(const QString& conferenceId)
{
    // An empty id stands for the current call. The id is copied, since withdraw() clears m_callId
    // while it still compares.
    if (const QString id = conferenceId.isEmpty() ? m_callId : conferenceId; !id.isEmpty()) {
        withdraw(id);
    }
}

std::optional<WqConference> IncomingCalls::take(const WqNotifyInfo& notice)
{
    const QString id = notice.userData.toString();
    // The notice window reports other kinds of notices too, and ones whose call has been withdrawn
    // meanwhile.
    if (notice.notifyType != NotifyType_ConfInvite || !m_ringing.contains(id)) {
        return std::nullopt;
    }
    if (id == m_callId) {
        m_callId.clear();
    }
    return m_ringing.take(id);
}

void IncomingCalls::onAccepted(const WqNotifyInfo& notice)
{
    const auto conference = take(notice);
    if (!conference) {
        return;
    }
    // take() has removed the entry, so ring() accepts the conference again and shows a new notice.
    if (OtherConference::isVisitInTheWay()) {
        ring(*conference); // He may hang up there, and accept then.
        return;
    }
    if (!WqConfCtrl::Instance()->getSdkIsRunning()) {
        join(*conference);
        return;
    }
    // Stored before hanging up, so that it is there when the end is reported. A second acceptance
    // replaces the first.
    m_next = conference;
    m_hangUpLimit->start(HANG_UP_LIMIT);
    emit WqConfCtrl::Instance()->sig_hangup();
}

void IncomingCalls::onDeclined(const WqNotifyInfo& notice)
{
    // Read before take(), which clears m_callId.
    const bool isCall = notice.userData.toString() == m_callId;
    if (const auto conference = take(notice)) {
        decline(conference->getId(), isCall);
    }
}

void IncomingCalls::onClosed(const WqNotifyInfo& notice)
{
    // Only forgets the call. Unlike a time-out, which declines, this sends no refusal.
    take(notice);
}

void IncomingCalls::decline(const QString& conferenceId, bool isCall)
{
    if (isCall) {
        WqConfCtrl::Instance()->reject_conference();
    }
    emit WqConfCtrl::Instance()->sig_ConfControlRefuse(conferenceId, appContext()->currentUserID());
}

void IncomingCalls::joinAfterHangUp()
{
    // An end that is reported while a meeting still runs is passed over, and m_next goes on
    // waiting.
    if (m_next && !WqConfCtrl::Instance()->getSdkIsRunning()) {
        m_hangUpLimit->stop();
        // Emptied as it is handed over, so that a further end doesn't join it again.
        join(*std::exchange(m_next, std::nullopt));
    }
}

void IncomingCalls::onHangUpTooSlow()
{
    // Without this an end that comes after 12 seconds would still pull the user into the call,
    // although he has been told otherwise.
    m_next.reset();
    WqMsgTip::instance()->addMsgTip(
        QCoreApplication::translate("MainPanelWgt", "The running conference did not end, so the call was not joined."));
}
