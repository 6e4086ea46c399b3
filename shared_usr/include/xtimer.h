#pragma once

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

    /// Runs function(argument) after the delay in milliseconds. Returns the task's id, from 1, or 0 after stop().
    static std::uint64_t add_timer_task(std::int64_t delay, Function function, const std::string& argument = {},
                                        TimerTaskType type = TIMER_TASK_DEFAULT);
    static void cancel_timer_task(std::uint64_t id);
    static void clear_task_by_type(TimerTaskType type);

    /// Drops what is pending and waits for a running task (unless called by one). start() makes the timer usable again.
    static void stop();
    static void start();
};

} // namespace Qor::Utils
