#pragma once

#include "callserver.h"
#include "enginemeeting.h"
#include "timermanager.h"

#include <memory>
#include <vector>

class ConfStateBase;

/// ACTIVE is a call that the local user places, PASSIVE one that the server offers.
enum ConfState {
    AVSTATE_INIT,
    AVSTATE_WAIT_REGISTER_OK,
    AVSTATE_IDLE,
    AVSTATE_ACTIVE_WAITING_INVITE_RESULT,
    AVSTATE_ACTIVE_WAITING_AV_USERID,
    AVSTATE_PASSIVE_WAITING_UI_CONFIRM,
    AVSTATE_PASSIVE_WAITING_AV_USERID,
    AVSTATE_PASSIVE_WAITING_ACK,
    AVSTATE_IN_MEETING
};

/// The data of EXCEPTION_IN_MEETING and INTERNAL_EXCEPTION_IN_MEETING for an error code.
nlohmann::json exceptionOf(const std::string& type, const nlohmann::json& result = 999);
/// The error code with which the server explains a BYE.
std::string byeReasonOf(const nlohmann::json& bye);

/// The local user's one call. Every event comes inside the core's gate and goes to the object of the current state.
///
/// Every start has an end that the application hears: "onCallConnected", a waiting state, an exception or "onCallEnd".
/// A call ends once, in end_call(), and leaves nothing behind that could touch the next. Each wait for the server or
/// the engine has the one time-out, which ends with its state.
class ConfStateMachine
{
public:
    explicit ConfStateMachine(QorConfSDKPrivate& core);
    ~ConfStateMachine();

    // Events. What the current state has no use for is logged and changes nothing.
    /// The device is registered anew, as after every sign-in.
    void send_register();
    /// Dials, or takes the call that rings; the conference record is filled.
    void start_conf();
    void reject_conf();
    /// False ends the meeting for all.
    void leave_conf(bool is_leave);
    /// Throws for a signal that can't be read, which then has changed nothing.
    void on_recv_callsignal(const nlohmann::json& signal);
    /// The answer to CONF::CONFINFO_BY_DIALNUM.
    void on_recv_confinfo(const std::string& info);
    /// The engine is in the meeting, or waits before it; the record has its id for the local user.
    void on_avsdk_join_ok();
    /// Each returns whether it concerns the application: the meeting of a former call doesn't.
    bool on_avsdk_call_failed();
    bool on_avsdk_call_end();
    void on_avsdk_end_reason(const std::string& reason);
    /// As before the first registration; nobody is told.
    void reset();

    ConfState get_state() const { return m_state; }
    const char* get_state_name() const;
    /// A call is being set up or held; one that only rings isn't.
    bool isRunning() const;
    /// What the engine reports now is about a meeting that isn't the current call's.
    bool isEngineBehind() const;

    // For the states
    void set_state(ConfState state);
    /// Lets the current state know when it has waited for too long.
    void arm_timeout();
    void cancel_cur_state_timer_task();
    /// Joins the record's meeting and waits for it; ends the call when the engine refuses.
    void join_meeting();
    /// Back to IDLE, without a word to anybody.
    void end_call();
    /// Leaves the engine's meeting, ends the call and says so.
    void hang_up(bool is_leave = true);
    /// The same with an exception first; the text is that of the type unless another code is given.
    void fail_call(const std::string& type, const std::string& textCode = {});
    /// Tells the application why the meeting ended: once a call, and not when the user has left by himself.
    void onCtrlNotify_send_bye_reason(const std::string& reason, const std::string& errMsg);
    /// The reason in a BYE, which may also come after the engine has ended the call.
    void onCtrlNotify_send_bye_reason(const nlohmann::json& bye);
    /// The conference of the latest call while its reason is missing.
    const std::string& unexplained_conference() const { return m_ending.confid; }

    CallServer server;
    EngineMeeting meeting;
    /// The server has moved the user and waits for the answer, which is due when the engine has joined.
    bool is_answer_due = false;
    std::chrono::milliseconds callTimeout = std::chrono::seconds(15);
    std::chrono::milliseconds byeTimeout = std::chrono::seconds(2); ///< for the reason of an end that the engine told

private:
    /// What is known of the end of the latest call; it holds until the next one starts.
    struct Ending
    {
        bool isExplained = true;
        bool isByEngine = false;
        std::string confid;
        timer::Id wait = timer::NONE;
    };

    template<typename Handler>
    void dispatch(const char* name, Handler handler);
    bool check_server_msg_is_expect(const std::string& command, const std::string& method) const;
    void on_register_result(const std::string& command, const nlohmann::json& signal);
    bool is_for_this_call(const std::string& command, const nlohmann::json& signal) const;
    bool on_meeting_over(const char* name, bool (ConfStateBase::*handler)());
    void reset_ending(bool isExplained);

    QorConfSDKPrivate& m_core;
    std::vector<std::unique_ptr<ConfStateBase>> m_states; ///< by ConfState
    ConfState m_state = AVSTATE_INIT;
    timer::Id m_timeout = timer::NONE;
    Ending m_ending;
};
