#pragma once

#include <algorithm>
#include <atomic>
#include <chrono>
#include <future>

namespace Transport {

/// The patience of a call that waits for the network on its caller's thread: it ends after its limit, or when the
/// transport stops.
class BlockingCall
{
public:
    using Clock = std::chrono::steady_clock;

    explicit BlockingCall(std::chrono::milliseconds limit)
        : m_end(Clock::now() + limit)
    {
    }

    bool isOver() const { return m_stops != s_stops || Clock::now() >= m_end; }

    /// How long to sleep before asking isOver() again.
    std::chrono::milliseconds slice() const
    {
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(m_end - Clock::now());
        return std::clamp(left, std::chrono::milliseconds(0), std::chrono::milliseconds(50));
    }

    /// Whether the result came in time.
    template<class Result>
    bool wait(const std::future<Result>& result) const
    {
        while (!isOver()) {
            if (result.wait_for(slice()) == std::future_status::ready) {
                return true;
            }
        }
        return false;
    }

    /// Ends the calls that wait now, not those made later.
    static void endAll() { ++s_stops; }

private:
    inline static std::atomic<unsigned> s_stops = 0;
    const unsigned m_stops = s_stops;
    const Clock::time_point m_end;
};

} // namespace Transport
