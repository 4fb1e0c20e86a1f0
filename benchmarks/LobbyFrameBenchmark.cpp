#include "benchmarks/support/Memory.h"
#include "engine/platform/Window.h"
#include "engine/render/DrawList.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Painter.h"
#include "game/lobby/tiles/GameTile.h"
#include "tests/support/GameTest.h"

#include <benchmark/benchmark.h>
#include <numeric>

namespace Com::Velquor::Corvane {

namespace {

constexpr int TileCount = 113;

// The real lobby in a 1920 x 1080 window.
class FullLobby : public UnstartedGameTest {
public:
    FullLobby() {
        // Draws only a corner of the picture. The software renderer isn't measured here, but drawing whole pictures would take most of the
        // time, and 500 MB during the start.
        Renderer::Current()->SetViewport(0, 0, 8, 8);
        Start();
        StepSeconds(10);
        strip = Scene::Root().Find("gamesListView/scrollView")->Get<ScrollView>();
    }

    Window window{{.isOffScreen = true}};
    Ref<ScrollView> strip;

private:
    void TestBody() override {}
};

// Measures a frame while the lobby scrolls from the first tile to the last, a screen's width a second; each tile shows for the first time.
// The graphics device's work isn't counted.
void ScrollingLobby(benchmark::State& state) {
    FullLobby lobby;
    const int tiles = Scene::Root().GetAllInChildren<GameTile>(Search::IncludeInactive).Count();
    if (tiles != TileCount) state.SkipWithError("the strip lacks tiles");

    std::int64_t frame = 0;
    lobby.window.Present(); // else the first measured frame would also wait for all that was drawn during the start
    List<std::int64_t> allocations;
    allocations.Reserve(int(state.max_iterations));
    int mostAwake = 0;
    for (auto _ : state) {
        const std::int64_t before = Memory::AllocationCount();
        lobby.strip->SetNormalizedPosition({float(++frame) / float(state.max_iterations), 0});
        lobby.Step();
        allocations.Add(Memory::AllocationCount() - before);

        state.PauseTiming();
        lobby.window.Present();
        if (frame % 10 == 0) mostAwake = std::max(mostAwake, Scene::Root().GetAllInChildren<GameTile>().Count());
        state.ResumeTiming();
    }
    if (!lobby.Errors().IsEmpty()) state.SkipWithError(lobby.Errors().First().c_str());
    if (state.error_occurred()) return;

    state.counters["tiles"] = tiles;
    state.counters["most_tiles_awake"] = mostAwake;
    allocations.Sort();
    state.counters["allocations_per_frame"] = std::accumulate(allocations.begin(), allocations.end(), 0.0) / double(frame);
    state.counters["median_allocations"] = double(allocations[allocations.Count() / 2]);
    state.counters["batches"] = double(Painter::LastDrawList().Batches().size());
}
BENCHMARK(ScrollingLobby)->Name("Frame/lobby")->Iterations(270)->Unit(benchmark::kMillisecond);

}

}
