#include "benchmarks/support/FrameWatch.h"
#include "engine/platform/Device.h"
#include "engine/platform/Window.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "tests/support/GameTest.h"

#include <benchmark/benchmark.h>

#include <algorithm>

namespace Com::Velquor::Corvane {
namespace {

constexpr double Hitch = 8; // milliseconds

// A new player's first visit, in a 1920 x 1080 window whose frames are timed.
class Tourist : public UnstartedGameTest {
public:
    // The frames that no loading screen covers.
    List<double> Play(const std::string& script) {
        backend.Command("social on");
        Launch();
        List<double> seen;
        ScriptPlayer player([&] {
            const bool wasCovered = !HasStarted();
            Step();
            if (!wasCovered && HasStarted()) seen.Add(watch.frames.Last());
        });
        player.pictureFolder = Device::DataFolder(); // forgotten with the visit
        player.RunFile(script);
        return seen;
    }

    Window window{{.isOffScreen = true}};
    FrameWatch watch{window, TestBackend::HostName};

private:
    void TestBody() override {}
};

// Of two visits the second counts: another thread unpacks the game's files in play, but not where frames follow each other at once.
void Touring(benchmark::State& state) {
    for (auto _ : state) {
        List<double> frames;
        for (int visit = 0; visit < 2; ++visit) frames = Tourist().Play("scripts/tour.play");
        state.counters["worst_ms"] = *std::ranges::max_element(frames);
        state.counters["hitches"] = frames.Count([](double frame) { return frame > Hitch; });
        state.counters["frames"] = frames.Count();
    }
}

BENCHMARK(Touring)->Name("Session/tour")->Iterations(1)->Unit(benchmark::kMillisecond);

}
}
