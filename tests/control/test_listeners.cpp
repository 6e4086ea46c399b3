/*
 * Drives a ListenerSlot from two threads. Taking the listener away has to wait for a call still
 * running on another thread, yet must not block when it is done from inside a call. The last test
 * covers pausing and listeners that throw.
 */
#include "listenerslot.h"

#include <future>
#include <gtest/gtest.h>

using namespace std::chrono_literals;

namespace {

struct Listener
{
    std::atomic<int> calls{0};
};

TEST(ListenerSlot, waitsForRunningCallsOfOtherThreads)
{
    ListenerSlot<Listener> slot;
    auto listener = std::make_unique<Listener>();
    slot.set(listener.get());
    std::promise<void> entered;
    std::promise<void> leave;
    std::thread caller([&] {
        slot.call([&](Listener& called) {
            entered.set_value();
            // Holds the call open until the main thread lets it go, so the removal below is sure
            // to meet a running call.
            leave.get_future().wait();
            ++called.calls;
        });
    });
    entered.get_future().wait();
    auto removal = std::async(std::launch::async, [&] {
        slot.set(nullptr);
        const int calls = listener->calls;
        listener.reset(); // the call would use freed memory
        return calls;
    });
    EXPECT_EQ(removal.wait_for(20ms), std::future_status::timeout);
    leave.set_value();
    // The value 1 shows that set(nullptr) returned after the increment, not before it.
    EXPECT_EQ(removal.get(), 1);
    caller.join();
    EXPECT_FALSE(slot.call([](Listener&) {}));
}

TEST(ListenerSlot, canBeChangedFromItsOwnCalls)
{
    ListenerSlot<Listener> slot;
    Listener listener;
    slot.set(&listener);
    std::atomic<int> inside{0};
    // Two calls that take the listener away must not wait for each other.
    const auto call = [&] {
        slot.call([&](Listener&) {
            ++inside;
            // Neither call removes the listener before both are inside.
            while (inside < 2) {
                std::this_thread::yield();
            }
            slot.set(nullptr);
        });
    };
    std::thread other(call);
    call();
    other.join();
}

TEST(ListenerSlot, keepsItsListenerWhilePaused)
{
    ListenerSlot<Listener> slot;
    Listener listener;
    slot.set(&listener);
    const auto count = [](Listener& called) {
        ++called.calls;
        throw std::runtime_error("listeners may fail");
    };
    slot.pause();
    EXPECT_FALSE(slot.call(count));
    slot.resume();
    // The exception stays inside call(), and the result is still true because a listener was
    // there.
    EXPECT_TRUE(slot.call(count));
    EXPECT_EQ(listener.calls, 1);
}

} // namespace
