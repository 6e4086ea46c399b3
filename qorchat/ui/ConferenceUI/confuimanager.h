#pragma once

#include "dataDef/wqconfchange.h"
#include "dataDef/wqconference.h"

#include <memory>
#include <optional>
#include <QObject>
#include <QPointer>
#include <QSet>
#include <QTimer>

class BreakoutRoomTipWgt;
class ConferenceMainWgt;
class ConferenceMainWgt_dtk;
class ConfMemberInviteCtrl;
class ConfQuitConfirmWgt;
class OConfInfoWgt;
class WaitHostJoinWindow;

/// Follows the conference controller, and answers it with the client's own meeting window or with what the user sees
/// around the meeting service's. None of its windows outlasts the call. For the GUI thread.
class ConfUIManager : public QObject
{
    Q_OBJECT

public:
    explicit ConfUIManager(QObject* parent = nullptr);
    ~ConfUIManager() override;

    /// The user has agreed to quit in the middle of a meeting.
    void onAppQuit();
    /// The meeting window of the client's own; null while the meeting is in the meeting service's.
    ConferenceMainWgt* getConfUiCenterWidget() const;
    /// Whether the user has the keys in a window that the end of the call closes, or has closed a moment ago.
    bool isMeetingInUse() const;

public slots:
    // The call. One that is wanted before the client is ready for meetings waits for that.
    void slot_start_conference(const WqConference& confinfo);
    void slot_leave_conference();
    void slot_onCallEnd();
    /// "ok" or "failed" from the service, or "login error" when the session is gone.
    void slot_onConfControlterminate(const QString& status);

    // The buttons of the meeting window.
    void slot_onSdkReqQuit(const QString& sRole);
    void slot_showInviteDlg();
    void slot_showOngoingConfInfo(QPoint pos, const QString& hostName);

    // What the service reports.
    void slot_onServerNotify_terminate(const WqConference& info);
    void slot_onconfmgrConferenceChange(const WqConfChange& changeinfo);
    void slot_onConfChange(const WqConfChange& changeinfo);

    // While the user is moved, or waits.
    void slot_joiningBreakoutRoom();
    void slot_leavingBreakoutRoom();
    void slot_hideBreakoutRoomTipWindow();
    void slot_showWaitHostJoinWindow();
    void slot_hideWaitHostJoinWindow();

    // For a meeting window of the client's own.
    void slot_activeConfWindow();

    // Not used by the client itself.
    void slot_onConferenceInvitationPolicyChange(const WqConference& info);
    void slot_onConnectionOffline(const QString& conferenceId, int);

private:
    void startWaitingCall();
    /// In the window that the provisioning chooses; 0 once the call is on its way.
    int startCall(const WqConference& conference);
    void releaseFrame();
    void failStart();
    void endStart();
    void endForAll();
    void showBreakoutTip(int status);
    /// In a call between two, in the client's own window.
    bool isAloneInCall() const;
    void onComingOrGoing(const WqConfChange& change);

    std::unique_ptr<ConferenceMainWgt_dtk> m_frame;
    std::optional<WqConference> m_waitingCall;
    QTimer* const m_readyLimit;
    WqConference m_left;       ///< By his own choice, until the next call.
    QSet<QString> m_called;    ///< Those whom the user has called into the running meeting, and who haven't refused.
    QTimer* const m_ringLimit; ///< After a refusal, for the others: a client that is off refuses nothing.

    QPointer<ConfQuitConfirmWgt> m_quitQuestion;
    QPointer<ConfMemberInviteCtrl> m_invitation;
    QPointer<OConfInfoWgt> m_information;
    std::unique_ptr<BreakoutRoomTipWgt> m_breakoutTip;
    std::unique_ptr<WaitHostJoinWindow> m_waitingWindow;
};
