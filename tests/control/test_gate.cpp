/*
 * Tests the gate, which lets one event through at a time and sends messages after it in the order
 * of the events, and the timers that run behind it.
 */
#include "doubles.h"
#include "timermanager.h"
#include "xtimer.h"

#include <numeric>
#include <thread>

using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

TEST(Gate, messagesLeaveInTheOrderOfTheirEventsAndMayStartNewOnes)
{
    Gate gate;
    int next = 0;
    std::vector<int> told;
    const std::function<void(bool)> happen = [&](bool isFollowed) {
        const Gate::Event event(gate);
        // The values are copied because another thread may deliver the message after this call has
        // returned. The number is taken inside the event, so it needs no lock.
        gate.afterwards([&, isFollowed, number = next++] {
            if (isFollowed) {
                std::thread(happen, false).join(); // would wait for ever at a closed gate
            }
            told.push_back(number);
        });
    };
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([&] {
            for (int count = 0; count < 99; ++count) {
                happen(count == 0);
            }
        });
    }
    for (auto& thread : threads) {
        thread.join();
    }
    // Four threads make 99 events each, and the first message of each thread starts one more: 4 *
    // 99 + 4 = 400.
    std::vector<int> expected(400);
    std::iota(expected.begin(), expected.end(), 0);
    EXPECT_EQ(told, expected);
}

TEST(Timers, runAsOftenAsAskedAndNeverOnceCancelled)
{
    Qor::Utils::XTimer::start();
    Gate gate;
    timer::manager timers(gate);
    Record runs;
    timer::Id endless = timer::NONE;
    int ticks = 0;
    {
        const Gate::Event event(gate);
        // The open event keeps even a 0 ms timer from running before it is cancelled.
        timers.cancel(timers.timeout([&] { runs.add("cancelled"); }, 0ms));
        EXPECT_EQ(timers.repeat([&] { runs.add("never"); }, 0ms, 0), timer::NONE);
        timers.repeat([&] { runs.add("twice"); }, 0ms, 2);
        endless = timers.interval(
            [&] {
                if (++ticks == 3) {
                    timers.cancel(endless);
                    runs.add("third");
                }
            },
            1ms);
    }
    EXPECT_TRUE(runs.waitFor("third"));
    // Stopped first, so that no late tick can change the lines under comparison.
    Qor::Utils::XTimer::stop();
    EXPECT_THAT(runs.lines(), ElementsAre("twice", "twice", "third"));
    EXPECT_TRUE(timers.empty());
}

} // namespace
