// How long a user waits for his meeting, over the real libraries and the local service.
#include "client.h"
#include "conferences.h"
#include "localservice.h"
#include "support/benchmarks.h"

#include <filesystem>
#include <unistd.h>

static void fromStartToConnected(benchmark::State& state)
{
    // The process id keeps the folders of simultaneous runs apart.
    const auto folder = std::filesystem::temp_directory_path() / ("bench-call-" + std::to_string(getpid()));
    LocalService service;
    nlohmann::json start;
    service.run([&](State& all) { start["conferenceDialNumber"] = all.part<Conferences>().all.at("c-review").number; });
    {
        Client anna(service.address(), folder);
        if (!anna.becomeReady()) {
            state.SkipWithError("not signed in");
        }
        for (auto _ : state) {
            // Only the time from this command to the connected call counts; leaving again happens
            // while the clock is paused.
            anna.manager.sendCommand("CONF", "startconf", start.dump());
            if (!anna.waitFor("AV onCallConnected")) {
                state.SkipWithError("not connected");
                break;
            }
            state.PauseTiming();
            anna.manager.sendCommand("CONF", "leaveconf", "{}");
            anna.waitFor("AV onCallEnd");
            anna.forget();
            state.ResumeTiming();
        }
    }
    std::filesystem::remove_all(folder);
}
// Real time is measured because the user's wait is mostly idle, which processor time wouldn't
// show. The fixed 20 rounds keep the number of calls independent of their speed.
BENCHMARK(fromStartToConnected)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(20);

int main(int argc, char** argv)
{
    return runBenchmarks(argc, argv);
}
