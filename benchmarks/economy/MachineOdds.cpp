#include "benchmarks/economy/MachineOdds.h"

#include "backend/slots/Odds.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Format.h"

#include <benchmark/benchmark.h>

namespace Com::Velquor::Server {
namespace {

constexpr int Spins = 12'000, Plays = 600;

std::string Percent(double part) { return ToText(100 * part, "0"); }

// Reports a machine's odds. They are in percent, except "feature_in", the number of spins for one feature, and "spread", which is in bets.
// The label lists the return of each extra bet, and then of each purchase.
void MachineOdds(benchmark::State& state, const std::string& title) {
    for (auto _ : state) {
        const Machine& machine = Machine::OfTitle(CookedContent::Folder(), title);
        const Odds odds(machine, Spins, Plays, 0);
        state.counters["return"] = 100 * odds.ReturnToPlayer();
        state.counters["give_or_take"] = 100 * odds.Error();
        state.counters["wins"] = 100 * odds.WinningSpins();
        state.counters["feature_in"] = odds.FeatureChance() > 0 ? 1 / odds.FeatureChance() : 0;
        state.counters["poor_features"] = 100 * odds.PoorFeatures();
        state.counters["spread"] = odds.Spread();

        std::string extras = "extra bets:", purchases = "purchases:";
        for (int sideBet = 1; sideBet < machine.plan.minBets.Count(); ++sideBet)
            extras += " " + Percent(Odds(machine, Spins / 2, Plays, sideBet).ReturnToPlayer());
        for (const Odds::Row& row : odds.rows)
            if (row.chance == 0) purchases += " " + Percent(row.win);
        state.SetLabel(extras + " " + purchases);
    }
}

}

void RegisterMachineOdds() {
    for (const std::string& title : Machine::Titles(CookedContent::Folder()))
        benchmark::RegisterBenchmark(("Odds/" + title).c_str(), MachineOdds, title)->Iterations(1)->Unit(benchmark::kSecond);
}

}
