/*
 * Turns the engine's reports of joining, waiting, failing and ending into events of the core's
 * state machine, and tells the agent and the application what follows from them. The handlers
 * share the local user's id in _conf.av_userid, which holds a negative stand-by value during a
 * wait and the engine's id once he is inside. Each exchange of that id shows whether a report is
 * new or a repetition, and it comes before the machine hears of the join.
 */
#include "av_msg_filter.h"
#include "conf_state.h"
#include "h323callout.h"
#include "joinfailures.h"
#include "qorconfsdkprivate.h"
#include "qorjson.h"
#include "qvagent.h"

using namespace Qor;
using namespace QORCLOUD;
using Filter = AvNotificationFilter;

namespace {

// The local user's id while he waits
constexpr char FOR_HOST[] = "-1";
// The engine's own ids are unsigned, so neither value can equal one of them, and the id that comes
// after a wait counts as new.
constexpr char IN_WAITING_ROOM[] = "-2";

} // namespace

/// Comes again after a wait and after a broken connection. The server hears the id first: it shows the list of people
/// only to who is in it.
bool Filter::avfilter_onCallConnected(Notification& notification)
{
    // Both members are read before anything is changed, so a notification without one of them
    // throws and leaves the state alone.
    const bool isHost = notification.flag("is_host");
    const auto userid = notification.text("userid");
    const bool isInside = std::strtoll(userid.c_str(), nullptr, 10) > 0;
    // With "-1" stored from a wait, an incoming "1024" is new and enters the agent. The same
    // "1024" again after a broken connection isn't, and then only the endpoints are requested once
    // more.
    const bool isNew = std::exchange(m_core._conf.av_userid, userid) != userid;
    m_core.machine->on_avsdk_join_ok();
    if (isInside && isNew) {
        m_core.callout->reset();
        enterAgent(userid);
        tellOfProJoin();
    }
    if (isInside) {
        m_core.requestEndpoints();
    }
    if (isHost) {
        m_core.turnAsController();
    }
    return true;
}

// Ends the wait that waitAs() has begun, even when there is no agent to tell.
void Filter::enterAgent(const std::string& userid)
{
    m_core._conf.is_waiting_myself_join = false;
    if (auto* agent = m_core.getQVAgent()) {
        agent->avInMeeting(m_core._conf.confid, userid, m_core._myInfo.device_id, m_core._myInfo.user_id);
    }
}

void Filter::tellOfProJoin()
{
    // Works on a copy, so the stored event stays as it is and can be told again with another id
    // after a rejoin. The caller has set av_userid by then.
    json event = m_core._conf.pro_join;
    if (event.is_null()) {
        return;
    }
    event["endpoint"]["externalGuid"] = m_core._conf.av_userid;
    m_core.post_lsn_onNotify("CONF", std::string("PF1WEMBK/") + CONFEVENT::CONFMANAGER,
                             Json::dump(json::array({event})));
    if (auto* agent = m_core.getQVAgent()) {
        agent->qorcloudPJoin(event["endpoint"]);
    }
}

/// The engine tells each wait twice, as a status and by its name.
void Filter::waitAs(const char* userid)
{
    // The first of the two tellings stores the id, and the second finds it there and does nothing.
    // A move from the wait for the host to the waiting room changes "-1" to "-2" and so counts as
    // a new wait.
    if (std::exchange(m_core._conf.av_userid, userid) != userid) {
        m_core._conf.is_waiting_myself_join = true;
        m_core.callout->reset();
        m_core.machine->on_avsdk_join_ok();
    }
}

bool Filter::avfilter_onCallStatusChanged(Notification& notification)
{
    const auto status = notification.text("status");
    if (status == "MEETING_STATUS_WAITINGFORHOST") {
        waitAs(FOR_HOST);
    } else if (status == "MEETING_STATUS_IN_WAITING_ROOM") {
        waitAs(IN_WAITING_ROOM);
    }
    return false;
}

bool Filter::avfilter_onWaiting(Notification& notification)
{
    waitAs(notification.type == "WaitingForHost" ? FOR_HOST : IN_WAITING_ROOM);
    return tellAgentListeners(notification);
}

bool Filter::avfilter_onCallFailed(Notification& notification)
{
    const auto reason = Json::text(notification.members, "reason");
    const auto result = Json::number(notification.members, "result");
    // Copied before the machine handles the failure, so that the passcode exception below names
    // the right conference whatever becomes of _conf meanwhile.
    const auto confid = m_core._conf.confid;
    if (!m_core.machine->on_avsdk_call_failed()) {
        return false;
    }
    const bool isMissing = reason == "MEETING_FAIL_NEED_INPUT_PASSWORD";
    // Only the two passcode reasons get past this. "MEETING_FAIL_PASSWORD_ERR" leaves isMissing
    // false and ends as an invalid passcode.
    if (!isMissing && reason != "MEETING_FAIL_PASSWORD_ERR") {
        m_core.post_lsn_onNotify("CONF", CONFNOTIFY::INTERNAL_EXCEPTION_IN_MEETING,
                                 Json::dump(exceptionOf(parseJoinMeetingFailReason(reason), result)));
        return true;
    }
    m_core.machine->meeting.leave(); // an engine may wait for another passcode
    auto exception = exceptionOf(
        isMissing ? "CONFERENCE_JOIN_FAIL_MISSING_PASSCODE" : "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE", result);
    exception["confid"] = confid;
    m_core.post_lsn_onNotify("CONF", CONFNOTIFY::EXCEPTION_IN_MEETING, Json::dump(exception));
    return true;
}

bool Filter::avfilter_onCallEnd(Notification&)
{
    return m_core.machine->on_avsdk_call_end();
}

bool Filter::avfilter_onEndReason(Notification& notification)
{
    const auto reason = notification.text("reason");
    // The listeners hear the reason before the machine acts on it.
    tellAgentListeners(notification);
    m_core.machine->on_avsdk_end_reason(reason);
    return false;
}

bool Filter::avfilter_onEndMeetingBtnClicked(Notification& notification)
{
    // The new data holds nothing but the conference and the role; without a role in text form the
    // original data goes on.
    if (const auto& role = Json::member(notification.members, "userrole"); role.is_string()) {
        notification.data = Json::dump({{"confId", m_core._conf.confid}, {"userrole", role}});
    }
    return true;
}

bool Filter::avfilter_onInviteBtnClicked(Notification& notification)
{
    if (Json::flag(notification.members, "onInviteBtnClicked", true)) {
        return true;
    }
    m_core.post_lsn_onNotify("CONF", CONFNOTIFY::INTERNAL_EXCEPTION_IN_MEETING,
                             Json::dump(exceptionOf(CONFNOTIFY::EXCPT_REASON_CONF_NO_INVITATION_INFORMATION, "")));
    return false;
}
