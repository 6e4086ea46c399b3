#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>

/// Hands texts to one receiver, oldest first. Senders never wait.
class WqMessageQueue
{
public:
    void SendMsg(const std::string& message)
    {
        const std::lock_guard lock(m_mutex);
        m_messages.push_back(message);
        m_changed.notify_one();
    }

    /// Waits for a message; false once the queue is closed.
    bool RecvMsg(std::string& message)
    {
        std::unique_lock lock(m_mutex);
        m_changed.wait(lock, [this] { return m_closed || !m_messages.empty(); });
        if (m_closed) {
            return false;
        }
        message = std::move(m_messages.front());
        m_messages.pop_front();
        return true;
    }

    void close()
    {
        const std::lock_guard lock(m_mutex);
        m_closed = true;
        m_changed.notify_one();
    }

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::string> m_messages;
    bool m_closed = false;
};
