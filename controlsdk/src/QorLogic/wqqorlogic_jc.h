#pragma once

#include "qorjson.h"
#include "qorlogger.h"
#include "wqqorlogic_interface.h"

/// On the platform "JC" the server controls the meeting, so the client only notes what comes by.
class WqQorLogic_JC final : public WqQorLogic_Interface
{
public:
    void sendCommand(const std::string& type, const std::string& data) override
    {
        QOR_DEBUG("WqQorLogic_JC::sendCommand: type={}, data={}", type, Qor::Json::masked(data));
    }

    void onCtrlNotify(const std::string& type, const std::string& data) override
    {
        QOR_DEBUG("WqQorLogic_JC::onCtrlNotify: type={}, data={}", type, Qor::Json::masked(data));
    }
};
