#include "timermanager.h"

#include "xtimer.h"

using Qor::Utils::XTimer;
using std::chrono::milliseconds;

namespace timer {

manager::manager(Gate& gate)
    : m_gate(gate)
{
}

Id manager::timeout(Callback callback, milliseconds delay)
{
    return repeat(std::move(callback), delay, 1);
}

Id manager::interval(Callback callback, milliseconds period)
{
    return period.count() > 0 ? add(std::move(callback), period, ENDLESS) : NONE;
}

Id manager::repeat(Callback callback, milliseconds period, int count)
{
    return count > 0 ? add(std::move(callback), period, count) : NONE;
}

void manager::cancel(Id id)
{
    const Gate::Event event(m_gate);
    if (const auto found = m_timers.find(id); found != m_timers.end()) {
        XTimer::cancel_timer_task(found->second.task);
        m_timers.erase(found);
    }
}

void manager::cancelAll()
{
    const Gate::Event event(m_gate);
    while (!m_timers.empty()) {
        cancel(m_timers.begin()->first);
    }
}

bool manager::empty()
{
    const Gate::Event event(m_gate);
    return m_timers.empty();
}

Id manager::add(Callback callback, milliseconds period, int runs)
{
    const Gate::Event event(m_gate);
    const Id id = ++m_lastId;
    const auto task = schedule(id, period);
    if (task == 0) { // the library is stopped
        return NONE;
    }
    m_timers.emplace(id, Timer{std::move(callback), period, runs, task});
    return id;
}

std::uint64_t manager::schedule(Id id, milliseconds delay)
{
    return XTimer::add_timer_task(delay.count(), [this, id](const std::string&) { run(id); });
}

void manager::run(Id id)
{
    const Gate::Event event(m_gate);
    const auto found = m_timers.find(id);
    if (found == m_timers.end()) {
        return;
    }
    Timer& timer = found->second;
    const Callback callback = timer.callback;
    if (timer.runsLeft != ENDLESS && --timer.runsLeft == 0) {
        m_timers.erase(found);
    } else {
        timer.task = schedule(id, timer.period);
    }
    callback();
}

} // namespace timer
