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
            const std::filesystem::path own = Files::Combine(BundleCaches::Default()->Path(), title); // he shares no test's downloads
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

// Each machine in a game that has just started: its two usual celebrations, and its feature from the spin that brings it to its last coin.
// A single frame may be slow on a busy computer, so only one that comes in each of three visits is a hitch. The label names the machines
// that have one, then that with the heaviest feature on average. With GALLIUM_NOOP=1 a software device draws nothing, which takes most of
// the time.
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
