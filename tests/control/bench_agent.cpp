/*
 * Measures how the agent copes with a participant list of 250, 1000 or 4000 people, up to the
 * laid-out gallery. Meeting borrows the engine and the SDK from the test fixture Calls, but is
 * constructed directly and never run as a test.
 */
#include "ccmanager_internal.h"
#include "controltest.h"
#include "qorlogger.h"
#include "qvagent.h"
#include "support/benchmarks.h"

using namespace QORCLOUD;

namespace {

class Meeting : public Calls
{
public:
    /// Takes the server's list of so many people, whom the agent doesn't know, and lays out a full gallery.
    void measure(benchmark::State& state)
    {
        getQorLoggerInstance()->set_level(spdlog::level::off);
        sdk->setVideoContainerHandle(this, 0, CONF::Render_Participants, 25);
        enter();
        const auto few = engine.attendees;
        auto everybody = few;
        json endpoints = json::array();
        // Counts from 3, so 250 people mean 248 new entries, added to those who are already in
        // `few`.
        for (int i = 3; i <= state.range(); ++i) {
            const auto id = std::to_string(i);
            everybody[id].userid = id;
            endpoints.push_back({{"externalGuid", id}, {"deviceId", "d" + id}, {"userId", "u" + id}});
        }
        for ([[maybe_unused]] auto round : state) {
            const Gate::Event event(sdk->gate);
            // Going back to `few` and joining anew makes the others unknown to the agent again.
            // This reset is part of the measured time.
            engine.attendees = few;
            sdk->getQVAgent()->leaveConference();
            sdk->getQVAgent()->avInMeeting("c1", "1", "d1", "u1");
            engine.attendees = everybody;
            sdk->getQVAgent()->qorcloudEPListResponse(endpoints);
            sdk->noticeVideoWindowSizeChanged({0, 0, 1920, 1080}, 1, 0);
        }
        state.counters["tiles"] = double(engine.tiles.size());
    }

private:
    // GoogleTest declares this pure virtual; without it no Meeting could be constructed.
    void TestBody() override {}
};

void listAndGallery(benchmark::State& state)
{
    Meeting().measure(state);
}

} // namespace

BENCHMARK(listAndGallery)->Arg(250)->Arg(1000)->Arg(4000)->Unit(benchmark::kMillisecond);
int main(int argc, char** argv)
{
    return runBenchmarks(argc, argv);
}
