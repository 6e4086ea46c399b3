#pragma once

#include "transsdk.h"

#include <memory>
#include <thread>

namespace Transport {

/// Calls the application's listener and the registered processes on one thread of its own, in the order in which the
/// calls were asked for, and without any lock held. Every function may be called from any thread, also from such a
/// call.
class Dispatcher
{
public:
    using Listener = QORCLOUD::TransSDK::Listener;
    using Process = QORCLOUD::TransSDK::Process;

    Dispatcher();
    ~Dispatcher();
    Dispatcher(const Dispatcher&) = delete;
    Dispatcher& operator=(const Dispatcher&) = delete;

    void start();
    /// Drops what is waiting. When it returns, no call is running any more (unless it stands in one).
    void stop();

    void setListener(Listener* listener);
    void addProcess(Process* process);
    void removeProcess(Process* process);

    // These wait while far too much is waiting already.
    void notifyListener(const char* type, std::string json);
    void callProcesses(std::string message);

private:
    struct State; // shared with the thread, which may outlive this object when it is destroyed from inside a call
    const std::shared_ptr<State> m_state;
    std::thread m_thread;
};

} // namespace Transport
