/*
 * Builds the signals of a call as JSON and hands them to the channel as text. Some are sent once
 * and forgotten; the call's latest signal is kept in m_conf.signal_json and stays due until the
 * server has taken it. callserver_invite() creates that signal and answer() rewrites it in place,
 * so each answer inherits the header of the one before. deliver() marks it as due, sendLatest()
 * sends it, and onResult() settles it.
 */
#include "callserver.h"

#include "confsdk_names.h"
#include "controlsdk.h"
#include "qorjson.h"
#include "uuid4.h"

using namespace Qor;
using namespace QORCLOUD::CONFSIGNAL::METHOD;
using nlohmann::json;

namespace {

// The number is the same in all signals, so only the method after the space tells them apart:
// "123456789 INVITE".
std::string cseqOf(const char* method)
{
    return std::string("123456789 ") + method;
}

} // namespace

CallServer::CallServer(QORCLOUD::ControlSDK& channel, CallNeeds& needs, const _st_MyUserInfo& me,
                       QorConference& conference)
    : m_channel(channel)
    , m_needs(needs)
    , m_me(me)
    , m_conf(conference)
{
}

void CallServer::callserver_register()
{
    // A fresh id each time lets the state machine tell the answer to the latest request from one
    // to an earlier request.
    m_registerId = uuid4_generate();
    send(request(REGISTER, m_registerId, json::object(), {{"SdpParameters", json::object()}}));
}

void CallServer::callserver_unregister()
{
    m_registerId = uuid4_generate();
    send(request(UNREGISTER, m_registerId, json::object(), json::object()));
}

void CallServer::callserver_invite()
{
    m_conf.callid = uuid4_generate();
    m_conf.signal_json =
        request(INVITE, m_conf.callid, {{"dialNumber", m_conf.dialnum}},
                {{"joinPassword", m_conf.passcode}, {"deviceName", m_conf.dispname}, {"force", m_conf.force}});
    // request() puts an empty contact into every header; an INVITE goes without one.
    m_conf.signal_json["signalHeader"].erase("contact");
    deliver();
}

void CallServer::callserver_bye()
{
    auto bye = request(BYE, uuid4_generate(), {{"dialNumber", m_conf.dialnum}}, json::object());
    // The contact is copied from the latest signal, so a BYE has to be sent while that signal is
    // still the call's.
    bye["signalHeader"]["contact"] = Json::member(Json::object(m_conf.signal_json, "signalHeader"), "contact");
    send(bye);
}

void CallServer::callserver_ack()
{
    answer(ACK, true);
}

void CallServer::callserver_accepted()
{
    answer(ACCEPTED, false);
}

void CallServer::callserver_update()
{
    // Clears the outcome that the signal may still carry from its former use.
    m_conf.signal_json["startLine"]["statusCode"] = nullptr;
    answer(UPDATE, true);
}

void CallServer::callserver_ok()
{
    answer(OK, false);
}

void CallServer::deliver()
{
    // sendLatest() reports the need as met while this flag is down, so it has to be up before the
    // need is renewed.
    m_conf.is_signal_due = true;
    m_needs.renew(CallNeed::Signal);
}

void CallServer::sendLatest()
{
    // Nothing due counts as success. A send that fails is reported at once; after one that works,
    // the report is left to onResult().
    if (!m_conf.is_signal_due) {
        m_needs.onAnswer(CallNeed::Signal, true);
    } else if (!send(m_conf.signal_json)) {
        m_needs.onAnswer(CallNeed::Signal, false);
    }
}

void CallServer::onResult(const std::string& method, bool isTaken)
{
    const auto latest = Json::text(Json::object(m_conf.signal_json, "startLine"), "command");
    // A late result for an older signal is ignored: if the latest is an UPDATE by now, the result
    // of an ACK leaves it due.
    if (m_conf.is_signal_due && method == latest) {
        m_conf.is_signal_due = !isTaken;
        m_needs.onAnswer(CallNeed::Signal, isTaken);
    }
}

void CallServer::callserver_error(Error code, const std::string& message)
{
    auto error = m_conf.signal_json;
    error["startLine"] = {{"command", OPERROR}, {"statusCode", {{"code", int(code)}, {"message", message}}}};
    send(error);
}

void CallServer::wqsdk_callserver_ack(const json& body)
{
    auto ack = m_conf.signal_json;
    ack["startLine"]["command"] = ACK;
    ack["signalHeader"]["cseq"] = cseqOf(ACK);
    ack["signalBody"] = body;
    send(ack);
}

void CallServer::wqsdk_callserver_accepted(const json& body)
{
    auto accepted = m_conf.signal_json;
    accepted["startLine"]["command"] = ACCEPTED;
    // update() merges the two fields into "to" and keeps what else it holds. The cseq stays that
    // of the signal being answered.
    accepted["signalHeader"]["to"].update({{"deviceId", m_me.device_id}, {"deviceType", "PC"}});
    accepted["signalBody"] = body;
    send(accepted);
}

json CallServer::request(const char* method, const std::string& callId, json to, json body) const
{
    return {{"startLine", {{"command", method}}},
            {"signalHeader",
             {{"from", {{"dialNumber", m_me.my_dial_num}}},
              {"to", std::move(to)},
              {"contact", json::object()},
              {"cseq", cseqOf(method)},
              {"callId", callId}}},
            {"signalBody", std::move(body)}};
}

/// What isn't a request of its own keeps the cseq of the request that it answers.
void CallServer::answer(const char* method, bool isOwnRequest)
{
    // A reference, so the latest signal itself changes. After an INVITE, OK keeps "123456789
    // INVITE", while ACK makes it "123456789 ACK".
    json& signal = m_conf.signal_json;
    signal["startLine"]["command"] = method;
    if (isOwnRequest) {
        signal["signalHeader"]["cseq"] = cseqOf(method);
    }
    signal["signalBody"]["externalGuid"] = m_conf.av_userid;
    deliver();
}

bool CallServer::send(const json& signal)
{
    return m_channel.sendCommand(Json::text(Json::object(signal, "startLine"), "command"), Json::dump(signal));
}
