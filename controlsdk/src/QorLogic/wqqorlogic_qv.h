#pragma once

#include "wqmessagequeue.h"
#include "wqqorlogic_interface.h"

#include <thread>

/// The place of the first of the server's endpoints with this id in the engine, and its device; or -1.
int findAvUseridInJsonEp(const nlohmann::json& endpoints, const std::string& avUserId, std::string& deviceId);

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
    void onRespConfControlendpoints(const std::string& type, const std::string& data);
    void confControlThread(WqMessageQueue& queue);
    void handleControlCommand(const nlohmann::json& command);

    std::mutex m_mutex; // guards what follows
    std::shared_ptr<WqMessageQueue> m_queue;
    std::thread m_thread;
};
