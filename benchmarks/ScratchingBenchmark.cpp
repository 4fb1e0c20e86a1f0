#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Window.h"
#include "tests/support/GameTest.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Corvane {

namespace {

// The real lobby in a 1920 x 1080 window, with a scratch card ready to be rubbed.
class OpenTicket : public UnstartedGameTest {
public:
    OpenTicket() {
        Start();
        backend.Command("scratcher Gold");
        Restart();
        Play("wait for nextButton \n wait 1s \n tap nextButton \n wait 1s");
    }

    Window window{{.isOffScreen = true}};

private:
    void TestBody() override {}
};

// Measures a frame while a finger scratches one field after another without lifting. The graphics device's work isn't counted.
void Scratching(benchmark::State& state) {
    constexpr int Fields = 9;
    constexpr Vec2 Strokes[] = {{-80, 40}, {0, 40}, {80, 40}, {80, -40}, {0, -40}, {-80, -40}};
    OpenTicket game;
    List<Vec2> way;
    for (const Vec2 stroke : Strokes)
        for (int field = 0; field < Fields; ++field)
            way.Add(ScriptPlayer::PlaceOf(Format("field{0}/scratcherImage", field)) + stroke * Screen::Scale());
    game.window.Present(); // else the first stroke's upload waits for all the frames before it to be drawn
    Input::PressPointer(way.First());

    int frame = 0;
    for (auto _ : state) {
        Input::MovePointer(way[frame++ % way.Count()]);
        game.Step();

        state.PauseTiming();
        game.window.Present();
        state.ResumeTiming();
    }
    if (!ScriptPlayer::FindShown("field0/crumbs")) state.SkipWithError("no field was rubbed free");
    if (!game.Errors().IsEmpty()) state.SkipWithError(game.Errors().First().c_str());
}
BENCHMARK(Scratching)->Name("Frame/scratching")->Iterations(108)->Unit(benchmark::kMillisecond);

}

}
