#pragma once

#include <atomic>

namespace QORCLOUD {

/// Lets what blocks end early when the SDK is stopped: make one at the start, and ask it now and then.
class StopWatcher
{
public:
    bool stopped() const { return count() != m_atStart; }

    static void stopAll() { ++count(); }

private:
    static std::atomic<unsigned>& count()
    {
        static std::atomic<unsigned> stops{0};
        return stops;
    }

    unsigned m_atStart = count();
};

} // namespace QORCLOUD
