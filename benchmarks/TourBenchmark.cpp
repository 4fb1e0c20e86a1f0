#include "benchmarks/support/Memory.h"
#include "benchmarks/support/WatchedPlayer.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/files/Files.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

namespace Com::Velquor::Corvane {
namespace {

constexpr double CacheLimit = 100; // megabytes; the bundles of all machines need far more, so the game must delete old ones

// Plays one spin at every machine. Measures how much more memory the game holds in the lobby after the last machine than after the third,
// as the first ones also load what all share. Fails if the downloaded bundles take more than `CacheLimit` on the disk.
void AllMachines(benchmark::State& state) {
    for (auto _ : state) {
        WatchedPlayer tourist;
        tourist.GiveCoins(MachineFixture::StartCoins);
        BundleCaches::Default()->SetMaximumSize(std::int64_t(CacheLimit * 1e6));
        double early = 0, mostCached = 0;
        int visited = 0;
        for (const std::string& title : Server::Machine::Titles(CookedContent::Folder())) {
            // All tests share their downloaded bundles through links. An empty folder in place of the link makes the game download this
            // bundle anew.
            const std::filesystem::path own = Files::Combine(BundleCaches::Default()->Path(), title);
            std::filesystem::remove(own), std::filesystem::create_directory(own);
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

std::string FeatureOf(const Server::MachinePlan& plan) {
    const Server::Outcome feature = plan.outcomes.Find([](const Server::Outcome& outcome) {
        return WatchedPlayer::ComesInAnySpin(outcome) && outcome.steps.Any([](const Server::Step& step) { return step.StartsFeature(); });
    });
    return feature.name.empty() ? "lose" : feature.name;
}

// Plays each machine in a game that has just started: a big win, a mega win and its feature. A machine has a hitch only if each of three
// visits has a slow frame, since a busy computer slows single frames. The label names the machines with a hitch, then the one whose feature
// has the slowest frames on average. Run it with GALLIUM_NOOP=1: the software renderer then draws nothing, which saves most of the time.
void AllFeatures(benchmark::State& state) {
    constexpr double Hitch = 8, Suspicious = 6; // milliseconds
    for (auto _ : state) {
        std::string hitches;
        std::map<double, std::string> means;
        double slowest = 0;
        for (const std::string& title : Server::Machine::Titles(CookedContent::Folder())) {
            double worst = HUGE_VAL, mean = HUGE_VAL;
            for (int visit = 0; visit < 3 && worst > Suspicious; ++visit) {
                WatchedPlayer tourist;
                tourist.Enter(title);
                tourist.watch.Restart();
                tourist.SetTurbo(false);
                for (const char* celebration : {"bigWin", "megaWin"}) tourist.PlayOutcome(celebration);
                const double ofCelebrations = tourist.watch.Worst();
                tourist.watch.Restart();
                tourist.PlayOutcome(FeatureOf(tourist.Plan()));
                worst = std::min(worst, std::max(ofCelebrations, tourist.watch.Worst()));
                mean = std::min(mean, tourist.watch.Mean());
            }
            means[mean] = title;
            slowest = std::max(slowest, worst);
            if (worst > Hitch) hitches += title + ", ";
        }
        state.counters["heaviest_mean_ms"] = means.rbegin()->first;
        state.counters["slowest_ms"] = slowest;
        state.SetLabel(hitches + means.rbegin()->second);
    }
}
BENCHMARK(AllFeatures)->Name("Tour/allFeatures")->Iterations(1)->Unit(benchmark::kSecond);

}
}
