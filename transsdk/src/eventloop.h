#pragma once

#include "qorlogger.h"

#include <chrono>
#include <functional>
#include <libwebsockets.h>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace Transport {

/// One thread that serves websockets and timers, and runs what other threads hand to it.
class EventLoop
{
public:
    using Task = std::function<void()>;

    /// Takes tasks from any thread, and outlives the loop.
    class Inbox
    {
    public:
        /// False when the loop has ended, and then the task never runs.
        bool post(Task task);

    private:
        friend class EventLoop;
        std::mutex m_mutex;
        std::vector<Task> m_tasks;
        lws_context* m_context = nullptr; ///< null when the loop has ended
    };

    EventLoop();
    /// Runs what was posted, then ends the thread and breaks the connections that are left.
    ~EventLoop();
    EventLoop(const EventLoop&) = delete;
    EventLoop& operator=(const EventLoop&) = delete;

    bool post(Task task) { return m_inbox->post(std::move(task)); }
    const std::shared_ptr<Inbox>& inbox() const { return m_inbox; }

    /// An exception that left the thread would end the process, so it is logged and forgotten.
    template<class Work>
    static void runSafely(const Work& work)
    {
        try {
            work();
        } catch (const std::exception& error) {
            QOR_ERROR("a fault in the transport: {}", error.what());
        }
    }

    lws_context* context() const { return m_context; }
    lws_vhost* host() const { return m_host; }

private:
    void run();

    const std::shared_ptr<Inbox> m_inbox = std::make_shared<Inbox>();
    const std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> m_tls;
    lws_context* m_context = nullptr;
    lws_vhost* m_host = nullptr;
    bool m_ended = false; ///< the loop's thread only
    std::thread m_thread;
};

/// Runs an action once, after a delay. Used on the loop's thread only.
class LoopTimer
{
public:
    explicit LoopTimer(EventLoop& loop);
    ~LoopTimer() { stop(); }
    LoopTimer(const LoopTimer&) = delete;
    LoopTimer& operator=(const LoopTimer&) = delete;

    /// Takes the place of an action that is still to come.
    void start(std::chrono::milliseconds delay, std::function<void()> action);
    void stop();
    /// Whether an action is to come within this time.
    bool isDueWithin(std::chrono::milliseconds time) const;

private:
    struct Entry
    {
        lws_sorted_usec_list_t place; ///< the first member, from which the callback finds the entry
        LoopTimer* timer;
    };
    static void onTime(lws_sorted_usec_list_t* place);

    EventLoop& m_loop;
    Entry m_entry{};
    std::function<void()> m_action;
};

} // namespace Transport
