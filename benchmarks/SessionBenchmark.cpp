#include "benchmarks/support/FrameWatch.h"
#include "benchmarks/support/Memory.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/files/Aside.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Device.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/lobby/popups/ScriptedLobby.h"
#include "tests/support/GameTest.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

namespace Com::Velquor::Corvane {
namespace {

constexpr double Hitch = 8; // a frame that takes more milliseconds than this is slow

// A new player of the whole game, in a 1920 x 1080 window whose frames are timed.
class Visitor : public EngineTest {
public:
    Visitor() {
        Device::SetDataFolder(TemporaryFolder() + "/client");
        Device::Facts().id = "test-device";
        AppBuildSettings::Get() = {.ProdDescriptionBase = backend.Core().RootUrl()};
        PrepareLobbyForScripts();
        Random::SeedAll(std::uint64_t(DateTime::UtcNow().Date().Ticks()));
        CookedContent::MountBuiltIn();
        AsideThreads::areFree = true; // other threads work while frames go on, as in a real game
        Bundle::KeepOpen(false);      // else each visitor would leave 250 MB of files in memory
        player.pictureFolder = Device::DataFolder();
        Scene::Load("Splash");
    }
    // Closes the scene while the backend and the window, which it uses, still exist.
    ~Visitor() override {
        FrameLoop::Reset();
        AsideThreads::areFree = false;
    }

    ScriptPlayer player{[this] { ShowFrame(); }};
    // The milliseconds of each frame, or 0 for a frame that a loading screen covers.
    List<double> frames;

private:
    void TestBody() override {}

    void ShowFrame() {
        const bool wasSeen = UnstartedGameTest::HasStarted();
        Step();
        AsideThreads::AwaitAll();
        frames.Add(wasSeen && UnstartedGameTest::HasStarted() ? watch.frames.Last() : 0);
    }

    TestBackend backend{CookedContent::Folder(), TemporaryFolder()};
    Window window{{.isOffScreen = true}};
    FrameWatch watch{window, TestBackend::HostName};
};

// `visits` are several runs of one script, with the time that each frame took. Returns the shortest time of each frame, as a busy computer
// slows single frames. In another run, the same frame may come up to `Drift` frames earlier or later.
List<double> QuickestOf(const List<List<double>>& visits) {
    constexpr int Drift = 2;
    List<double> quickest = visits.First();
    for (int at = 0; at < quickest.Count(); ++at)
        for (const List<double>& visit : visits) {
            const int first = std::clamp(at - Drift, 0, visit.Count()), end = std::clamp(at + Drift + 1, 0, visit.Count());
            quickest[at] = std::min(quickest[at], first < end ? *std::max_element(visit.data() + first, visit.data() + end) : 0);
        }
    return quickest;
}

// Plays the script up to five times, until each frame was quick at least once. The label names the seconds at which frames were slow every
// time. Others don't count, as a busy computer slows single frames.
void Play(benchmark::State& state, const std::string& script) {
    for (auto _ : state) {
        List<List<double>> visits;
        List<double> frames;
        const auto worst = [&] { return *std::ranges::max_element(frames); };
        do {
            Visitor visitor;
            try {
                visitor.player.RunFile(script);
            } catch (const ScriptFailure& failure) {
                return state.SkipWithError(Text::Split(failure.what(), "\n").First().c_str());
            }
            visits.Add(visitor.frames);
            frames = QuickestOf(visits);
        } while (visits.Count() < 5 && worst() > Hitch);

        std::string label;
        for (int at = 0; at < frames.Count(); ++at)
            if (frames[at] > Hitch) label += Format("{0} s: {1} ms, ", at / Clock::FramesPerSecond, std::lround(frames[at]));
        state.SetLabel(label);
        state.counters["worst_ms"] = worst();
        state.counters["hitches"] = frames.Count([](double frame) { return frame > Hitch; });
        state.counters["frames"] = frames.Count();
        // how much memory is in use after the visits. If it grows from benchmark to benchmark, that of earlier visits isn't freed
        state.counters["MB_afterwards"] = Memory::ResidentMegabytes();
    }
}

// Registers a benchmark for each script: the tour, the machines, and each feature from its first window to its last.
const bool areRegistered = [] {
    List<std::string> scripts{"scripts/machines.play", "scripts/tour.play"};
    for (const auto& entry : std::filesystem::recursive_directory_iterator("game/features"))
        if (entry.path().extension() == ".play" && entry.path().parent_path().filename() != "parts") scripts.Add(entry.path());
    scripts.Sort();
    for (const std::string& script : scripts)
        benchmark::RegisterBenchmark(("Session/" + std::filesystem::path(script).stem().string()).c_str(), Play, script)
            ->Iterations(1)
            ->Unit(benchmark::kMillisecond);
    return true;
}();

}
}
