#include "benchmarks/economy/MachineOdds.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

int main(int argc, char** argv) {
    // For a software device that is told to draw nothing, by GALLIUM_NOOP=1. A thread of its driver would take our vertices for a buffer of
    // its own then, and write into the heap behind them.
    setenv("GALLIUM_THREAD", "0", false);
    Com::Velquor::Server::RegisterMachineOdds();
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
