#pragma once

#include "timermanager.h"
#include "transsdk.h"
#include "wqcmdtojson.h"

#include <list>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

struct ControlSDKTools
{
    /// One piece more than there are delimiters, the empty ones too.
    static std::vector<std::string> split(const std::string& text, char delimiter);
};

namespace QORCLOUD {

/// The library's road to the server, over the transport.
///
/// Every request gets exactly one answer. Its id on the wire is the bare command name, so the server's answer goes to
/// the oldest waiting request of that name. A request that can't be formed or sent, is lost with the connection, or
/// waits too long is answered here, with an SDK error as its "type". Of a call signal the server says at most whether
/// it has taken it, and nothing of a response.
class ControlSDK final : private TransSDK::Process
{
public:
    /// Called inside an event of the gate, and never from within sendCommand().
    class Listner
    {
    public:
        /// The answer to a command: "reqdata" (text: the request) and "result" (the server's answer). A sign-in comes
        /// as the command "login_info" with "userid" and "tenantId".
        virtual void onCtrlCommand(const std::string& type, const std::string& data) = 0;
        virtual void onSignalResult(const std::string& method, bool isTaken) = 0;
        /// The connection is lost, or the user has signed out.
        virtual void onDisconnected(bool isSignedOut) = 0;
        /// A pushed event: its name, such as "ID/confmanager_event", and its arguments, a JSON array.
        virtual void onCtrlNotify(const std::string& type, const std::string& data) = 0;

    protected:
        ~Listner() = default;
    };

    ControlSDK(Listner& listener, Gate& gate, timer::manager& timers);

    /// Null ends the use of the former transport, and what waits for an answer is forgotten. Not inside an event.
    void setQorTrans(TransSDK* trans);
    void setUserinfo(const CtrlSDKUtils::Identity& identity);
    bool isGuestLogined();

    /// A CONF request, a CONFSIGNAL method with its signal, or CONF::CONTROLCOMMANDRESP with a whole frame. Returns
    /// whether the transport took it.
    bool sendCommand(const std::string& type, const std::string& data);
    /// A request that the library makes by itself. Nobody waits for it, so a failure is only logged.
    void sendOwnRequest(const char* type, const nlohmann::json& data);
    /// For one of the server's queues, such as "MQ_CONFMGR".
    void sendEvent(const char* queue, const nlohmann::json& payload);
    /// Answers a command of the server; the code is "OK" or "FAILED".
    void sendCommandResponse(const char* queue, const std::string& cmdId, const char* retCode,
                             const nlohmann::json& retData);

    std::chrono::milliseconds answerTimeout = std::chrono::seconds(15);

private:
    struct Request
    {
        std::string type;
        std::string data;
        bool isOwn = false;
        timer::Id deadline = timer::NONE;
    };
    using Requests = std::list<Request>;

    bool send(const std::string& frame);
    bool ask(const Request& request);
    void answer(const Request& request, const nlohmann::json& result);
    void fail(const Request& request, const std::string& error);
    Request take(Requests::iterator request);

    bool isForeignAnswer(const std::string& text);
    void onProcess(const std::string& type, const std::string& json) override;
    void onResult(const nlohmann::json& message);
    void onChanged(const nlohmann::json& message);
    void failRequests();

    Listner& m_listener;
    Gate& m_gate;
    timer::manager& m_timers;
    TransSDK* m_trans = nullptr;
    CtrlSDKUtils::Identity m_identity;
    Requests m_requests; ///< sent and not answered, oldest first
};

} // namespace QORCLOUD
