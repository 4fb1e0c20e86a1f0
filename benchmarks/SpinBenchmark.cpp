#include "tests/support/GameTest.h"
#include "tests/support/HeadlessMachine.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Corvane {
namespace {

struct Game : UnstartedGameTest {
    void TestBody() override {}
    using UnstartedGameTest::backend;
};

// Measures a spin without any view, from the request to the paid result: logic, controller, the gateway and the frames that it waits, JSON
// both ways, the backend and its store.
void Headless(benchmark::State& state) {
    Game game;
    game.Start();
    game.SetCoins(1'000'000'000'000);
    const Ref<HeadlessScreen> screen = HeadlessMachine::Enter(GameOf("ScorchPepper"));
    for (auto _ : state) {
        if (!screen->Spin()) return state.SkipWithError("A spin was not paid");
        game.backend.ForgetRequests();
    }
    if (!game.IsInSync() || !game.Errors().IsEmpty()) state.SkipWithError("Client and backend disagree, or an error was logged");
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(Headless)->Name("Spin/headless")->Iterations(10'000)->Unit(benchmark::kMicrosecond);

}
}
