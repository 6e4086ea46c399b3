#pragma once

#include "qorlogger.h"

#include <algorithm>
#include <condition_variable>
#include <list>
#include <mutex>
#include <thread>

/// Holds one listener that belongs to somebody else. The listener is called without any lock, by several threads at a
/// time, but isn't used any more once it has been taken away.
template<typename Listener>
class ListenerSlot
{
public:
    /// Once this returns, no call to the former listener is running, unless the caller is that call.
    void set(Listener* listener)
    {
        std::unique_lock lock(m_mutex);
        m_listener = listener;
        waitForOutdatedCalls(lock);
    }

    /// Keeps the listener, but doesn't call it until resume(). Waits as set() does.
    void pause()
    {
        std::unique_lock lock(m_mutex);
        m_paused = true;
        waitForOutdatedCalls(lock);
    }

    void resume()
    {
        const std::lock_guard lock(m_mutex);
        m_paused = false;
    }

    /// Returns false when there is nobody to call.
    template<typename Function>
    bool call(Function function)
    {
        std::unique_lock lock(m_mutex);
        if (!m_listener || m_paused) {
            return false;
        }
        const auto running = m_running.insert(m_running.end(), {m_listener, std::this_thread::get_id(), false});
        lock.unlock();
        try {
            function(*running->listener);
        } catch (const std::exception& error) {
            QOR_ERROR("a listener failed: {}", error.what());
        }
        lock.lock();
        m_running.erase(running);
        m_ended.notify_all();
        return true;
    }

private:
    struct Call
    {
        Listener* listener;
        std::thread::id thread;
        bool waiting; // for other calls to end: two such calls must not wait for each other
    };

    void waitForOutdatedCalls(std::unique_lock<std::mutex>& lock)
    {
        markOwnCalls(true);
        m_ended.notify_all();
        m_ended.wait(lock, [this] {
            return std::none_of(m_running.begin(), m_running.end(), [this](const Call& call) {
                return !call.waiting && (m_paused || call.listener != m_listener);
            });
        });
        markOwnCalls(false);
    }

    void markOwnCalls(bool waiting)
    {
        for (auto& call : m_running) {
            if (call.thread == std::this_thread::get_id()) {
                call.waiting = waiting;
            }
        }
    }

    std::mutex m_mutex;
    std::condition_variable m_ended;
    std::list<Call> m_running;
    Listener* m_listener = nullptr;
    bool m_paused = false;
};
