#pragma once

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <mutex>
#include <vector>

namespace Qor::Utils {

/// The monotonic clock: a clock set back must not hold every time-out up.
using DQClock = std::chrono::steady_clock;

template<typename Task>
struct DQTask
{
    std::uint64_t id;
    Task task;
    DQClock::time_point due;
};

/// Tasks in the order of their due times, taken by one or several threads.
template<typename Task>
class DelayedQueue
{
public:
    /// Returns the task's id, which no other task of any such queue ever gets, or 0 when the queue is stopped.
    std::uint64_t put(Task task, DQClock::time_point due)
    {
        const std::lock_guard lock(m_mutex);
        if (m_stopped) {
            return 0;
        }
        const auto later = [](const DQTask<Task>& entry, DQClock::time_point time) { return entry.due > time; };
        // Latest first, so the earliest is at the back; among equals the first put is taken first.
        const auto place = std::lower_bound(m_tasks.begin(), m_tasks.end(), due, later);
        const std::uint64_t id = ++s_lastId;
        m_tasks.insert(place, {id, std::move(task), due});
        m_changed.notify_one();
        return id;
    }

    /// Waits until the earliest task is due and moves it out; false when the queue is stopped.
    bool take(Task& task)
    {
        std::unique_lock lock(m_mutex);
        while (!m_stopped) {
            if (m_tasks.empty()) {
                m_changed.wait(lock);
            } else if (const auto due = m_tasks.back().due; DQClock::now() < due) {
                m_changed.wait_until(lock, due);
            } else {
                task = std::move(m_tasks.back().task);
                m_tasks.pop_back();
                return true;
            }
        }
        return false;
    }

    void cancel_task(std::uint64_t id)
    {
        remove([id](const DQTask<Task>& entry) { return entry.id == id; });
    }

    template<typename Condition>
    void remove(Condition condition)
    {
        const std::lock_guard lock(m_mutex);
        m_tasks.erase(std::remove_if(m_tasks.begin(), m_tasks.end(), condition), m_tasks.end());
    }

    void clear()
    {
        const std::lock_guard lock(m_mutex);
        m_tasks.clear();
        m_changed.notify_all();
    }

    /// Ends every take() and refuses further tasks.
    void stop()
    {
        const std::lock_guard lock(m_mutex);
        m_stopped = true;
        m_tasks.clear();
        m_changed.notify_all();
    }

private:
    static inline std::atomic<std::uint64_t> s_lastId{0};

    std::vector<DQTask<Task>> m_tasks;
    std::condition_variable m_changed;
    bool m_stopped = false;
    std::mutex m_mutex;
};

} // namespace Qor::Utils
