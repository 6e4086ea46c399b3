#pragma once

#include "wqmessagequeue.h"
#include "wqqorlogic_interface.h"

#include <thread>

/// On the platform "QV" the client controls the meeting itself: the application's commands go to the engine, and what
/// the server commands is passed to the application by a thread that starts with the first such command.
class WqQorLogic_QV final : public WqQorLogic_Interface
{
public:
    ~WqQorLogic_QV() override { endFun(); }

    void sendCommand(const std::string& type, const std::string& data) override;
    void onCtrlCommand(const std::string& type, const std::string& data) override;
    void onCtrlNotify(const std::string& type, const std::string& data) override;
    void endFun() override;

private:
    void confControlThread(WqMessageQueue& queue);
    void handleControlCommand(const nlohmann::json& command);
    void sendControlCommandResp(const std::string& cmdId, const nlohmann::json& retData);

    std::mutex m_mutex; // guards what follows
    std::shared_ptr<WqMessageQueue> m_queue;
    std::thread m_thread;
};
