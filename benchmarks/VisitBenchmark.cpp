#include "benchmarks/support/WatchedPlayer.h"
#include "engine/core/text/Format.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>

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
// `Clock::FrameSeconds`, since a real one never takes less. Also tells the longest frame, and fails if it takes more than `limit`
// milliseconds. That is the longest one of the smoothest visit, as a busy computer slows single frames.
void Entering(benchmark::State& state, const std::string& title, double limit) {
    Visitor visitor;
    const auto enter = [&] { Play(Format("enter {0} \n wait for spinButton", title)); };
    double longest = HUGE_VAL;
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
        longest = std::min(longest, visitor.watch.Worst());
    }
    state.counters["longest_ms"] = longest;
    if (longest > limit) state.SkipWithError(Format("a frame takes {0:0} ms, and not at most {1}", longest, limit).c_str());
}

BENCHMARK_CAPTURE(Entering, SavannaHunt, "SavannaHunt", 15)
    ->Name("Visit/enter/SavannaHunt")
    ->Iterations(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Entering, TaikoStack, "TaikoStack", 30)
    ->Name("Visit/enter/TaikoStack")
    ->Iterations(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(VisitOf, SavannaHunt, "SavannaHunt")->Name("Visit/SavannaHunt")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(VisitOf, UndeadEmpress, "UndeadEmpress")->Name("Visit/UndeadEmpress")->Iterations(1)->Unit(benchmark::kMillisecond);

}
}
