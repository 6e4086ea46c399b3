#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <string>

namespace Qor::Utils {

/// Tags tasks for clear_task_by_type().
enum TimerTaskType { TIMER_TASK_DEFAULT = 0, TIMER_TASK_RECONNECT, TIMER_TASK_LOGIN, TIMER_TASK_KEEPALIVE };

/// One-shot tasks, run one after another on one thread. Every library that links this has a timer of its own.
class XTimer
{
public:
    using Function = std::function<void(const std::string&)>;

    /// Runs function(argument) after the delay in milliseconds. Returns the task's id, or 0 after stop().
    static std::uint64_t add_timer_task(std::int64_t delay, Function function, const std::string& argument = {},
                                        TimerTaskType type = TIMER_TASK_DEFAULT);
    static void cancel_timer_task(std::uint64_t id);
    static void clear_task_by_type(TimerTaskType type);

    /// Drops what is pending and waits for a running task (unless called by one). start() makes the timer usable again.
    static void stop();
    static void start();
};

/// One task of the timer that is put off again and again. Its owner guards it.
class Alarm
{
public:
    explicit Alarm(std::function<void()> ring)
        : m_ring(std::move(ring))
    {
    }

    /// In place of the time that was set before. Never early, so that what is due then really is.
    void set(std::chrono::steady_clock::duration delay)
    {
        XTimer::cancel_timer_task(m_task);
        m_task = XTimer::add_timer_task(std::chrono::ceil<std::chrono::milliseconds>(delay).count(),
                                        [this](const std::string&) { m_ring(); });
    }

private:
    const std::function<void()> m_ring;
    std::uint64_t m_task = 0;
};

} // namespace Qor::Utils
