#include "benchmarks/support/Memory.h"
#include "benchmarks/support/WatchedPlayer.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/CookedContent.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <map>
#include <numeric>

namespace Com::Velquor::Corvane {
namespace {

constexpr double CacheLimit = 100; // megabytes: far less than all machines need

// One spin at every machine. What the game holds in the lobby afterwards may be only a little more than after the third, and the
// downloaded bundles keep to their limit on the disk.
void AllMachines(benchmark::State& state) {
    for (auto _ : state) {
        WatchedPlayer tourist;
        tourist.GiveCoins(MachineFixture::StartCoins);
        BundleCaches::Default()->SetMaximumSize(std::int64_t(CacheLimit * 1e6));
        double early = 0, mostCached = 0;
        int visited = 0;
        for (const std::string& title : Server::Machine::Titles(CookedContent::Folder())) {
            tourist.MachineFixture::Enter(title);
            tourist.PlayOutcome("lose");
            Play("leave \n wait 2s");
            mostCached = std::max(mostCached, double(BundleCaches::Default()->SpaceOccupied()) / 1e6);
            if (++visited == 3) early = Memory::OwnMegabytes();
        }
        state.counters["MB_after_third"] = early;
        state.counters["MB_more_after_all"] = Memory::OwnMegabytes() - early;
        state.counters["most_MB_cached"] = mostCached;
        if (mostCached > CacheLimit) state.SkipWithError("the cache has outgrown its limit");
    }
}
BENCHMARK(AllMachines)->Name("Tour/allMachines")->Iterations(1)->Unit(benchmark::kSecond);

// Each machine's feature, from the spin that brings it to its last coin. The label names the machine with the heaviest frames on
// average, and the one with the slowest single frame.
void AllFeatures(benchmark::State& state) {
    for (auto _ : state) {
        WatchedPlayer tourist;
        std::map<double, std::string> means, slowest;
        for (const std::string& title : Server::Machine::Titles(CookedContent::Folder())) {
            tourist.Enter(title);
            const Server::Outcome feature = tourist.Plan().outcomes.Find([](const Server::Outcome& outcome) {
                return WatchedPlayer::ComesInAnySpin(outcome) &&
                       outcome.steps.Any([](const Server::Step& step) { return step.StartsFeature(); });
            });
            tourist.SetTurbo(false);
            tourist.StepSeconds(1);
            tourist.watch.Restart();
            tourist.PlayOutcome(feature.name.empty() ? "lose" : feature.name);
            const List<double>& frames = tourist.watch.frames;
            means[std::accumulate(frames.begin(), frames.end(), 0.0) / frames.Count()] = title;
            slowest[tourist.watch.Worst()] = title;
        }
        state.counters["heaviest_mean_ms"] = means.rbegin()->first;
        state.counters["slowest_ms"] = slowest.rbegin()->first;
        state.SetLabel(means.rbegin()->second + ", " + slowest.rbegin()->second);
    }
}
BENCHMARK(AllFeatures)->Name("Tour/allFeatures")->Iterations(1)->Unit(benchmark::kSecond);

}
}
