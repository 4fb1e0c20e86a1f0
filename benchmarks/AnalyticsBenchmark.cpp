/*
 * Measures how long it takes to record one auto-spin selection while the Adjust, Rudder and
 * Facebook parts are switched on.
 */
#include "tests/game/analytics/AnalyticsTest.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Corvane {
namespace {

// The empty `TestBody` lets the benchmark create the test fixture itself, outside a test run.
struct Reporter : AnalyticsTest {
    void TestBody() override {}
};

void Event(benchmark::State& state) {
    const Reporter reporter;
    const auto analytics = CorvaneAnalyticsManager::CreateAndRegister();
    analytics->AppendAdjustManager();
    analytics->ToggleRudderManager(true);
    analytics->AppendFacebook();

    for (auto _ : state) analytics->RecordAutoSpinSelection("ScorchPepper", GameOf("ScorchPepper"), 25, 50'000, 3, 1000);
    // Checked after the loop, so that it adds nothing to the measured time.
    if (!reporter.Errors().IsEmpty()) state.SkipWithError(reporter.Errors().First().c_str());
}
BENCHMARK(Event)->Name("Analytics/event")->Unit(benchmark::kMicrosecond);

}
}
