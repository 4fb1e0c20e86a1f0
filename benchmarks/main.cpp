#include "benchmarks/economy/MachineOdds.h"

#include <benchmark/benchmark.h>

int main(int argc, char** argv) {
    Com::Velquor::Server::RegisterMachineOdds();
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
