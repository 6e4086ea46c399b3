/*
 * Holds deferred calls in a deque behind a mutex; append adds at the back, and runTask takes one
 * from the front and logs a standard exception instead of passing it on.
 */
#include "fntaskqueue.h"

#include "qorlogger.h"

// Never destroyed, since engine calls are made until the process ends.
FnTaskQueue* FnTaskQueue::getInstance()
{
    static auto* instance = new FnTaskQueue;
    return instance;
}

void FnTaskQueue::append(std::function<void()> task)
{
    const std::lock_guard lock(m_mutex);
    m_tasks.push_back(std::move(task));
}

void FnTaskQueue::runTask()
{
    std::function<void()> task;
    {
        const std::lock_guard lock(m_mutex);
        if (m_tasks.empty()) {
            return;
        }
        // Moved out under the lock but run after its release, so a task may append others without
        // a deadlock.
        task = std::move(m_tasks.front());
        m_tasks.pop_front();
    }
    try {
        task();
    } catch (const std::exception& error) {
        QOR_ERROR("a queued engine call failed: {}", error.what());
    }
}

std::size_t FnTaskQueue::size()
{
    const std::lock_guard lock(m_mutex);
    return m_tasks.size();
}

void FnTaskQueue::clear()
{
    const std::lock_guard lock(m_mutex);
    m_tasks.clear();
}
