#include "benchmarks/economy/Life.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/GameModeEnum.h"
#include "tests/support/BasicStrategy.h"

#include <benchmark/benchmark.h>

// Whatever a player can repeat without end must return fewer coins than it takes, with all prizes that follow from it included.
namespace Com::Velquor::Server {
namespace {

// Measures how many coins a point of raid energy brings at each raid bet.
void Raids(benchmark::State& state) {
    for (auto _ : state) {
        constexpr int Energy = 20'000;
        Life life({.raidBet = state.range(0)}, 1);
        life.Command(Format("give RaidEnergy {0}", Energy));
        const std::int64_t before = life.Coins();
        life.Raid();
        state.counters["coins_per_energy"] = double(life.Coins() - before) / Energy;
    }
}
BENCHMARK(Raids)->Name("Return/raids")->Arg(1)->Arg(5)->Arg(10)->Iterations(1)->Unit(benchmark::kSecond);

// The highest bet that his level unlocks and that he could pay fifty times.
std::int64_t BlackjackBet(const Life& life, GameConfig& config) {
    const auto numbers = [&](const char* setting) {
        return Text::Split(config.Setting(setting), '&').Select([](const std::string& text) { return Parse::Long(text).value(); });
    };
    const List<std::int64_t> bets = numbers("BlackjackMinBetsStr"), levels = numbers("BlackjackBetLevelUnlockLevels");
    std::int64_t best = bets.First();
    for (int i = 0; i < bets.Count(); ++i)
        for (const std::int64_t multiplier : numbers("BlackjackMinBetMultipliersStr"))
            if (life.Stats().Level >= levels[i] && bets[i] * multiplier * 50 <= life.Coins()) best = std::max(best, bets[i] * multiplier);
    return best;
}

// A hundred new players play up to 3000 hands each. Two counters say how many of a hundred staked coins they get back: "levels" with the
// coins for new levels, and "table" without these, as if all bets were equally high.
void Blackjack(benchmark::State& state) {
    constexpr int Players = 100, Hands = 3'000;
    for (auto _ : state) {
        double unitsStaked = 0, unitsWon = 0, staked = 0, won = 0, gained = 0;
        List<std::int64_t> balances;
        for (int number = 1; number <= Players; ++number) {
            Life life({}, number);
            Call call = life.Call();
            const std::int64_t before = life.Coins();
            Blackjack::Table table;
            Random random{std::uint64_t(number)};
            for (int hand = 0; hand < Hands; ++hand) {
                const std::int64_t bet = BlackjackBet(life, call.Config());
                if (bet * 8 > life.Coins()) break;
                table.Deal(bet, random);
                while (table.IsInPlay()) table.Play(Blackjack::BasicStrategy(table));
                std::int64_t stake = 0;
                for (const Blackjack::Hand& played : table.hands) stake += played.bet;
                Account(call).Charge("Coins", stake);
                Account(call).Win(table.Won());
                unitsStaked += double(stake) / double(bet), unitsWon += double(table.Won()) / double(bet);
                staked += double(stake), won += double(table.Won());
            }
            gained += double(life.Coins() - before);
            balances.Add(life.Coins());
        }
        balances.Sort();
        state.counters["table"] = 100 * unitsWon / unitsStaked;
        state.counters["levels"] = 100 * (gained + staked - won) / staked;
        state.counters["a_million_becomes"] = double(balances[Players / 2]);
    }
}
BENCHMARK(Blackjack)->Name("Return/blackjack")->Iterations(1)->Unit(benchmark::kSecond);

// Measures what a player gets back for his bets: from the machines, and from all else that spins bring, such as new levels. He starts each
// day with `range(0)` coins, plays 500 spins and takes no gifts. For the machines alone, `MachineOdds` is more exact.
void Machines(benchmark::State& state) {
    for (auto _ : state) {
        Life life({}, 1);
        life.Command("level 60");
        life.Command("clan join");
        while (life.day < 20) {
            life.Command(Format("give Coins {0}", state.range(0) - life.Coins()));
            life.BeginDay();
            life.Spin(500);
            life.Collect();
        }
        double others = 0;
        List<std::string> parts;
        for (const auto& [source, coins] : life.income) {
            const double part = 100 * double(coins) / double(life.staked);
            if (source != "machines") others += part;
            if (source != "machines" && part >= 0.1) parts.Add(Format("{0} {1:0.0}", source, part));
        }
        state.counters["machines"] = 100 * (1 + double(life.income["machines"]) / double(life.staked));
        state.counters["all_else"] = others;
        state.SetLabel(Text::Join(parts, ", "));
    }
}
BENCHMARK(Machines)->Name("Return/machines")->Arg(5'000'000)->Arg(30'000'000)->Arg(10'000'000'000)->Iterations(1)->Unit(benchmark::kSecond);

// A player who plays `range(1)` spins of each team race, at the bet `range(0)`. The counter "prize" is the median prize, in bets.
void TeamRaces(benchmark::State& state) {
    constexpr int Races = 2000;
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), "SavannaHunt");
    for (auto _ : state) {
        Life life({}, 1);
        life.Command("level 60"); // unlocks all bets
        life.Command("give Coins 10000000000");
        List<std::int64_t> prizes;
        while (life.day < Races) {
            life.BeginDay();
            const std::int64_t before = life.income.Ensure("miniTournaments");
            life.Collect();
            if (const std::int64_t prize = life.income.Ensure("miniTournaments") - before; prize > 0) prizes.Add(prize);
            for (int spin = 0; spin < state.range(1); ++spin) life.PlayRound(machine, {state.range(0), Corvane::LobbyTypeEnum::TEAM_MT});
        }
        prizes.Sort();
        state.counters["won"] = 100.0 * prizes.Count() / Races;
        state.counters["prize"] = double(prizes[prizes.Count() / 2]) / double(state.range(0) * machine.plan.minBets.First());
        state.counters["returned"] = 100 * double(life.income.Ensure("miniTournaments")) / double(life.staked);
    }
}
BENCHMARK(TeamRaces)->Name("Return/teamRaces")->ArgsProduct({{25, 100}, {1, 13, 75}})->Iterations(1)->Unit(benchmark::kSecond);

}
}
