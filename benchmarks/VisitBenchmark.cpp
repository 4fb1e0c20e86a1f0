#include "benchmarks/support/WatchedPlayer.h"

#include <benchmark/benchmark.h>

#include <algorithm>

namespace Com::Velquor::Corvane {
namespace {

constexpr double Hitch = 8; // milliseconds

struct Visitor : WatchedPlayer {
    // Plays each outcome once, at the usual speed.
    void PlayAll() {
        SetTurbo(false);
        for (const Server::Outcome& outcome : Plan().outcomes) {
            if (!ComesInAnySpin(outcome)) continue;
            SetCoins(StartCoins);
            PlayOutcome(outcome.name);
            StepSeconds(2);
        }
    }
};

void VisitOf(benchmark::State& state, const std::string& title) {
    for (auto _ : state) {
        Visitor visitor;
        visitor.Enter(title);
        visitor.watch.Restart();
        visitor.PlayAll();
        state.counters["worst_ms"] = visitor.watch.Worst();
        state.counters["median_ms"] = visitor.watch.Median();
        state.counters["hitches"] = visitor.watch.CountAbove(Hitch);
        state.counters["frames"] = visitor.watch.frames.Count();
    }
}

// Measures the time from the tap on a machine until it can spin, with its bundle already on the disk. Each frame counts as at least
// `Clock::FrameSeconds`, since a real one never takes less.
void Entering(benchmark::State& state) {
    Visitor visitor;
    const auto enter = [&] { Play("enter SavannaHunt \n wait for spinButton"); };
    enter();
    for (auto _ : state) {
        state.PauseTiming();
        Play("leave \n wait 2s");
        visitor.watch.Restart();
        state.ResumeTiming();
        enter();
        double seconds = 0;
        for (const double frame : visitor.watch.frames) seconds += std::max(frame / 1e3, Clock::FrameSeconds);
        state.SetIterationTime(seconds);
    }
}

BENCHMARK(Entering)->Name("Visit/enter")->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(VisitOf, SavannaHunt, "SavannaHunt")->Name("Visit/SavannaHunt")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(VisitOf, UndeadEmpress, "UndeadEmpress")->Name("Visit/UndeadEmpress")->Iterations(1)->Unit(benchmark::kMillisecond);

}
}
