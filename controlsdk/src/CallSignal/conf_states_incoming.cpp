// A call that the server offers: INVITE, the user's yes, the engine's join, ACCEPTED, the server's ACK.
#include "conf_states.h"
#include "qorjson.h"

using namespace Qor;
using namespace QORCLOUD;
using namespace QORCLOUD::CONFSIGNAL::METHOD;

void ConfStateBase::ring(const json& invite)
{
    // The INVITE is read into a fresh record that replaces conf only when complete. If a dial
    // number is missing, at() throws and the call that may be ringing keeps its record. A missing
    // conferenceId is allowed and becomes empty.
    const json& body = invite.at("signalBody");
    QorConference offered;
    invite.at("signalHeader").at("from").at("dialNumber").get_to(offered.dialnum);
    body.at("externalDialNumber").get_to(offered.ext_dialnum);
    offered.confid = body.value("conferenceId", "");
    offered.passcode = Json::text(body, "passcode");
    offered.callid = Json::text(invite["signalHeader"], "callId");
    offered.signal_json = invite;
    conf = std::move(offered);
    QOR_DEBUG("recv INVITE, from dialnum={}, ext_dialnum={}, confid={}", conf.dialnum, conf.ext_dialnum, conf.confid);

    if (auto* engine = core.engine()) {
        engine->setConfInfo(Json::dump(invite));
    }
    // The state is set before the application hears of the call, so a start_conf() or
    // reject_conf() in reply finds the state that can take it.
    machine.set_state(AVSTATE_PASSIVE_WAITING_UI_CONFIRM);
    tellOfConference("onCallPrepare");
    tellOfInvite(invite);
}

bool ConfStateBase::isFromThisConference(const json& invite) const
{
    // Calls are told apart by the caller's dial number, not by conferenceId, which an INVITE may
    // lack.
    return invite.at("signalHeader").at("from").at("dialNumber") == conf.dialnum;
}

/// The library holds one call. The application rings for another once the user is free, and then dials.
bool ConfStateBase::on_invite(const json& invite)
{
    // Another conference's INVITE is passed on to the application while state and record stay with
    // the current call. A repeated INVITE from the same conference returns false and so counts as
    // an event without use here.
    const bool isOther = !isFromThisConference(invite);
    if (isOther) {
        tellOfInvite(invite);
    }
    return isOther;
}

void ConfStateBase::tellOfInvite(const json& invite)
{
    // The event is a copy of the signal's body with three fields added, which replace fields of
    // the same name. The application gets it as an array of one element.
    json event = invite.at("signalBody");
    event["event"] = CONFNOTIFY::RECV_INVITE;
    event["conferenceDialNumber"] = invite.at("signalHeader").at("from").at("dialNumber");
    event["dispname"] = core.getDispName();
    core.post_lsn_onNotify("CONF", std::string("0/") + CONFEVENT::CONFMANAGER, Json::dump(json::array({event})));
}

// ---- It rings ----

auto ConfStatePassive_WaitUserConfirm::expectations() const -> std::vector<ConfStateExpectation>
{
    return {{"CANCEL", "CANCEL"}};
}

bool ConfStatePassive_WaitUserConfirm::on_recv_callsignal(const std::string&, const json&)
{
    server.callserver_error(CallServer::CANCELLED, "WaitUserConfirm: Received CANCEL from server");
    // The call is ended first, so the machine is back in IDLE when CANCELED is posted.
    machine.end_call();
    core.post_lsn_onNotify("CONF", CONFNOTIFY::CANCELED, "{}");
    return true;
}

bool ConfStatePassive_WaitUserConfirm::on_invite(const json& invite)
{
    if (!isFromThisConference(invite)) {
        return ConfStateBase::on_invite(invite);
    }
    // Starting over replaces the whole record with that of the newer INVITE, and the application
    // is told again.
    ring(invite); // it may call again who hasn't answered
    return true;
}

bool ConfStatePassive_WaitUserConfirm::start_conf()
{
    // The number decides when the server gets its ACCEPTED. With an empty number or a lobby it
    // goes out at once, as there is nothing to join yet, and is_answer_due leaves the OK for the
    // later join. With a real number the engine joins first, and on_avsdk_join_ok() sends
    // ACCEPTED.
    if (conf.ext_dialnum.empty()) { // the server names the meeting later
        conf.av_userid = "0";
        server.callserver_accepted();
        machine.set_state(AVSTATE_IN_MEETING);
        machine.is_answer_due = true;
        // Armed after set_state(), because a time-out ends with its state. It limits the wait for
        // the UPDATE that names the meeting and for the join after it; waitInLobby() arms none,
        // since a host may take any time.
        machine.arm_timeout();
    } else if (isLobby()) {
        conf.av_userid = IN_LOBBY;
        server.callserver_accepted();
        waitInLobby();
    } else {
        machine.set_state(AVSTATE_PASSIVE_WAITING_AV_USERID);
        machine.join_meeting();
    }
    return true;
}

bool ConfStatePassive_WaitUserConfirm::reject_conf()
{
    server.callserver_error(CallServer::DECLINED, "WaitUserConfirm: user reject the conf");
    machine.end_call();
    return true;
}

bool ConfStatePassive_WaitUserConfirm::leave_conf(bool)
{
    // reject_conf() declines and ends the call without telling the application; hang_up() adds the
    // report of the end.
    reject_conf();
    machine.hang_up();
    return true;
}

// ---- Waiting for the engine ----

bool ConfStatePassive_WaitAvUserid::on_avsdk_join_ok()
{
    // The state must be ready for the ACK before ACCEPTED is sent, and the time-out belongs to
    // this new state.
    machine.set_state(AVSTATE_PASSIVE_WAITING_ACK);
    machine.arm_timeout();
    server.callserver_accepted();
    return true;
}

/// Unanswered, the call would go on ringing for the others.
bool ConfStatePassive_WaitAvUserid::leave_conf(bool is_leave)
{
    server.callserver_error(CallServer::DECLINED, "WaitAvUserid: user left the conf");
    return ConfStateWaitAvUserid::leave_conf(is_leave);
}

// ---- Waiting for the ACK ----

auto ConfStatePassive_WaitAck::expectations() const -> std::vector<ConfStateExpectation>
{
    return {{ACK, ACK}, {OPERROR, ACCEPTED}};
}

bool ConfStatePassive_WaitAck::on_recv_callsignal(const std::string& command, const json&)
{
    if (command == OPERROR) {
        // The type says that the server sent an error, while the second argument gives the
        // exception a more specific text than that of the type.
        machine.fail_call(CONFNOTIFY::EXCPT_REASON_RECV_ERROR_FROM_SERVER,
                          CONFNOTIFY::EXCPT_REASON_SRV_NO_ACCEPTED_AFTER_CLIENT_INVITE);
        return true;
    }
    // ring() has stored the INVITE, whose externalGuid is compared with the id that the user has
    // now. If the INVITE says "5" and the engine gave "8", the server gets an UPDATE before the
    // meeting is entered.
    if (Json::text(conf.signal_json["signalBody"], "externalGuid") != conf.av_userid) { // he was let in meanwhile
        server.callserver_update();
    }
    enterMeeting();
    return true;
}

bool ConfStatePassive_WaitAck::on_timeout()
{
    // ACCEPTED has been sent, so the server takes the user for present and needs a BYE, not the
    // error that a ringing call is declined with.
    server.callserver_bye();
    machine.fail_call(CONFNOTIFY::EXCPT_REASON_SRV_NO_ACCEPTED_AFTER_CLIENT_INVITE);
    return true;
}
