// From nothing to "a meeting can start", and the way back, against the local service.
#include "client.h"
#include "localservice.h"
#include "support/benchmarks.h"

#include <filesystem>

namespace {

void startUpToReady(benchmark::State& state)
{
    static LocalService service; // the engine keeps the first server that it was given
    std::string folder = std::filesystem::temp_directory_path() / "bench-XXXXXX";
    Client client(service.address(), mkdtemp(folder.data()));
    for (auto _ : state) {
        if (!client.becomeReady()) {
            state.SkipWithError("never ready");
            break;
        }
        state.PauseTiming();
        client.manager.deinit();
        client.forget();
        state.ResumeTiming();
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(startUpToReady)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

int main(int argc, char** argv)
{
    return runBenchmarks(argc, argv);
}
