#pragma once

#include "transsdk.h"

#include <atomic>
#include <nlohmann/json.hpp>
#include <string>

namespace QORCLOUD {

/// The library's road to the server, over the transport.
class ControlSDK final : private TransSDK::Process
{
public:
    /// Called on the library's threads.
    class Listner
    {
    public:
        /// The answer to a command: "reqdata" (text: the request) and "result" (the server's answer). A sign-in comes
        /// as the command "login_info" with "userid" and "tenantId".
        virtual void onCtrlCommand(const std::string& type, const std::string& data) = 0;
        /// A pushed event: its name, such as "ID/confmanager_event", and its arguments, a JSON array.
        virtual void onCtrlNotify(const std::string& type, const std::string& data) = 0;

    protected:
        ~Listner() = default;
    };

    explicit ControlSDK(Listner& listener);

    /// Null ends the use of the former transport.
    void setQorTrans(TransSDK* trans);

    void sendCommand(const std::string& type, const std::string& data);

private:
    void onProcess(const std::string& type, const std::string& json) override;
    void onChanged(const nlohmann::json& message);

    Listner& m_listener;
    std::atomic<TransSDK*> m_trans{nullptr};
};

} // namespace QORCLOUD
