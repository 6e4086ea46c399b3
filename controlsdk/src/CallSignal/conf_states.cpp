// What the states share, and those in which no call is being set up.
#include "conf_states.h"

#include "qorjson.h"

using namespace Qor;
using namespace QORCLOUD;
using namespace QORCLOUD::CONFSIGNAL::METHOD;

ConfStateBase::ConfStateBase(QorConfSDKPrivate& core, ConfStateMachine& machine)
    : core(core)
    , conf(core._conf)
    , machine(machine)
    , server(machine.server)
{
}

bool ConfStateBase::send_register()
{
    server.callserver_register();
    return true;
}

void ConfStateBase::waitInLobby()
{
    // The lobby counts as being in the meeting, although the engine has joined nothing yet.
    // is_answer_due stays set until the UPDATE with a real number has led to a join;
    // ConfStateInMeeting::on_avsdk_join_ok() then sends OK instead of UPDATE.
    machine.set_state(AVSTATE_IN_MEETING);
    machine.is_answer_due = true;
    tellOfConference("WaitingForHost");
}

void ConfStateBase::enterMeeting()
{
    machine.set_state(AVSTATE_IN_MEETING);
    if (core.hasCustomUi()) {
        core.create_grpc_connection();
    }
}

void ConfStateBase::tellOfConference(const char* type)
{
    core.post_lsn_onNotify("AV", type, Json::dump({{"confid", conf.confid}, {"result", 0}}));
}

bool ConfStateBase::abandon(const std::string& message)
{
    server.callserver_error(CallServer::ENGINE_FAILED, message);
    machine.end_call();
    return true;
}

bool ConfStateBase::giveUpOnEngine()
{
    // Read before fail_call(), because the leave within clears the mark. If it was set, the engine
    // has still not reported the end of the former meeting, and onOver() below resets the phase by
    // hand. Otherwise the next join() would again only be marked as due.
    const bool isStuck = machine.meeting.isJoinDue();
    server.callserver_error(CallServer::ENGINE_FAILED, "The engine did not join in time");
    machine.fail_call(CONFNOTIFY::EXCPT_REASON_TIMEOUT_ON_JOIN);
    if (isStuck) { // in the former meeting, for which no further call shall wait
        machine.meeting.onOver();
    }
    return true;
}

// ---- Not registered ----

bool ConfStateUnregistered::start_conf()
{
    // The event is reported as valid, so the application gets an exception for its start instead
    // of silence.
    machine.fail_call(CONFNOTIFY::EXCPT_REASON_JOIN_MEETING_FAILED);
    return true;
}

bool ConfStateInit::send_register()
{
    // The state changes before the request goes out, so that the result meets the one state whose
    // on_registered() moves on to IDLE. In the others on_registered() does nothing, and a new
    // registration leaves a running call alone.
    machine.set_state(AVSTATE_WAIT_REGISTER_OK);
    return ConfStateBase::send_register();
}

void ConfStateWaitRegOK::on_registered()
{
    machine.set_state(AVSTATE_IDLE);
}

// ---- Idle ----

bool ConfStateIdle::on_invite(const json& invite)
{
    ring(invite);
    return true;
}

auto ConfStateIdle::expectations() const -> std::vector<ConfStateExpectation>
{
    return {{BYE, BYE}};
}

bool ConfStateIdle::on_recv_callsignal(const std::string&, const json& signal)
{
    // A BYE can arrive after the engine's report has already ended the call. It is used only if it
    // names the conference whose reason is still missing. The check for empty keeps a BYE with an
    // empty id from matching when no reason is awaited. Any other BYE is accepted and has no
    // effect.
    if (const auto& ended = machine.unexplained_conference();
        !ended.empty() && ended == Json::text(Json::object(signal, "signalBody"), "conferenceId")) {
        machine.onCtrlNotify_send_bye_reason(signal); // the engine was quicker
    }
    return true;
}

bool ConfStateIdle::start_conf()
{
    // State and time-out are in place before the INVITE leaves, so its answer finds the state that
    // expects it.
    machine.set_state(AVSTATE_ACTIVE_WAITING_INVITE_RESULT);
    machine.arm_timeout();
    server.callserver_invite();
    return true;
}

/// For a meeting that the application has joined past this library.
bool ConfStateIdle::leave_conf(bool is_leave)
{
    machine.meeting.leave(is_leave);
    return true;
}

// ---- Waiting for the engine ----

auto ConfStateWaitAvUserid::expectations() const -> std::vector<ConfStateExpectation>
{
    // An OPERROR counts only if it answers the INVITE or the ACK; one for another method doesn't
    // reach this state.
    return {{"CANCEL", "CANCEL"}, {OPERROR, INVITE}, {OPERROR, ACK}};
}

bool ConfStateWaitAvUserid::on_recv_callsignal(const std::string& command, const json&)
{
    if (command == OPERROR) {
        machine.fail_call(CONFNOTIFY::EXCPT_REASON_JOIN_MEETING_FAILED);
    } else {
        // Only CANCEL is left here, as expectations() admits nothing else. The application hears
        // of the cancellation before hang_up() reports the end.
        core.post_lsn_onNotify("CONF", CONFNOTIFY::CANCELED, "{}");
        machine.hang_up();
    }
    return true;
}

bool ConfStateWaitAvUserid::leave_conf(bool is_leave)
{
    machine.hang_up(is_leave);
    return true;
}

// ---- In the meeting ----

auto ConfStateInMeeting::expectations() const -> std::vector<ConfStateExpectation>
{
    return {{BYE, BYE}, {OPERROR, INVITE}, {OPERROR, ACK}, {UPDATE, UPDATE}};
}

bool ConfStateInMeeting::on_recv_callsignal(const std::string& command, const json& signal)
{
    command == UPDATE ? onMoved(signal) : onEnded(signal);
    return true;
}

void ConfStateInMeeting::onEnded(const json& signal)
{
    // Read first, so that a signal without a conferenceId throws before anything has changed.
    const auto conference = signal.at("signalBody").at("conferenceId").get<std::string>();
    if (conference != conf.confid) {
        QOR_WARN("  ConfStateInMeeting::on_recv_callsignal - Warning, confid is NOT match, do nothing. confid in recv "
                 "callsignal={}, cur confid={}",
                 conference, conf.confid);
        return;
    }
    // A host's BYE ends the meeting for all, except for HOST_DISCONNECT: there hang_up(true)
    // merely leaves. Whoever isn't host also just leaves, whatever the reason.
    const bool endsForAll = core.checkIsHost() && byeReasonOf(signal) != "HOST_DISCONNECT";
    machine.onCtrlNotify_send_bye_reason(signal);
    machine.hang_up(!endsForAll);
}

void ConfStateInMeeting::onMoved(const json& signal)
{
    // The new number decides what follows: one with "LOBBY" in it sends the user back to wait,
    // another one makes the engine join, and an empty one is only recorded. The ACK is sent at
    // once for the lobby, while a join is answered in on_avsdk_join_ok().
    signal.at("signalBody").at("externalDialNumber").get_to(conf.ext_dialnum);
    conf.signal_json = signal;
    conf.is_signal_due = false;
    QOR_DEBUG("  UPDATE: ext_dialnum={}", conf.ext_dialnum);
    if (isLobby()) {
        conf.av_userid = IN_LOBBY;
        server.callserver_ack();
        waitInLobby();
    } else if (!conf.ext_dialnum.empty()) {
        if (machine.meeting.isJoined()) { // the next meeting gives the same ids to other people
            core.forgetPeople();
        }
        // Posted before the join, since join_meeting() ends the call if the engine refuses, and
        // the move should be heard before that end.
        core.post_lsn_onNotify("AV", "onCallUpdateToNormal", {});
        machine.join_meeting();
    }
}

bool ConfStateInMeeting::on_avsdk_join_ok()
{
    // The state stays IN_MEETING, so no change of state ends the time-out of the join.
    machine.cancel_cur_state_timer_task();
    // The flag is read and cleared in one step. After a wait in the lobby the first join sends OK;
    // a later move to another meeting finds the flag false and sends UPDATE.
    std::exchange(machine.is_answer_due, false) ? server.callserver_ok() : server.callserver_update();
    return true;
}

bool ConfStateAnswered::on_avsdk_call_end()
{
    // The engine is out already, so end_call() is enough. In leave_conf() it is still in, which
    // takes hang_up().
    server.callserver_bye();
    machine.end_call();
    return true;
}

bool ConfStateAnswered::leave_conf(bool is_leave)
{
    server.callserver_bye();
    machine.hang_up(is_leave);
    return true;
}
