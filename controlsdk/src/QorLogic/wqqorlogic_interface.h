#pragma once

#include "confcontext.h"

#include <memory>

enum LTYPE : int { LTYPE_AV = 0, LTYPE_QV = 1, LTYPE_JC = 3 };

/// The part of in-meeting control that differs between media platforms. This base does nothing.
/// Called inside the core's gate, but for endFun().
class WqQorLogic_Interface
{
public:
    virtual ~WqQorLogic_Interface() = default;

    /// Muting, locking, and making somebody host or co-host.
    virtual void sendCommand(const std::string& /*type*/, const std::string& /*data*/) {}
    /// The reply to CONF::ENDPOINTS.
    virtual void onCtrlCommand(const std::string& /*type*/, const std::string& /*data*/) {}
    /// A "ctrl_cmd_" event: the family CONFEVENT::CONFMANAGER and the event's arguments.
    virtual void onCtrlNotify(const std::string& /*type*/, const std::string& /*data*/) {}
    /// Once, before anything else.
    virtual void setConfptr(ConfContext* context) { m_confptr = context; }
    /// Ends the logic's thread and drops what waits for it. Outside the gate; the logic stays usable.
    virtual void endFun() {}

    /// Tells the server that its command has been taken.
    void sendControlCommandResp(const std::string& cmdId, const std::string& operatorText,
                                const nlohmann::json& retData);

protected:
    ConfContext* m_confptr = nullptr;
};

using WqQorLogic_AV = WqQorLogic_Interface;

class WqQorLogic_Factory
{
public:
    /// An unknown type gives the logic of "QV".
    static std::unique_ptr<WqQorLogic_Interface> createInstance(LTYPE type);
    /// The one that the library's core works with; null before there is a core.
    static WqQorLogic_Interface* getInstance();
};
