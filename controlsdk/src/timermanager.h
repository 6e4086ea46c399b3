#pragma once

#include "gate.h"

#include <chrono>
#include <cstdint>
#include <map>

namespace timer {

using Id = std::uint64_t;
constexpr Id NONE = 0;

/// Timers on the library's task thread, which sleeps while none is due. Each run of a callback is an event of the gate,
/// so a timer that was cancelled never runs, and a callback may add and cancel timers.
class manager
{
public:
    using Callback = std::function<void()>;

    explicit manager(Gate& gate);

    Id timeout(Callback callback, std::chrono::milliseconds delay);
    /// Until it is cancelled. NONE for a period that isn't positive.
    Id interval(Callback callback, std::chrono::milliseconds period);
    /// NONE for a count that isn't positive.
    Id repeat(Callback callback, std::chrono::milliseconds period, int count);

    /// Does nothing for NONE and for a timer that is over.
    void cancel(Id id);
    void cancelAll();
    bool empty();

private:
    static constexpr int ENDLESS = -1;

    struct Timer
    {
        Callback callback;
        std::chrono::milliseconds period;
        int runsLeft;
        std::uint64_t task;
    };

    Id add(Callback callback, std::chrono::milliseconds period, int runs);
    std::uint64_t schedule(Id id, std::chrono::milliseconds delay);
    void run(Id id);

    Gate& m_gate;
    std::map<Id, Timer> m_timers;
    Id m_lastId = NONE;
};

} // namespace timer
