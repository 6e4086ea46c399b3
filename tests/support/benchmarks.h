#pragma once

#include "figures.h"

#include <benchmark/benchmark.h>

/// What BENCHMARK_MAIN does, but for the log.
inline int runBenchmarks(int argc, char** argv)
{
    benchmark::Initialize(&argc, argv);
    benchmark::ConsoleReporter reporter(benchmark::ConsoleReporter::OO_Tabular);
    reporter.SetOutputStream(&figures());
    benchmark::RunSpecifiedBenchmarks(&reporter);
    return 0;
}
