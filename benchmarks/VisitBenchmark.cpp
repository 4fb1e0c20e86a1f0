#include "benchmarks/support/FrameWatch.h"
#include "tests/support/MachineFixture.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Corvane {
namespace {

constexpr double Hitch = 8; // milliseconds

// A player who sees each outcome of a machine once, at the usual speed, in a 1920 x 1080 window.
struct Visitor : MachineFixture {
    Visitor() { SetUp(); }
    ~Visitor() override { TearDown(); }
    void TestBody() override {}

    void PlayAll() {
        SetTurbo(false);
        for (const Server::Outcome& outcome : Plan().outcomes) {
            if (!outcome.in.empty() || !outcome.after.empty() || outcome.sideBet || outcome.name.starts_with("buy")) continue;
            SetCoins(StartCoins);
            PlayOutcome(outcome.name);
            StepSeconds(2);
        }
    }

    Window window{{.isOffScreen = true}};
    FrameWatch watch{window, TestBackend::HostName};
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

BENCHMARK_CAPTURE(VisitOf, SavannaHunt, "SavannaHunt")->Name("Visit/SavannaHunt")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(VisitOf, UndeadEmpress, "UndeadEmpress")->Name("Visit/UndeadEmpress")->Iterations(1)->Unit(benchmark::kMillisecond);

}
}
