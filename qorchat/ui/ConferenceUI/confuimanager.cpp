/*
 * Turns the conference controller's signals into windows, tips and calls. A start goes through
 * slot_start_conference(), which may park the call until the client is ready; a start that fails
 * or is given up ends in endStart(), whose sig_onCallEnd comes back to slot_onCallEnd() for the
 * same clean-up as after a real call. m_left remembers the meeting that was left, so that its
 * later end can be told. m_called and m_ringLimit together decide when a call between two has
 * nobody left to wait for.
 */
#include "ui/ConferenceUI/confuimanager.h"

#include "bringforward.h"
#include "common/appsignals.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqsysteminfo.h"
#include "confsdk.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "provisioning/wqprovision.h"
#include "sdkmanager.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/breakoutroomtipwgt.h"
#include "ui/ConferenceUI/confmemberinvite.h"
#include "ui/ConferenceUI/confmemberinvitectrl.h"
#include "ui/ConferenceUI/confquitconfirmwgt.h"
#include "ui/ConferenceUI/oconfinfowgt.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/ConferenceUI/waithostjoinwindow.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/MeetingUI/conferencemainwgt.h"
#include "ui/MeetingUI/conferencemainwgt_dtk.h"

#include <algorithm>
#include <QApplication>
#include <QCursor>
#include <utility>

namespace {

constexpr std::chrono::seconds READY_LIMIT(15);
constexpr std::chrono::seconds RING_LIMIT(60); ///< Whoever is signed in has answered by then, or his client for him.

void showInTheMiddle(QWidget& window)
{
    // Placed before it is shown, so that it doesn't appear elsewhere first and jump.
    window.move(WqSystemInfo::Instance()->getMiddlePos(window.size()));
    window.show();
}

template<class Window>
void closeIfOpen(QPointer<Window>& window)
{
    // The member is emptied before the window closes, so whatever the closing sets off already
    // finds null there. A window that is gone is skipped.
    if (const auto open = std::exchange(window, nullptr)) {
        open->close();
    }
}

} // namespace

ConfUIManager::ConfUIManager(QObject* parent)
    : QObject(parent)
    , m_readyLimit(new QTimer(this))
    , m_ringLimit(new QTimer(this))
{
    m_readyLimit->setObjectName("readyLimit");
    m_readyLimit->setSingleShot(true);
    connect(m_readyLimit, &QTimer::timeout, this, &ConfUIManager::failStart);
    m_ringLimit->setObjectName("ringLimit");
    m_ringLimit->setSingleShot(true);
    connect(m_ringLimit, &QTimer::timeout, this, [this] {
        // The state may have changed since the timer was started, so it is asked again before the
        // call is ended.
        if (isAloneInCall()) {
            slot_leave_conference();
        }
    });

    using Manager = ConfUIManager;
    // Queued, so that a slot runs after the emitting code has returned. Slots here destroy
    // windows, and the signal may come from code that one of them is still running. The arguments
    // are copied into the event, so their types have to be known to Qt's meta type system.
    const auto later = [this](auto signal, auto slot) {
        connect(WqConfCtrl::Instance(), signal, this, slot, Qt::QueuedConnection);
    };
    later(&WqConfCtrl::sig_confBeginJoin, &Manager::slot_start_conference);
    later(&WqConfCtrl::sig_onMeetingReady, &Manager::startWaitingCall);
    later(&WqConfCtrl::sig_confLeave, &Manager::slot_leave_conference);
    later(&WqConfCtrl::sig_hangup, &Manager::slot_leave_conference);
    later(&WqConfCtrl::sig_onCallEnd, &Manager::slot_onCallEnd);
    // A call that asks for a password or meets a conflict gives back the frame that was opened for
    // it, unless a call is running.
    later(&WqConfCtrl::sig_onConfNeedPwd, &Manager::releaseFrame);
    later(&WqConfCtrl::sig_onConfCreateConflict, &Manager::releaseFrame);
    later(&WqConfCtrl::sig_onConfControlterminate, &Manager::slot_onConfControlterminate);
    later(&WqConfCtrl::sig_onSdkReqQuit, &Manager::slot_onSdkReqQuit);
    later(&WqConfCtrl::sig_showInviteDlg, &Manager::slot_showInviteDlg);
    later(&WqConfCtrl::sig_showOngoingConfInfo, &Manager::slot_showOngoingConfInfo);
    later(&WqConfCtrl::sig_onConfTerminate, &Manager::slot_onServerNotify_terminate);
    later(&WqConfCtrl::sig_onConfmgrConferenceChange, &Manager::slot_onconfmgrConferenceChange);
    later(&WqConfCtrl::sig_joiningBreakoutRoom, &Manager::slot_joiningBreakoutRoom);
    later(&WqConfCtrl::sig_leavingBreakoutRoom, &Manager::slot_leavingBreakoutRoom);
    later(&WqConfCtrl::sig_hideBreakoutRoomTipWindow, &Manager::slot_hideBreakoutRoomTipWindow);
    later(&WqConfCtrl::sig_showWaitHostJoinWindow, &Manager::slot_showWaitHostJoinWindow);
    later(&WqConfCtrl::sig_hideWaitHostJoinWindow, &Manager::slot_hideWaitHostJoinWindow);
    later(&WqConfCtrl::sig_activeConfWindow, &Manager::slot_activeConfWindow);
    for (const auto change : {&WqConfCtrl::sig_onConfChange, &WqConfCtrl::sig_onConfmgrParticipantRequest}) {
        later(change, &Manager::slot_onConfChange);
    }
    later(&WqConfCtrl::sig_onConfmgrEndpointChange, &Manager::onComingOrGoing);
    // Remembers who was called, for slot_onConfChange(). A further invitation starts a running
    // ring limit over: somebody called 50 seconds after a refusal still gets the full 60. A limit
    // that isn't running is left so, as nobody has refused yet.
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_confControlAddParticipant, this,
            [this](const QString&, const WqUserList& people) {
                for (const WqPerson& person : people) {
                    if (person.getId() != appContext()->currentUserID()) { // The dialog names all who are invited.
                        m_called.insert(person.getId());
                    }
                }
                if (m_ringLimit->isActive()) {
                    m_ringLimit->start(RING_LIMIT);
                }
            });
}

ConfUIManager::~ConfUIManager()
{
    // These two are held by QPointer, which doesn't delete, unlike the windows in a unique_ptr.
    // One that has gone already reads as null, and deleting null does nothing.
    delete m_quitQuestion;
    delete m_information;
}

void ConfUIManager::onAppQuit()
{
    if (m_frame) {
        m_frame->getCenterWgt()->onAppQuit();
    } else {
        emit AppSignals::Instance()->sig_quit(); // Leaves the meeting first.
    }
}

ConferenceMainWgt* ConfUIManager::getConfUiCenterWidget() const
{
    return m_frame ? m_frame->getCenterWgt() : nullptr;
}

bool ConfUIManager::isMeetingInUse() const
{
    const QWidgetList windows = QApplication::topLevelWidgets();
    const bool isBesideFrame = std::any_of(windows.begin(), windows.end(), [](const QWidget* window) {
        // Known by its class name alone, so the type isn't needed here.
        const bool closes = window->inherits("MeetingWindow") || // the meeting service's
                            qobject_cast<const ConfQuitConfirmWgt*>(window) ||
                            qobject_cast<const ConfMemberInvite*>(window);
        return closes && hasKeys(window);
    });
    // The remembered keys cover the moment after slot_onCallEnd() has closed the windows, when no
    // window would answer yes any more.
    return isBesideFrame || (m_frame && m_frame->getCenterWgt()->isInUse()) || areKeysRemembered();
}

// Runs twice for a call that has to wait: the first time it parks the call and asks for the
// meeting service, the second time, from startWaitingCall(), it starts it. While a call is running
// neither the visit nor the readiness is checked.
void ConfUIManager::slot_start_conference(const WqConference& confinfo)
{
    auto* meetings = WqConfCtrl::Instance();
    const bool isRunning = meetings->getSdkIsRunning();
    if (!isRunning && OtherConference::isVisitInTheWay()) {
        // Given up through endStart() and not failStart(), so the tip about an unreachable service
        // doesn't appear.
        endStart();
        return;
    }
    if (!isRunning && !meetings->isMeetingReady()) {
        // There is one place to wait. A second start replaces the parked call and begins the 15
        // seconds anew.
        m_waitingCall = confinfo;
        m_readyLimit->start(READY_LIMIT);
        QORCLOUD::SDKManager::getInstance()->wantMeeting();
        emit AppSignals::Instance()->sig_showLoadingIndicator();
        return;
    }
    // Emptied before the start, so that a later ready signal doesn't start the same call again and
    // the limit doesn't report a failure.
    m_waitingCall.reset();
    m_readyLimit->stop();
    releaseFrame();
    // Has to follow releaseFrame(), which may store the former meeting here.
    m_left = {};
    if (startCall(confinfo) != 0) {
        failStart();
    }
}

int ConfUIManager::startCall(const WqConference& conference)
{
    auto* meetings = WqConfCtrl::Instance();
    auto* sdk = QORCLOUD::SDKManager::getInstance();
    WqAppContext* context = appContext();
    // Which window is used can be chosen only before a call runs. With a running one, or without
    // the library, the controller gets the conference directly.
    if (auto* library = sdk->getConfService(); library && !meetings->getSdkIsRunning()) {
        // One provisioning value selects the client's own window; with any other, the type comes
        // from the SDK manager.
        const bool isOwn = context->getProvision().getValue("conference.confUIMode") == "Customerization";
        context->hasOwnMeetingWindow = isOwn;
        library->setMediaServiceUIType(isOwn ? "CUSTOMIZE" : sdk->getUIType());
        if (isOwn) {
            // The frame exists and is visible before joining. If joining returns something other
            // than 0, failStart() leads to slot_onCallEnd(), which releases it again.
            m_frame = std::make_unique<ConferenceMainWgt_dtk>();
            showInTheMiddle(*m_frame);
            return m_frame->getCenterWgt()->join_conference(conference);
        }
    }
    // Taken out of the context before the call, so that the name serves this call and isn't
    // carried into the next.
    const QString displayName = context->getVideoDisplayName();
    context->setVideoDisplayName({});
    return meetings->start_conference(conference, displayName);
}

/// Without a question. The end of a former call, reported late, leaves the frame of a running one alone.
void ConfUIManager::releaseFrame()
{
    if (!m_frame || WqConfCtrl::Instance()->getSdkIsRunning()) {
        return;
    }
    // Moved out of the member first: during onCallEnd() getConfUiCenterWidget() already returns
    // null, and a nested releaseFrame() returns at once. The local pointer destroys the frame when
    // this method ends.
    const auto frame = std::move(m_frame);
    // The user may have left through the frame itself, without slot_leave_conference(). Then the
    // meeting is noted here, before the clean-up.
    if (frame->getCenterWgt()->hasLeft()) {
        m_left = appContext()->getCurConf();
    }
    appContext()->hasOwnMeetingWindow = false;
    frame->getCenterWgt()->onCallEnd();
}

void ConfUIManager::startWaitingCall()
{
    // A copy, because slot_start_conference() empties m_waitingCall while it still reads the
    // conference it was given.
    if (const auto call = m_waitingCall) {
        slot_start_conference(*call);
    }
}

void ConfUIManager::failStart()
{
    // Reached when the client isn't ready within 15 seconds, and when startCall() returns
    // something other than 0.
    tip(tr("Server login failure or service unreachable"));
    endStart();
}

void ConfUIManager::endStart()
{
    m_readyLimit->stop();
    m_waitingCall.reset();
    appContext()->setVideoDisplayName({});
    emit AppSignals::Instance()->sig_hideLoadingIndicator();
    // Emitted although no call may have run. slot_onCallEnd() hears it through the event loop,
    // resets the settings of the call and releases a frame that was opened in vain.
    emit WqConfCtrl::Instance()->sig_onCallEnd();
}

void ConfUIManager::slot_leave_conference()
{
    // Noted before hanging up, while the context still has the meeting.
    // slot_onServerNotify_terminate() compares with it later.
    m_left = appContext()->getCurConf();
    if (m_frame) {
        m_frame->getCenterWgt()->slot_hangup();
    } else {
        WqConfCtrl::Instance()->leave_conference();
    }
}

void ConfUIManager::endForAll()
{
    m_left = appContext()->getCurConf();
    const QString id = m_left.getId();
    WqConfCtrl::Instance()->end_conference();
    // The mark is set before the signal, so that slot_onConfControlterminate() finds it whenever
    // the answer comes.
    appContext()->setToTerminateConfId(id);
    emit WqConfCtrl::Instance()->sig_confControlterminate(id);
}

void ConfUIManager::slot_onConfControlterminate(const QString& status)
{
    // Read and cleared whatever the status is, so a mark serves one answer and can't be taken for
    // a later meeting's.
    const QString marked = appContext()->getToTerminateConfId();
    appContext()->setToTerminateConfId({});
    if (status == "failed") {
        // The user stays in the meeting after this, since nothing here hangs up.
        tip(tr("The conference could not be ended for everybody."));
    } else if (status != "ok" && !marked.isEmpty() && marked == appContext()->getCurConf().getId()) {
        // With "login error" the service won't end the meeting, so the user at least leaves it.
        // This needs the mark to name the current meeting: marked A while in A leaves, marked A
        // while in B does nothing.
        slot_leave_conference();
    }
}

void ConfUIManager::slot_onCallEnd()
{
    appContext()->setJoinConfByGuest(false);
    appContext()->setMentionId({});
    appContext()->setStartSetting({});
    WqConfCtrl::Instance()->setJoinWay(JoinWay::Page);
    m_called.clear();
    m_ringLimit->stop();
    // Has to come before the windows are closed and the frame is released, because
    // isMeetingInUse() looks at exactly those.
    if (isMeetingInUse()) {
        rememberKeys(); // For the notice of why it has ended.
    }
    closeIfOpen(m_quitQuestion);
    closeIfOpen(m_information);
    slot_hideBreakoutRoomTipWindow();
    slot_hideWaitHostJoinWindow();
    emit WqConfCtrl::Instance()->sig_closeConfPopUpWgt();
    // Last, since the steps above still count on the frame. It stays when another call is running
    // by now.
    releaseFrame();
}

void ConfUIManager::slot_onSdkReqQuit(const QString& sRole)
{
    using Question = ConfQuitConfirmWgt;
    static const QMap<QString, Question::Mode> modes{
        {"host", Question::Host}, {"cohost", Question::Cohost}, {"attendee", Question::Attendee}};
    // A further request while the question is open is ignored, so there is one question at a time.
    if (m_quitQuestion) {
        return;
    }
    // A role that isn't in the map falls back to Other, and so to the dialog without End.
    m_quitQuestion = new Question(modes.value(sRole, Question::Other));
    // Emptied with the request to close and not with the deletion, so a new question can be opened
    // right away. The result has been emitted before that.
    connect(m_quitQuestion, &MoveWidget::sig_closeDialog, this, [this] { m_quitQuestion = nullptr; });
    connect(m_quitQuestion, &Question::sig_Result, this, [this](const QVariant& result) {
        // Cancel, which is -1, matches neither branch, and the call goes on.
        if (result == Question::End) {
            endForAll();
        } else if (result == Question::Leave) {
            slot_leave_conference();
        }
    });
    WqDialogManager::Instance()->createDialog(m_quitQuestion, tr("Leave the conference"), true, true);
}

void ConfUIManager::slot_showInviteDlg()
{
    // Brings the open invitation back instead of making a second one.
    if (m_invitation) {
        m_invitation->goOn();
        return;
    }
    auto* dialog = new ConfMemberInvite;
    m_invitation = new ConfMemberInviteCtrl(this);
    m_invitation->setPInviteDlg(dialog);
    // The controller goes with its dialog. After that the QPointer is null, and the next request
    // makes a new pair.
    connect(dialog, &ConfMemberInvite::sig_close, m_invitation, &QObject::deleteLater);

    const bool hasPhone = WqConfCtrl::Instance()->isSupportPhoneFeature();
    // Guests can't invite people from the directory view, so it is switched off and the invitation
    // starts by another way. The phone feature decides in both branches whether all tabs are
    // offered.
    if (appContext()->getJoinConfByGuest() || appContext()->getGuestLogin()) {
        dialog->enablePeopleInvite(false);
        dialog->setTabType(hasPhone ? ConfMemberInvite::AllTabs : ConfMemberInvite::RoomOnly);
        m_invitation->slot_startMtgSdkInvite();
    } else {
        dialog->setTabType(hasPhone ? ConfMemberInvite::AllTabs : ConfMemberInvite::WithoutCall);
        m_invitation->slot_shartInvite();
    }
}

void ConfUIManager::slot_showOngoingConfInfo(QPoint, const QString& hostName)
{
    if (appContext()->isCustomerization) {
        return;
    }
    // An earlier window would show the data it was opened with, so a fresh one replaces it.
    closeIfOpen(m_information);
    m_information = new OConfInfoWgt;
    m_information->setConfInfo(appContext()->getCurConf());
    m_information->setHostName(hostName);
    m_information->showAt(QCursor::pos());
}

/// Whoever was still in it hears the reason with the end of his call.
void ConfUIManager::slot_onServerNotify_terminate(const WqConference& info)
{
    // Told only for the meeting that the user has left himself: after leaving A, the end of A
    // gives a tip and the end of B doesn't. Recurring ones are passed over.
    if (m_left.getId() != info.getId() || info.isRecurrConf()) {
        return;
    }
    const QString title = m_left.getTitle().isEmpty() ? info.getTitle() : m_left.getTitle();
    // A title of Plan gives: Conference "Plan" Finished. Without a title a single blank joins the
    // two words.
    tip(QObject::tr("Conference") + (title.isEmpty() ? " " : " \"" + title + "\" ") + QObject::tr("Finished"));
}

void ConfUIManager::slot_onconfmgrConferenceChange(const WqConfChange& changeinfo)
{
    WqConference current = appContext()->getCurConf();
    // Changes of another meeting, or of something other than the invite mode, end here.
    if (changeinfo.getConfId() != current.getId() ||
        changeinfo.getOperation() != "confmgr_conference_change_invite_mode") {
        return;
    }
    // This changes the local copy, which the tip reads below. The context's current conference and
    // the listed one are changed separately.
    current.setInviteMode(changeinfo.getInviteMode());
    appContext()->changeCurConf([&](WqConference& conference) {
        if (conference.getId() == changeinfo.getConfId()) {
            conference.setInviteMode(changeinfo.getInviteMode());
        }
    });
    // A conference that isn't listed comes back with an empty id and must not be put into the list
    // by this.
    if (WqConference listed = appContext()->getConfById(current.getId()); !listed.getId().isEmpty()) {
        listed.setInviteMode(changeinfo.getInviteMode());
        appContext()->putConf(listed);
    }
    tip(tr("Conference invite mode is set to ") + current.getInviteModeStr());
}

void ConfUIManager::slot_onConferenceInvitationPolicyChange(const WqConference& info)
{
    ConfMemberInviteCtrl::slot_onConferenceInvitationPolicyChange(info);
}

void ConfUIManager::showBreakoutTip(int status)
{
    // Made at the first need and kept until it is hidden, so joining and returning share one
    // window.
    if (!m_breakoutTip) {
        m_breakoutTip = std::make_unique<BreakoutRoomTipWgt>();
    }
    // Set before centring, as the window's size is read there and may depend on the text.
    m_breakoutTip->setStatus(status);
    showInTheMiddle(*m_breakoutTip);
}

void ConfUIManager::slot_joiningBreakoutRoom()
{
    showBreakoutTip(BreakoutRoomTipWgt::Joining);
}

void ConfUIManager::slot_leavingBreakoutRoom()
{
    showBreakoutTip(BreakoutRoomTipWgt::Returning);
}

void ConfUIManager::slot_hideBreakoutRoomTipWindow()
{
    m_breakoutTip.reset();
}

void ConfUIManager::slot_showWaitHostJoinWindow()
{
    if (!m_waitingWindow) {
        m_waitingWindow = std::make_unique<WaitHostJoinWindow>();
        // Connected once, together with the making of the window. Closing it doesn't leave
        // directly but asks the question of an attendee, without End.
        connect(m_waitingWindow.get(), &WaitHostJoinWindow::sig_closeConfMainWindow, this,
                [this] { slot_onSdkReqQuit("attendee"); });
    }
    showInTheMiddle(*m_waitingWindow);
}

void ConfUIManager::slot_hideWaitHostJoinWindow()
{
    m_waitingWindow.reset();
}

void ConfUIManager::slot_activeConfWindow()
{
    if (m_frame) {
        m_frame->slot_reqConfWgtWindowState(Qt::WindowNoState);
    }
}

bool ConfUIManager::isAloneInCall() const
{
    // At most one device means nobody but the user is there. Without the client's own frame the
    // answer is no, so the refusals and the ring limit don't end a call in the other window.
    return m_frame && appContext()->getCurConf().getCallType() == CallType::P2P &&
           WqConfCtrl::Instance()->getDeviceIdListSort().size() <= 1;
}

/// Somebody doesn't come: whoever called him is told, and the conference's owner. A call between two is over then,
/// unless the user has called others who may still come.
void ConfUIManager::slot_onConfChange(const WqConfChange& changeinfo)
{
    const WqConference current = appContext()->getCurConf();
    if (changeinfo.getOperation() != "confmgr_invitation_participant_reject" ||
        changeinfo.getConfId() != current.getId() || !WqConfCtrl::Instance()->getSdkIsRunning()) {
        return;
    }
    // Has to be asked before the person is removed below, or the caller would not be told.
    if (m_called.contains(changeinfo.getPerson().getId()) || current.getOwnerId() == appContext()->currentUserID()) {
        tip(QCoreApplication::translate("ConferenceMainWgt", "Your invitation has been refused"));
    }
    m_called.remove(changeinfo.getPerson().getId());
    if (!isAloneInCall()) {
        return;
    }
    // Example for a call between two: the user has called B and C. B refuses, C remains, and the
    // 60 seconds begin. If C refuses too, the set is empty and the call ends at once; if C stays
    // silent, the timer ends it.
    if (m_called.isEmpty()) {
        slot_leave_conference();
    } else {
        m_ringLimit->start(RING_LIMIT);
    }
}

/// Who has left isn't waited for, and after somebody has come, no earlier refusal ends the call.
void ConfUIManager::onComingOrGoing(const WqConfChange& change)
{
    const QString id = change.getPerson().getId();
    if (change.getConfId() != appContext()->getCurConf().getId()) {
        return;
    }
    if (change.getOperation() == "confmgr_participant_leave") {
        // This alone doesn't end the call; it only keeps a later refusal from waiting for somebody
        // who has gone.
        m_called.remove(id);
    } else if (change.getOperation() == "confmgr_participant_join" && id != appContext()->currentUserID()) {
        // The user's own joining is left out, as it doesn't mean that anybody has answered.
        m_ringLimit->stop();
    }
}

void ConfUIManager::slot_onConnectionOffline(const QString& conferenceId, int)
{
    // Acts only on the current meeting in the client's own frame.
    if (m_frame && conferenceId == appContext()->getCurConf().getId()) {
        slot_leave_conference();
    }
}
