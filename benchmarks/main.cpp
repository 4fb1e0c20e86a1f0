#include "benchmarks/economy/MachineOdds.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

int main(int argc, char** argv) {
    // With GALLIUM_NOOP=1, the software graphics driver draws nothing. If it had a thread of its own, that thread would then write past the
    // end of our vertex data.
    setenv("GALLIUM_THREAD", "0", false);
    Com::Velquor::Server::RegisterMachineOdds();
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
