#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>

/// Texts for a thread that sleeps while there are none. Senders never wait for it.
class WqMessageQueue
{
public:
    /// False while the queue is closed.
    bool SendMsg(const std::string& msg);
    /// Waits for the oldest text; false once the queue is closed.
    bool RecvMsg(std::string& msg);

    /// Drops what waits and wakes the receiver, for good.
    void close();

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::string> m_messages;
    bool m_isClosed = false;
};
