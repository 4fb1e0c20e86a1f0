#include "benchmarks/support/Memory.h"
#include "engine/platform/Window.h"
#include "engine/render/DrawList.h"
#include "engine/ui/graphics/Painter.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "tests/support/GameTest.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Corvane {
namespace {

// The real game in a 1920 x 1080 window, with a five-reel machine on endless auto spin.
class AutoSpinningGame : public UnstartedGameTest {
public:
    AutoSpinningGame() {
        Start();
        GiveCoins(100'000'000);
        GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, [this] { areReelsTurning = true; }});
        GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, [this] { areReelsTurning = false; }});
        Play("enter SavannaHunt \n wait machine \n wait idle \n hold spinButton 1s \n wait 1s \n tap infiniteSpinsButton");
        // The first spins fill the pools and load glyphs and sounds, so they aren't measured.
        StepSeconds(20);
        window.Present();
    }

    Window window{{.isOffScreen = true}};
    bool areReelsTurning = false;

private:
    void TestBody() override {}
};

// Measures each frame in which reels turn, except the graphics device's work. The few frames with a request or a reply always allocate
// memory; `median_allocations` shows whether the usual frame does.
void SpinningMachine(benchmark::State& state) {
    AutoSpinningGame game;
    List<std::int64_t> allocations;
    allocations.Reserve(int(state.max_iterations));
    for (auto _ : state) {
        const std::int64_t before = Memory::AllocationCount();
        game.Step();
        allocations.Add(Memory::AllocationCount() - before);
        state.PauseTiming();
        game.window.Present();
        if (!game.StepUntil([&] { return game.areReelsTurning; }, 300)) state.SkipWithError("the machine has stopped spinning");
        state.ResumeTiming();
    }
    if (!game.Errors().IsEmpty()) state.SkipWithError(game.Errors().First().c_str());
    if (state.error_occurred()) return;

    allocations.Sort();
    state.counters["median_allocations"] = double(allocations[allocations.Count() / 2]);
    state.counters["frames_that_allocate"] = allocations.Count([](std::int64_t count) { return count > 0; }) / double(allocations.Count());
    state.counters["quads"] = Painter::LastDrawList().QuadCount();
    state.counters["batches"] = double(Painter::LastDrawList().Batches().size());
}

BENCHMARK(SpinningMachine)->Name("Frame/machine")->Iterations(300)->Unit(benchmark::kMillisecond);

}
}
