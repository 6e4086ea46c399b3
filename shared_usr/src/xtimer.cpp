/*
 * Runs delayed tasks one after another on a single thread, which the first added task starts.
 * Callers put tasks into a queue that the thread shares, and the mutex guards the pointer to that
 * queue and the thread. After stop() there is no queue and new tasks are refused with 0 until
 * start() makes another.
 */
#include "xtimer.h"

#include "delayedqueue.h"
#include "qorlogger.h"

#include <memory>
#include <thread>

namespace Qor::Utils {

namespace {

struct TimerTask
{
    XTimer::Function function;
    std::string argument;
    TimerTaskType type = TIMER_TASK_DEFAULT;
};

using Queue = DelayedQueue<TimerTask>;

struct Timer
{
    std::mutex mutex;
    std::shared_ptr<Queue> queue = std::make_shared<Queue>();
    std::thread thread;
};

// A task may still run while the process ends, so the timer is never destroyed.
Timer& timer()
{
    static auto* instance = new Timer;
    return *instance;
}

void run(const std::shared_ptr<Queue>& queue)
{
    TimerTask task;
    while (queue->take(task)) {
        try {
            task.function(task.argument);
        } catch (const std::exception& error) {
            QOR_ERROR("a timer task failed: {}", error.what());
        }
        // Frees what the task captured now, not when the next one is due.
        task = {};
    }
}

// The copy keeps the queue alive if stop() drops it meanwhile, and lets callers use it without
// holding the timer's mutex.
std::shared_ptr<Queue> currentQueue()
{
    const std::lock_guard lock(timer().mutex);
    return timer().queue;
}

} // namespace

std::uint64_t XTimer::add_timer_task(std::int64_t delay, Function function, const std::string& argument,
                                     TimerTaskType type)
{
    auto& self = timer();
    const std::lock_guard lock(self.mutex);
    if (!self.queue) {
        return 0;
    }
    if (!self.thread.joinable()) {
        self.thread = std::thread(run, self.queue);
    }
    return self.queue->put({std::move(function), argument, type}, DQClock::now() + std::chrono::milliseconds(delay));
}

void XTimer::cancel_timer_task(std::uint64_t id)
{
    if (const auto queue = currentQueue()) {
        queue->cancel_task(id);
    }
}

void XTimer::clear_task_by_type(TimerTaskType type)
{
    if (const auto queue = currentQueue()) {
        queue->remove([type](const DQTask<TimerTask>& entry) { return entry.task.type == type; });
    }
}

void XTimer::stop()
{
    auto& self = timer();
    std::thread thread;
    {
        const std::lock_guard lock(self.mutex);
        if (self.queue) {
            self.queue->stop();
        }
        self.queue.reset();
        // Taken out so that the join happens without the mutex; a running task that adds or
        // cancels another would otherwise wait for stop() while stop() waits for it.
        thread = std::move(self.thread);
    }
    if (thread.joinable() && thread.get_id() != std::this_thread::get_id()) {
        thread.join();
    } else if (thread.joinable()) {
        // A task that calls stop() runs on this very thread and can't join it.
        thread.detach();
    }
}

void XTimer::start()
{
    const std::lock_guard lock(timer().mutex);
    if (!timer().queue) {
        timer().queue = std::make_shared<Queue>();
    }
}

} // namespace Qor::Utils
