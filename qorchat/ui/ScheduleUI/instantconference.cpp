/*
 * Starts a conference at once in the user's own room, or leads to what must come first. start()
 * shows the running conference, opens the creation form, joins by the room's number or asks for
 * the room's details; in the last case the answer creates the conference. If the service reports a
 * conflict, a box asks the user, and accepting it repeats the request with force. The awaited room
 * id blocks a second start while the details are on their way, and the conference being created is
 * kept in the application context for that repetition.
 */
#include "ui/ScheduleUI/instantconference.h"

#include "common/appsignals.h"
#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "logic/newconference.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqmessagebox.h"
#include "ui/ScheduleUI/preconditions.h"

#include <QCoreApplication>

namespace CONF = QORCLOUD::CONF;

namespace {

WqConference adhocConferenceIn(const WqConferenceRoom& room)
{
    // A copy, so the operator role set for this conference doesn't stick to the user's own record.
    WqPerson me = *appContext()->getMySelfInfo();
    me.setIsOperator(true);
    WqConference conference = newConferenceIn(room, {me});
    conference.setCallType(CallType::ADHOC);
    conference.setTitle(me.getDisplayName() + QCoreApplication::translate("CreateConferenceWgt", "'s conference"));
    conference.setExternalDialNumber(me.getMyOwnDialNumber());
    conference.setConferenceDialNumber(me.getMyOwnDialNumber());
    conference.setUsePmi(false);
    return conference;
}

QorConfSDKWrapper::StartConfSetting usersStartSetting()
{
    bool isCameraMuted = false;
    bool isMicMuted = false;
    if (appContext()->isCustomerization) {
        SettingWorkflow settings;
        isCameraMuted = settings.getConfMuteCamera();
        isMicMuted = settings.getConfMuteMic();
    } else {
        WqConfCtrl::Instance()->getMuteVideoOnEntry(isCameraMuted);
        WqConfCtrl::Instance()->getMuteAudioOnEntry(isMicMuted);
    }
    // The settings tell what is muted and the result what is switched on, hence the negations: a
    // muted camera and an open microphone give false and true.
    return {false, !isCameraMuted, !isMicMuted};
}

} // namespace

InstantConference::InstantConference(QObject* parent)
    : QObject(parent)
{
    const WqConfCtrl* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onConfRoominfo, this, &InstantConference::slot_onConfRoominfo);
    connect(meetings, &WqConfCtrl::sig_onConfCreateConflict, this, &InstantConference::slot_onConfCreateConflict);
    // Other requests for room details may fail too; only the failure of the own one ends the
    // loading indicator here.
    connect(meetings, &WqConfCtrl::sig_onConfRoominfoError, this, [this] {
        if (takeAnswer()) {
            emit AppSignals::Instance()->sig_hideLoadingIndicator();
        }
    });
}

void InstantConference::start()
{
    // A room id still awaited means that an earlier start has no answer yet, so a second click
    // does nothing.
    if (!checkConnected() || !m_awaitedRoomId.isEmpty()) {
        return;
    }
    WqAppContext* context = appContext();
    WqConfCtrl* meetings = WqConfCtrl::Instance();
    const WqConferenceRoom room = context->getMyConfRoom();
    if (meetings->getSdkIsRunning()) {
        emit meetings->sig_activeConfWindow();
    } else if (OtherConference::isVisitInTheWay()) {
        return; // Before anything is booked.
    } else if (room.getRoomId().isEmpty()) {
        if (checkBookableRooms()) {
            context->setCreateConf_now(true);
            context->setCreateP2pConf_person({}); // A call whose form never opened has left its partner there.
            emit AppSignals::Instance()->sig_showCreateConferenceWgt();
        }
    } else if (room.getUsePmi()) {
        dailPmiToJoin(conferenceByNumber(room.getRoomNumber(), room.getPasscode()));
    } else {
        // The id and the queued request are in place before the signal goes out, since the answer
        // is recognised by both.
        m_awaitedRoomId = room.getRoomId();
        emit AppSignals::Instance()->sig_showLoadingIndicator();
        context->enqueueRequest(CONF::ROOMINFO, m_instantConfRequestId);
        emit meetings->sig_confRoominfo(m_awaitedRoomId);
    }
}

// Taking the request out of the queue is also the test, so this returns true just once per
// request. Clearing the id lets start() work again.
bool InstantConference::takeAnswer()
{
    const bool isOurs = !appContext()->dequeueRequest(CONF::ROOMINFO, m_instantConfRequestId).isNull();
    if (isOurs) {
        m_awaitedRoomId.clear();
    }
    return isOurs;
}

void InstantConference::slot_onConfRoominfo(const WqConferenceRoom& room)
{
    // The room is compared first, because takeAnswer() uses up the request: an answer about
    // another room must leave it in the queue.
    if (room.getRoomId() == m_awaitedRoomId && takeAnswer()) {
        const WqConference conference = adhocConferenceIn(room);
        // Stored before the request, as startByForce() reads it from there after a conflict.
        appContext()->setAdhocConfByCreate(conference);
        emit WqConfCtrl::Instance()->sig_confCreate(conference);
    }
}

void InstantConference::dailPmiToJoin(const WqConference& conference)
{
    // The devices' state and the way of joining are set before the signal that begins the join.
    appContext()->setStartSetting(usersStartSetting());
    WqConfCtrl::Instance()->setJoinWay(JoinWay::Page);
    emit AppSignals::Instance()->sig_showLoadingIndicator();
    emit WqConfCtrl::Instance()->sig_confBeginJoin(conference);
}

void InstantConference::slot_onConfCreateConflict(const QString& msg)
{
    // A further conflict while the box is open changes nothing, so the refused join remembered
    // below still belongs to the box in sight.
    if (m_conflictBox) {
        return;
    }
    m_refused = appContext()->getQuickJoinData(); // The user may take a call before he answers.
    m_conflictBox = new WqMessageBox({});
    m_conflictBox->setMessage(msg);
    connect(m_conflictBox, &WqMessageBox::sig_accept, this, &InstantConference::startByForce);
    // However the box is closed, the stored conference is dropped, so that a later conflict can't
    // repeat it.
    connect(m_conflictBox, &MoveWidget::sig_closeDialog, this, [] { appContext()->setAdhocConfByCreate({}); });
    WqDialogManager::Instance()->createDialog(m_conflictBox, QObject::tr("Conference Conflict"), true, true);
    m_conflictBox->ignoreTyping(); // OK may end a conference in which others still talk.
}

// Repeats what was refused, this time with force. If the context holds an instant conference, that
// is created again; otherwise the refused one was a quick join, and it is joined again.
void InstantConference::startByForce()
{
    if (OtherConference::isVisitInTheWay()) {
        return;
    }
    WqConfCtrl* meetings = WqConfCtrl::Instance();
    // Read before the box closes, which empties the stored conference.
    WqConference pending = appContext()->getAdhocConfByCreate();
    if (CallType::isInstant(pending.getCallType())) {
        // Keeps the user from accepting twice while the request runs. The box stays until the
        // request is done, refused or lost, and as parent it takes the request with it.
        m_conflictBox->setEnabled(false);
        auto* const start = new OwnRequest(m_conflictBox);
        connect(start, &OwnRequest::sig_done, m_conflictBox, &MoveWidget::sig_closeDialog);
        connect(start, &OwnRequest::sig_refused, m_conflictBox, &MoveWidget::sig_closeDialog);
        connect(start, &OwnRequest::sig_lost, m_conflictBox, &MoveWidget::sig_closeDialog);
        pending.setForce(true);
        emit meetings->sig_confCreate(pending, start->begin());
        return;
    }
    // Works on a copy, so the remembered join itself isn't changed.
    QuickJoinData refused = m_refused;
    refused.conference.setExternalDialNumber(refused.conference.getConferenceDialNumber());
    refused.conference.setForce(true);
    emit m_conflictBox->sig_closeDialog();
    meetings->joinAgain(refused);
}
