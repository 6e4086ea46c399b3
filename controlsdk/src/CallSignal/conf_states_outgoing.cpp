// A call that the local user places: INVITE, the server's ACCEPTED, the engine's join, ACK.
#include "conf_states.h"
#include "qorjson.h"

using namespace Qor;
using namespace QORCLOUD;
using namespace QORCLOUD::CONFSIGNAL::METHOD;

auto ConfStateActive_WaitInviteResult::expectations() const -> std::vector<ConfStateExpectation>
{
    return {{ACCEPTED, INVITE}, {OPERROR, INVITE}};
}

bool ConfStateActive_WaitInviteResult::on_recv_callsignal(const std::string& command, const json& signal)
{
    command == ACCEPTED ? onAccepted(signal) : onRefused(Json::object(signal["startLine"], "statusCode"));
    return true;
}

void ConfStateActive_WaitInviteResult::onAccepted(const json& signal)
{
    // Whatever may throw is read before the record changes: number and conference go into locals,
    // and the "to" number is the last to be read. An unreadable ACCEPTED so leaves conf as it was.
    const json& body = signal.at("signalBody");
    const json& number = body.at("externalDialNumber");
    // A null number means that the dialled one holds: with "123" in the record and null in the
    // signal, "123" is joined. A missing field throws instead.
    const auto ext_dialnum = number.is_null() ? conf.ext_dialnum : number.get<std::string>();
    const auto confid = body.value("conferenceId", conf.confid);
    signal.at("signalHeader").at("to").at("dialNumber").get_to(conf.dialnum);
    conf.ext_dialnum = ext_dialnum;
    conf.confid = confid;
    conf.signal_json = signal;
    conf.is_signal_due = false;
    QOR_DEBUG("recv ACCEPTED, to dialnum={}, ext_dialnum={}, confid={}", conf.dialnum, conf.ext_dialnum, conf.confid);

    // In the lobby there is nothing to join, so the ACK goes out now. Otherwise it waits for
    // on_avsdk_join_ok().
    if (isLobby()) {
        conf.av_userid = IN_LOBBY;
        server.callserver_ack();
        return waitInLobby();
    }
    tellOfConference("onCallPrepare");
    conf.grpcInfo = Json::member(body, "grpcInfo");
    if (auto* engine = core.engine()) {
        engine->setConfInfo(Json::dump(signal));
    }
    // Set before joining, because join_meeting() ends the call when the engine refuses; a later
    // set_state() would bring the ended call back to life.
    machine.set_state(AVSTATE_ACTIVE_WAITING_AV_USERID);
    machine.join_meeting();
}

void ConfStateActive_WaitInviteResult::onRefused(const json& status)
{
    // The status carries its error code as text in "message". Without one, the general join
    // failure is reported.
    const auto code = Json::text(status, "message");
    QOR_ERROR("the INVITE is refused: code={}, msg={}", Json::number(status, "code"), code);
    if (code.empty()) {
        return machine.fail_call(CONFNOTIFY::EXCPT_REASON_JOIN_MEETING_FAILED);
    }
    auto exception = exceptionOf(code);
    const json& holders = Json::array(status, "reason");
    // For the two conflicts the first entry of "reason" names the conference in the way. With an
    // empty list the exception goes out without a confid, and holders[0] isn't touched.
    if ((code == "CONFERENCE_ROOM_CONFLICT" || code == "CONFERENCE_ADHOC_CONFLICT") && !holders.empty()) {
        exception["confid"] = Json::text(holders[0], "conferenceId");
    }
    // end_call() tells nobody, so the exception below is the application's news of the end.
    // NEED_PASSCODE follows it when the passcode was missing.
    machine.end_call();
    core.post_lsn_onNotify("CONF", CONFNOTIFY::EXCEPTION_IN_MEETING, Json::dump(exception));
    if (code == "CONFERENCE_JOIN_FAIL_MISSING_PASSCODE") {
        core.post_lsn_onNotify("CONF", CONFNOTIFY::NEED_PASSCODE, {});
    }
}

bool ConfStateActive_WaitInviteResult::leave_conf(bool)
{
    // The flag is ignored: the engine joins only after ACCEPTED, so this call has no meeting yet
    // that could be ended for all.
    machine.hang_up();
    return true;
}

bool ConfStateActive_WaitInviteResult::on_timeout()
{
    server.callserver_error(CallServer::DECLINED, "No ACCEPTED was received after 15s of sending the INVITE");
    machine.fail_call(CONFNOTIFY::EXCPT_REASON_SRV_NO_ACCEPTED_AFTER_CLIENT_INVITE);
    return true;
}

bool ConfStateActive_WaitAvUserid::on_avsdk_join_ok()
{
    // The ACK was held back until now, so the server gets it only once the engine has joined.
    server.callserver_ack();
    enterMeeting();
    return true;
}
