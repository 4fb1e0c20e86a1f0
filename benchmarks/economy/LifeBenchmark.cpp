#include "benchmarks/economy/Life.h"
#include "engine/core/text/Format.h"

#include <benchmark/benchmark.h>

#include <cstdio>

namespace Com::Velquor::Server {
namespace {

constexpr int DaysShown[] = {1, 3, 7, 14, 30, 60}, LastDays = 7, Never = INT_MAX;

template <class T> T Median(List<T> values) {
    values.Sort();
    return values.IsEmpty() ? T() : values[values.Count() / 2];
}

std::string Short(std::int64_t coins) { return FormatCount(coins, {.form = CountForm::Short, .decimals = 1}); }

// Lets several players live through the same number of days (see Life), with the same habits but different luck, and notes what they have
// on each day.
struct Generation {
    Generation(const Habits& habits, int lives, int days) : lives(lives), days(days) {
        static int born = 0;
        for (int i = 0; i < lives; ++i) {
            Life life(habits, ++born);
            Dictionary<std::string, std::int64_t> earlier;
            while (life.day < days) {
                if (life.day == days - LastDays) earlier = life.income;
                life.LiveADay();
                coins[life.day].Add(life.Coins());
                levels[life.day].Add(life.Stats().Level);
                gems[life.day].Add(life.Stats().PremiumCurrency);
            }
            for (const auto& [what, day] : life.reached) reached[what].Add(day);
            for (const auto& [source, amount] : life.income) income[source] += (amount - earlier.Get(source)) / LastDays / lives;
            ruined += life.daysWithoutCoins > 0;
            if (life.spinsAfterRuin) spinsAfterRuin.Add(*life.spinsAfterRuin);
        }
    }

    int DayOf(const std::string& what) const {
        List<int> days = reached.at(what);
        while (days.Count() < lives) days.Add(Never);
        return Median(days);
    }

    void Print() const {
        std::puts("\n| Day | Coins | Level | Gems | Reached since the row above |\n|---|---|---|---|---|");
        for (int above = 0; const int day : DaysShown) {
            if (day > days) break;
            List<std::string> news;
            for (const auto& [what, days] : reached)
                if (DayOf(what) > above && DayOf(what) <= day) news.Add(what);
            std::puts(Format("| {0} | {1} | {2} | {3} | {4} |", day, Short(Median(coins.at(day))), Median(levels.at(day)),
                             Median(gems.at(day)), Text::Join(news, ", "))
                          .c_str());
            above = day;
        }
        List<std::string> sources;
        for (const auto& [source, amount] : income)
            if (amount != 0) sources.Add(Format("{0} {1}", source, Short(amount)));
        std::puts(("\nCoins of a day in the last week: " + Text::Join(sources, ", ")).c_str());
    }

    const int lives, days;
    std::map<int, List<std::int64_t>> coins, gems; // for each day, what each player has
    std::map<int, List<int>> levels;
    // for each level, VIP tier or whole album, the day on which each player reached it, if he did
    std::map<std::string, List<int>> reached;
    std::map<std::string, std::int64_t> income;
    int ruined = 0;
    List<std::int64_t> spinsAfterRuin;
};

// Lets `lives` players play for `days` days. Prints the medians of their coins, levels and gems on some of these days, and what they have
// reached by then. The counter `ruined` says how many of a hundred players ever ran out of coins, and `spins_on_the_next_day` how many
// spins at the lowest bet such a player gets from the free coins of the next day.
void Lives(benchmark::State& state, Habits habits, int lives, int days) {
    for (auto _ : state) {
        const Generation players(habits, lives, days);
        players.Print();
        state.counters["coins"] = double(Median(players.coins.at(days)));
        state.counters["level"] = double(Median(players.levels.at(days)));
        state.counters["ruined"] = 100.0 * players.ruined / lives;
        state.counters["spins_on_the_next_day"] = double(Median(players.spinsAfterRuin));
    }
}

// Players who come once a day for 20 spins, or twice for 200 together. The bold ones bet up to a tenth of their coins.
constexpr Habits Seldom{.spinsPerDay = 20}, Often{.spinsPerDay = 200, .visits = 2};
constexpr Habits BoldSeldom{.spinsPerDay = 20, .leastBetsInBalance = 10},
    BoldOften{.spinsPerDay = 200, .visits = 2, .leastBetsInBalance = 10};
// A player who comes eight times a day, for 200 spins together, and also enters the invitational tournaments.
constexpr Habits Clever{.spinsPerDay = 200, .visits = 8, .playsInvitationals = true};
BENCHMARK_CAPTURE(Lives, , Seldom, 25, 30)->Name("Life/careful/20")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Lives, , Often, 20, 30)->Name("Life/careful/200")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Lives, , Clever, 20, 30)->Name("Life/clever/200")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Lives, , Seldom, 15, 60)->Name("Life/eightWeeks/20")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Lives, , Often, 9, 60)->Name("Life/eightWeeks/200")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Lives, , Clever, 9, 60)->Name("Life/eightWeeks/clever")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Lives, , BoldSeldom, 40, 7)->Name("Life/bold/20")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Lives, , BoldOften, 40, 7)->Name("Life/bold/200")->Iterations(1)->Unit(benchmark::kSecond);

}
}
