#pragma once

#include <functional>
#include <nlohmann/json.hpp>
#include <string>

class CCManagerInternal;
class QVAgent;

namespace QORCLOUD {
class AVSDK;
class AVSDKWrapper_QV;
} // namespace QORCLOUD

/// What the agent and the platform logic use of the library's core. Any thread may call any operation, inside the
/// core's gate or outside.
class ConfContext
{
public:
    /// Runs the function as one event inside the gate.
    virtual void runInGate(const std::function<void()>& event) = 0;

    /// Null before the media service has started.
    virtual QORCLOUD::AVSDK* engine() = 0;
    /// The same engine on the platform "QV", else null.
    virtual QORCLOUD::AVSDKWrapper_QV* engineWrapper() = 0;
    /// These two are null but for the engine "QV".
    virtual CCManagerInternal* getCCAgentService() = 0;
    virtual QVAgent* getQVAgent() = 0;
    /// The application has a meeting window of its own.
    virtual bool hasCustomUi() = 0;

    /// A command as the application gives it.
    virtual void sendCommand(const std::string& type, const std::string& data) = 0;
    /// A command straight to the control channel.
    virtual void sendToServer(const std::string& type, const std::string& data) = 0;
    virtual void replyToApplication(const std::string& type, const std::string& data) = 0;
    /// A notification of the module "CONF".
    virtual void notifyApplication(const std::string& type, const std::string& data) = 0;

    /// Switches the reports of endpoint changes on or off, and returns the whole control panel.
    virtual nlohmann::json syncControlPanel(bool syncing) = 0;

protected:
    ~ConfContext() = default;
};
