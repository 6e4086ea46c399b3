/*
 * Runs a call through its states. What the user, the server, the engine or a timer reports goes
 * through dispatch() to the object of the current state, which returns false for what it doesn't
 * accept; signals from the server are first checked against what the state expects and against the
 * current call. The states act through the helpers at the end, such as set_state(), join_meeting()
 * and hang_up(). The engine may still be busy with a former meeting, so its reports are matched to
 * the current call first. m_ending sees to it that the application hears one reason for an end.
 */
#include "conf_states.h"
#include "qorjson.h"

#include <algorithm>
#include <map>

using namespace Qor;
using namespace QORCLOUD;
using namespace QORCLOUD::CONFSIGNAL::METHOD;
using nlohmann::json;

namespace {

// Indexed by m_state, so the order has to be that of ConfState.
constexpr const char* state_name_list[] = {"AVSTATE_INIT",
                                           "AVSTATE_WAIT_REGISTER_OK",
                                           "AVSTATE_IDLE",
                                           "AVSTATE_ACTIVE_WAITING_INVITE_RESULT",
                                           "AVSTATE_ACTIVE_WAITING_AV_USERID",
                                           "AVSTATE_PASSIVE_WAITING_UI_CONFIRM",
                                           "AVSTATE_PASSIVE_WAITING_AV_USERID",
                                           "AVSTATE_PASSIVE_WAITING_ACK",
                                           "AVSTATE_IN_MEETING"};

constexpr char HOST_END[] = "HOST_END";
constexpr int ALREADY_REGISTERED = 400;

template<typename... States>
std::vector<std::unique_ptr<ConfStateBase>> makeStates(QorConfSDKPrivate& core, ConfStateMachine& machine)
{
    // The fold over the comma creates the states from left to right, so the order of the template
    // arguments decides each one's index.
    std::vector<std::unique_ptr<ConfStateBase>> states;
    (states.push_back(std::make_unique<States>(core, machine)), ...);
    return states;
}

std::string callIdOf(const json& signal)
{
    return Json::text(Json::object(signal, "signalHeader"), "callId");
}

/// The code of the text for each end that the engine knows best; for the others the server's BYE says more.
const std::map<std::string, std::string>& engineReasons()
{
    // Allocated once and never destroyed, so it stays usable while other statics are torn down. A
    // reason that isn't listed makes on_avsdk_end_reason() wait for the server's BYE.
    static const auto& codes = *new std::map<std::string, std::string>{
        {"EndMeetingReason_KickByHost", "HOST_DISCONNECT"},
        {"EndMeetingReason_JBHTimeOut", "EndMeetingReason_JBHTimeOut"},
        {"EndMeetingReason_NoAttendee", "EndMeetingReason_NoAttendee"},
        {"EndMeetingReason_FreeMeetingTimeOut", "EndMeetingReason_FreeMeetingTimeOut"},
        {"EndMeetingReason_NetworkBroken", "EndMeetingReason_NetworkBroken"},
        {"EndMeetingReason_Unkonwn", "EndMeetingReason_Unkonwn"},
        {"EndMeetingReason_None", "SUCCESS"},
    };
    return codes;
}

} // namespace

// The text belongs to the type at first; fail_call() may put a more exact one in its place.
json exceptionOf(const std::string& type, const json& result)
{
    return {{"type", type}, {"errMsg", getErrMsgFromId(type)}, {"result", result}, {"reason", json::array()}};
}

// A BYE that lacks one of the nested fields gives the fallback, so the caller has a code in any
// case.
std::string byeReasonOf(const json& bye)
{
    return Json::text(Json::object(Json::object(bye, "signalBody"), "signalMessage"), "messageCode", "UNKONWN_END");
}

// The states are listed in the order of ConfState, because m_state is the index into them. They
// receive *this while it is still being built, so their constructors may keep the reference but
// mustn't use the other states through it.
ConfStateMachine::ConfStateMachine(QorConfSDKPrivate& core)
    : server(core.channel, core.needs, core._myInfo, core._conf)
    , meeting(core)
    , m_core(core)
    , m_states(makeStates<ConfStateInit, ConfStateWaitRegOK, ConfStateIdle, ConfStateActive_WaitInviteResult,
                          ConfStateActive_WaitAvUserid, ConfStatePassive_WaitUserConfirm, ConfStatePassive_WaitAvUserid,
                          ConfStatePassive_WaitAck, ConfStateInMeeting>(core, *this))
{
}

// Defined where the state classes are complete, as unique_ptr needs that to delete them.
ConfStateMachine::~ConfStateMachine() = default;

const char* ConfStateMachine::get_state_name() const
{
    return state_name_list[m_state];
}

bool ConfStateMachine::isRunning() const
{
    // Relies on the order of ConfState: up to AVSTATE_IDLE there is no call. One that only rings,
    // before the user has confirmed it, doesn't count either.
    return m_state > AVSTATE_IDLE && m_state != AVSTATE_PASSIVE_WAITING_UI_CONFIRM;
}

bool ConfStateMachine::isEngineBehind() const
{
    // True while the engine's news of an end can't be about the current call: it is still leaving
    // a meeting, or there is a call that it hasn't been joined to yet.
    return meeting.isLeaving() || (m_state > AVSTATE_IDLE && !meeting.isJoined());
}

template<typename Handler>
void ConfStateMachine::dispatch(const char* name, Handler handler)
{
    QOR_DEBUG("ConfStateMachine: state={}, {} enter", get_state_name(), name);
    // The object is picked before the handler runs. A handler may call set_state(), which changes
    // only the index, so the object it runs on stays alive.
    if (!std::invoke(handler, *m_states[m_state])) {
        QOR_WARN("Warning: invalid op in current state!");
    }
    QOR_DEBUG("new state={}", get_state_name());
}

// ---- The user ----

void ConfStateMachine::start_conf()
{
    // Also cancels the wait for the former call's BYE, so that its reason can't turn up during the
    // new call.
    reset_ending(false);
    dispatch(__func__, &ConfStateBase::start_conf);
}

void ConfStateMachine::reject_conf()
{
    dispatch(__func__, &ConfStateBase::reject_conf);
}

void ConfStateMachine::leave_conf(bool is_leave)
{
    // In any other state the user ends the call himself, so the end counts as explained and later
    // reasons are swallowed.
    if (m_state != AVSTATE_IDLE) { // who tidies up after an end still hears its reason
        reset_ending(true);
    }
    dispatch(__func__, [is_leave](ConfStateBase& state) { return state.leave_conf(is_leave); });
}

void ConfStateMachine::reset()
{
    // The order matters: end_call() judges by the state that still holds and goes no lower than
    // idle, so AVSTATE_INIT is set last. The result of onOver() is ignored, because no waiting
    // join may follow a reset.
    end_call();
    reset_ending(true);
    meeting.onOver();
    set_state(AVSTATE_INIT);
}

// ---- The server ----

void ConfStateMachine::send_register()
{
    dispatch(__func__, &ConfStateBase::send_register);
}

void ConfStateMachine::on_recv_confinfo(const std::string& info)
{
    dispatch(__func__, [&info](ConfStateBase& state) { return state.on_recv_confinfo(info); });
}

bool ConfStateMachine::check_server_msg_is_expect(const std::string& command, const std::string& method) const
{
    const auto expected = m_states[m_state]->expectations();
    return std::find(expected.begin(), expected.end(), std::pair(command, method)) != expected.end();
}

void ConfStateMachine::on_recv_callsignal(const json& signal)
{
    // at() and get() throw if a field is missing or isn't text, so the caller has to be ready for
    // an exception.
    const auto command = signal.at("startLine").at("command").get<std::string>();
    const auto cseq = signal.at("signalHeader").at("cseq").get<std::string>();
    // For "123456789 INVITE" the space is at 9 and the method starts at 10. Without a space find()
    // gives npos, which plus 1 is 0, so the whole text is the method.
    const auto method = cseq.substr(cseq.find(' ') + 1);
    QOR_INFO("Received startline_command={}, CSEQ cmd={}", command, method);
    // Results of a registration belong to no call and may come in any state, so they skip the
    // checks below.
    if (method == REGISTER) {
        return on_register_result(command, signal);
    }
    const auto conference = Json::text(Json::object(signal, "signalBody"), "conferenceId");
    // An INVITE begins a call and has nothing to be compared with yet; the state alone decides
    // about it.
    if (command == INVITE) {
        dispatch("on_invite", [&](ConfStateBase& state) { return state.on_invite(signal); });
    } else if (command == "CANCEL" && !conference.empty() && !is_for_this_call(command, signal)) {
        // The application rings for it all the same.
        m_core.post_lsn_onNotify("CONF", CONFNOTIFY::CANCELED, Json::dump({{"conferenceId", conference}}));
    } else if (!check_server_msg_is_expect(command, method)) {
        QOR_WARN("check_server_msg_is_expect return false;");
    } else if (!is_for_this_call(command, signal)) {
        QOR_ERROR("Error: CallID dismatch! Skip it! recvd_callid={}, cur_callid={}", callIdOf(signal),
                  m_core._conf.callid);
    } else {
        dispatch(__func__, [&](ConfStateBase& state) { return state.on_recv_callsignal(command, signal); });
    }
}

/// Answers carry the call's id. What the server begins has an id of its own, and names the conference instead; but what
/// calls the user in from its lobby may name none.
bool ConfStateMachine::is_for_this_call(const std::string& command, const json& signal) const
{
    const QorConference& conf = m_core._conf;
    const auto callId = callIdOf(signal);
    if (command == ACCEPTED || command == OPERROR) {
        return callId == conf.callid;
    }
    if (command == BYE) {
        return true;
    }
    const auto conference = Json::text(Json::object(signal, "signalBody"), "conferenceId");
    // When both sides name a conference, that decides, even against the call's id: a signal for
    // "78" is refused during "77" though the ids may match.
    if (!conference.empty() && !conf.confid.empty()) {
        return conference == conf.confid;
    }
    // With no conference to compare, a signal without an id passes, as does one with this call's
    // id. An UPDATE with a foreign id passes only while is_answer_due is set.
    return callId.empty() || callId == conf.callid || (command == UPDATE && is_answer_due);
}

/// A reconnection may come in any state, and the call goes on.
void ConfStateMachine::on_register_result(const std::string& command, const json& signal)
{
    const auto code = Json::number(Json::object(signal["startLine"], "statusCode"), "code");
    // The server's word that we are registered already is as good as an OK, but only as the answer
    // to the latest request: code 400 with an older id counts as a failure.
    const bool isKnown = command == OPERROR && code == ALREADY_REGISTERED && callIdOf(signal) == server.registerId();
    // After reset() no registration is wanted, so a late result is dropped.
    if (m_state == AVSTATE_INIT) {
        return;
    }
    m_core.needs.onAnswer(CallNeed::Registration, command == OK || isKnown);
    if (command != OK && !isKnown) {
        return;
    }
    m_states[m_state]->on_registered();
    m_core.post_lsn_onNotify("CONF", CONFNOTIFY::CALLSIGNAL_OK, {});
    if (m_state == AVSTATE_IN_MEETING && !m_core._conf.is_waiting_myself_join) {
        m_core.requestEndpoints(); // for who came meanwhile
        if (m_core.checkIsHost()) {
            m_core.turnAsController();
        }
    }
}

// ---- The engine ----

void ConfStateMachine::on_avsdk_join_ok()
{
    dispatch(__func__, &ConfStateBase::on_avsdk_join_ok);
}

bool ConfStateMachine::on_avsdk_call_failed()
{
    return on_meeting_over(__func__, &ConfStateBase::on_avsdk_call_failed);
}

bool ConfStateMachine::on_avsdk_call_end()
{
    // Noted before on_meeting_over(), which may end the call and have the core forget its
    // conference id. on_avsdk_end_reason() needs to know later that the engine ended it.
    if (meeting.isJoined()) {
        m_ending.isByEngine = true;
        m_ending.confid = m_core._conf.confid;
    }
    return on_meeting_over(__func__, &ConfStateBase::on_avsdk_call_end);
}

bool ConfStateMachine::on_meeting_over(const char* name, bool (ConfStateBase::*handler)())
{
    // Asked before onOver(), which may change the answer. If the user leaves A and starts B, the
    // end of A arrives while the engine is behind: a join that was waiting is made now, and the
    // state of B isn't told of any end. The result tells the caller whether the news concerned the
    // current call.
    const bool isBehind = isEngineBehind();
    if (meeting.onOver()) {
        join_meeting();
    } else if (!isBehind && isRunning()) {
        dispatch(name, handler);
    } else if (!isBehind) { // a meeting that the application joined past this library
        m_core.forgetCall();
    }
    return !isBehind;
}

void ConfStateMachine::on_avsdk_end_reason(const std::string& reason)
{
    if (!m_ending.isByEngine) {
        return; // of a meeting that was left
    }
    if (const auto code = engineReasons().find(reason); code != engineReasons().end()) {
        return onCtrlNotify_send_bye_reason(reason, getErrMsgFromId(code->second));
    }
    QOR_DEBUG("  av_reason={}, wait BYE", reason);
    // The check of the wait keeps a second report from starting a second timer. If no BYE explains
    // the end within byeTimeout, HOST_END is given as the reason.
    if (!m_ending.isExplained && m_ending.wait == timer::NONE) { // a server that has our BYE sends none
        m_ending.wait = m_core.timers.timeout(
            [this] { onCtrlNotify_send_bye_reason(HOST_END, getErrMsgFromId(HOST_END)); }, byeTimeout);
    }
}

// ---- For the states ----

void ConfStateMachine::set_state(ConfState state)
{
    // A timeout armed for the old state mustn't fire into the new one. So whoever needs both calls
    // set_state() first and arm_timeout() after it.
    cancel_cur_state_timer_task();
    m_state = state;
}

void ConfStateMachine::arm_timeout()
{
    cancel_cur_state_timer_task();
    // One timeout runs at a time, and it goes to the state that is current when it fires.
    m_timeout = m_core.timers.timeout([this] { dispatch("on_timeout", &ConfStateBase::on_timeout); }, callTimeout);
}

void ConfStateMachine::cancel_cur_state_timer_task()
{
    m_core.timers.cancel(std::exchange(m_timeout, timer::NONE));
}

void ConfStateMachine::join_meeting()
{
    const int result = meeting.join();
    // Zero only means that the engine has accepted the request. The outcome comes by
    // on_avsdk_join_ok() or on_avsdk_call_failed(), and the timeout covers the case that neither
    // does.
    if (result == 0) {
        return arm_timeout();
    }
    QOR_ERROR("  avsdk join failed, ret={}", result);
    // Built from the call's latest signal, so it goes out before fail_call() has the core forget
    // the call.
    server.callserver_error(CallServer::DECLINED,
                            m_state == AVSTATE_IN_MEETING ? "" : fmt::format("av.join failed, ret={}", result));
    fail_call(CONFNOTIFY::EXCPT_REASON_JOIN_MEETING_FAILED);
}

void ConfStateMachine::end_call()
{
    if (isRunning()) { // while it only rang, the application's containers were for another call
        m_core.layout.clear();
    }
    // The end of a call doesn't make up for a missing registration: INIT and WAIT_REGISTER_OK
    // stay, and later states fall back to idle. Setting even an unchanged state cancels its
    // timeout.
    set_state(m_state > AVSTATE_IDLE ? AVSTATE_IDLE : m_state);
    is_answer_due = false;
    m_core.forgetCall();
}

void ConfStateMachine::hang_up(bool is_leave)
{
    // A join that is still due has to be withdrawn as well, or the engine would enter a meeting
    // whose call is over.
    if (meeting.isJoined() || meeting.isJoinDue()) {
        meeting.leave(is_leave);
    }
    end_call();
    m_core.post_lsn_onNotify("AV", "onCallEnd", Json::dump({{"result", 0}}));
}

void ConfStateMachine::fail_call(const std::string& type, const std::string& textCode)
{
    // The type tells the application what happened, while textCode, if given, only selects another
    // text. The exception is posted before hang_up(), so it precedes onCallEnd.
    auto exception = exceptionOf(type);
    exception["errMsg"] = getErrMsgFromId(textCode.empty() ? type : textCode);
    m_core.post_lsn_onNotify("CONF", CONFNOTIFY::INTERNAL_EXCEPTION_IN_MEETING, Json::dump(exception));
    hang_up();
}

void ConfStateMachine::onCtrlNotify_send_bye_reason(const std::string& reason, const std::string& errMsg)
{
    // The first reason wins. reset_ending() also stops the wait for a BYE, so a BYE in time
    // replaces HOST_END, and one that comes after it is swallowed.
    if (!m_ending.isExplained) {
        reset_ending(true);
        m_core.post_lsn_onNotify("CONF", CONFNOTIFY::CONF_EVENT_REASON,
                                 Json::dump({{"event", "LEAVE_CONF"}, {"reason", reason}, {"errMsg", errMsg}}));
    }
}

void ConfStateMachine::onCtrlNotify_send_bye_reason(const json& bye)
{
    const auto reason = byeReasonOf(bye);
    onCtrlNotify_send_bye_reason(reason, getErrMsgFromId(reason));
}

void ConfStateMachine::reset_ending(bool isExplained)
{
    // Cancelled before the record is overwritten; otherwise the handle would be lost and the timer
    // would still report HOST_END.
    m_core.timers.cancel(m_ending.wait);
    m_ending = {};
    m_ending.isExplained = isExplained;
}
