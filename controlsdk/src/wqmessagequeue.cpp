#include "wqmessagequeue.h"

bool WqMessageQueue::SendMsg(const std::string& msg)
{
    const std::lock_guard lock(m_mutex);
    if (m_isClosed) {
        return false;
    }
    m_messages.push_back(msg);
    m_changed.notify_one();
    return true;
}

bool WqMessageQueue::RecvMsg(std::string& msg)
{
    std::unique_lock lock(m_mutex);
    m_changed.wait(lock, [this] { return m_isClosed || !m_messages.empty(); });
    if (m_isClosed) {
        return false;
    }
    msg = std::move(m_messages.front());
    m_messages.pop_front();
    return true;
}

void WqMessageQueue::close()
{
    const std::lock_guard lock(m_mutex);
    m_isClosed = true;
    m_messages.clear();
    m_changed.notify_all();
}
