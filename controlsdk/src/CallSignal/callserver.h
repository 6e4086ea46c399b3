#pragma once

#include "confrecords.h"
#include "needs.h"

namespace QORCLOUD {
class ControlSDK;
}

/// What a call stands on beside the connection, and the call's latest signal, which the server must have taken.
enum class CallNeed { Registration, EngineLogin, Signal };
using CallNeeds = Qor::Needs<CallNeed>;

/// Builds the signals for the call server and sends them; when which is due is the state machine's affair.
/// A signal has a "startLine", a "signalHeader" that says whose call it is, and a "signalBody".
class CallServer
{
public:
    enum Error { CANCELLED = 487, ENGINE_FAILED = 503, DECLINED = 603 };

    CallServer(QORCLOUD::ControlSDK& channel, CallNeeds& needs, const _st_MyUserInfo& me, QorConference& conference);

    // Signals that begin something
    void callserver_register();
    void callserver_unregister();
    /// Becomes the call's latest signal, and its id the call's.
    void callserver_invite();
    void callserver_bye();

    // Each turns the call's latest signal into one that names the local user's id in the engine
    void callserver_ack();
    void callserver_accepted();
    void callserver_update();
    void callserver_ok();

    // The INVITE and those four are sent until the server has taken them, or says something itself
    void sendLatest();
    void onResult(const std::string& method, bool isTaken);

    // Each answers the call's latest signal, which stays as it is
    void callserver_error(Error code, const std::string& message);
    void wqsdk_callserver_ack(const nlohmann::json& body);
    void wqsdk_callserver_accepted(const nlohmann::json& body);

    /// The id of the latest REGISTER or UNREGISTER; a call has its own.
    const std::string& registerId() const { return m_registerId; }

private:
    nlohmann::json request(const char* method, const std::string& callId, nlohmann::json to, nlohmann::json body) const;
    void answer(const char* method, bool isOwnRequest);
    void deliver();
    bool send(const nlohmann::json& signal);

    QORCLOUD::ControlSDK& m_channel;
    CallNeeds& m_needs;
    const _st_MyUserInfo& m_me;
    QorConference& m_conf;
    std::string m_registerId;
};
