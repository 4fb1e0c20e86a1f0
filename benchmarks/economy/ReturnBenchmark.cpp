#include "benchmarks/economy/Life.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/features/blackjack/BlackjackTable.backend.h"

#include <benchmark/benchmark.h>

// What pays without end, if anything does: it must give back less than it takes, with all that comes of it.
namespace Com::Velquor::Server {
namespace {

// What a point of raid energy brings at each bet.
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

// Plain good play, without the finer points.
Blackjack::Action BestAction(const Blackjack::Table& table) {
    using enum Blackjack::Action;
    const Blackjack::Hand& hand = table.hands[table.active];
    const int points = Blackjack::PointsOf(hand.cards[0]), total = hand.Total();
    const int shown = Blackjack::PointsOf(table.dealer.cards[0]) == 1 ? 11 : Blackjack::PointsOf(table.dealer.cards[0]);
    if (table.Allows(Split) && (points == 1 || points == 8)) return Split;
    if (table.Allows(Double) && !hand.IsSoft() && (total == 10 || total == 11) && shown < total) return Double;
    const int enough = hand.IsSoft() ? (shown >= 9 ? 19 : 18) : shown >= 7 ? 17 : shown >= 4 ? 12 : 13;
    return total < enough && table.Allows(Hit) ? Hit : Stand;
}

// The highest bet that his level opens and of which he has fifty.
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

// Three thousand hands of newcomers: what comes back of the bets, with the levels that they earn.
void Blackjack(benchmark::State& state) {
    constexpr int Players = 12, Hands = 3'000;
    for (auto _ : state) {
        double staked = 0, gained = 0;
        List<std::int64_t> balances;
        for (int number = 1; number <= Players; ++number) {
            Life life({}, number);
            Call call = life.Call();
            const std::int64_t before = life.Coins();
            Blackjack::Table table;
            Random random{std::uint64_t(number)};
            for (int hand = 0; hand < Hands; ++hand) {
                Account account(call);
                const std::int64_t bet = BlackjackBet(life, call.Config());
                const auto stake = [&](std::int64_t coins) {
                    if (coins > 0) account.Charge("Coins", coins);
                    staked += double(coins);
                };
                if (bet * 4 > life.Coins()) break;
                stake(bet);
                table.Deal(bet, random);
                while (table.IsInPlay()) {
                    const Blackjack::Action action = BestAction(table);
                    stake(table.CostOf(action));
                    table.Play(action);
                }
                account.Win(table.Won());
            }
            gained += double(life.Coins() - before);
            balances.Add(life.Coins());
        }
        balances.Sort();
        state.counters["return"] = 100 * (1 + gained / staked);
        state.counters["a_million_becomes"] = double(balances[Players / 2]);
    }
}
BENCHMARK(Blackjack)->Name("Return/blackjack")->Iterations(1)->Unit(benchmark::kSecond);

// A rich player in the High Roller room, with all that playing earns but no gifts. The machines' own share is better told by their odds.
void HighRoller(benchmark::State& state) {
    for (auto _ : state) {
        Life life({}, 1);
        life.Command("level 60");
        life.Command("give Coins 10000000000");
        life.Command("clan join");
        while (life.day < 20) {
            life.BeginDay();
            life.Spin(500);
            life.Collect();
        }
        double others = 0;
        for (const auto& [source, coins] : life.income)
            if (source != "machines") others += double(coins);
        state.counters["machines"] = 100 * (1 + double(life.income["machines"]) / double(life.staked));
        state.counters["all_else"] = 100 * others / double(life.staked);
        std::string label;
        for (const auto& [source, coins] : life.income)
            if (const double part = 100 * double(coins) / double(life.staked); part > 0.05) label += Format("{0} {1:0.0}; ", source, part);
        state.SetLabel(label);
    }
}
BENCHMARK(HighRoller)->Name("Return/highRoller")->Iterations(1)->Unit(benchmark::kSecond);

}
}
