#pragma once

#include <thread>

namespace QORCLOUD::IM {

/// Waits for the thread's end, unless it is the caller's own: that one ends by itself once it has returned from here.
inline void endThread(std::thread& thread)
{
    if (thread.get_id() == std::this_thread::get_id()) {
        thread.detach();
    } else if (thread.joinable()) {
        thread.join();
    }
}

} // namespace QORCLOUD::IM
