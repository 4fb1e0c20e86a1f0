#include "backend/slots/MachineVisit.h"
#include "benchmarks/economy/Life.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Text.h"
#include "game/features/battles/server/Battles.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"

#include <benchmark/benchmark.h>

#include <cstdio>

// Somebody who waits for the right moment. He sees all that a machine keeps, and knows what each choice returns from there on average. If
// he gets back more than he pays, over all that he plays, the game has a money machine.
namespace Com::Velquor::Server {
namespace {

constexpr double MachinesReturn = 0.93;

struct Finding {
    std::string where, choice;
    double moments = 0, inAll = 0; // how often he makes it, and what he gets back of all his bets
};

// What a choice costs, and how much more it brings than the usual spin would have at that moment.
struct Merit {
    double cost = 0, gain = 0;
};

MachineVisit After(const MachineVisit& visit, const MachineVisit::Choice& choice, Random& random) {
    MachineVisit after = visit;
    after.session.seed = std::int64_t(random.NextBits() >> 1);
    after.cost = after.won = 0;
    after.PlayCollected(choice);
    after.Play(choice);
    return after;
}

Merit MeritOf(const MachineVisit& visit, const MachineVisit::Choice& usual, const MachineVisit::Choice& choice, int tries, Random& random) {
    Merit merit;
    for (int i = 0; i < tries; ++i) {
        const MachineVisit chosen = After(visit, choice, random), plain = After(visit, usual, random);
        merit.cost += chosen.cost / tries;
        merit.gain += (chosen.won - chosen.cost - plain.won + plain.cost) / tries;
    }
    return merit;
}

// Most moments are soon found to be bad ones. The last look is a new one, so that luck finds nothing.
std::optional<Merit> LookAhead(const MachineVisit& visit, const MachineVisit::Choice& usual, const MachineVisit::Choice& choice,
                               Random& random) {
    constexpr double WorthIt = 0.03;
    for (const int tries : {10, 40, 150})
        if (const Merit merit = MeritOf(visit, usual, choice, tries, random); merit.gain < WorthIt * merit.cost) return std::nullopt;
    return MeritOf(visit, usual, choice, 1000, random);
}

Finding WaitFor(const Machine& machine, const MachineVisit::Choice& usual, const MachineVisit::Choice& choice, std::string name) {
    constexpr int Moments = 50;
    Random random(1);
    MachineVisit visit{.machine = &machine, .session = {.seed = 1}};
    const double usualCost = double(usual.multiplier * machine.plan.minBets.First());
    double cost = 0, gain = 0;
    int taken = 0;
    for (int moment = 0; moment < Moments; ++moment) {
        const std::optional<Merit> good = LookAhead(visit, usual, choice, random);
        visit = After(visit, good ? choice : usual, random);
        cost += good ? good->cost : usualCost;
        gain += (good ? good->gain : 0) - (1 - MachinesReturn) * usualCost;
        taken += good.has_value();
    }
    return {machine.plan.title, std::move(name), double(taken) / Moments, 1 + gain / cost};
}

// A machine that keeps nothing has no moments: what it returns is told by its odds.
void SearchMachine(const Machine& machine, List<Finding>& findings) {
    const MachinePlan& plan = machine.plan;
    if (!plan.state.IsKept()) return;
    const std::int64_t low = plan.multipliers.First(), high = plan.multipliers.Last();
    findings.Add(WaitFor(machine, {low}, {high}, "the highest bet"));
    // He waits where it costs least and still counts.
    const std::int64_t wait = plan.state.forAllBets ? low : high;
    for (int level = 1; level < plan.minBets.Count(); ++level)
        findings.Add(WaitFor(machine, {wait}, {high, level}, Format("extra bet {0}", level)));
    for (int option = 0; option < plan.buy.Count(); ++option)
        findings.Add(WaitFor(machine, {wait}, {high, 0, option}, Format("purchase {0}", option + 1)));
}

// What ten spins of it return, so many times.
List<double> BattlesAt(const std::string& game, int battles, Random& random) {
    const Machine& machine = Machine::OfTitle(CookedContent::Folder(), game.substr(0, game.rfind("Slots")));
    List<double> totals;
    while (totals.Count() < battles) {
        MachineVisit visit{.machine = &machine, .session = {.seed = std::int64_t(random.NextBits() >> 1)}};
        for (int spin = 0; spin < 10; ++spin) visit.Play({1});
        totals.Add(visit.won / visit.cost);
    }
    return totals;
}

// The winner takes what both have won. He finds the machines that do best against any other, and then fights with these.
void SearchBattles(List<Finding>& findings) {
    constexpr int Trials = 150, Battles = 5000, Favourites = 3;
    Life life({}, 1);
    Random random(1);
    List<double> any;
    const auto payout = [&](const List<double>& own) {
        double paid = 0;
        for (const double mine : own)
            for (int rival = 0; rival < 20; ++rival)
                if (const double theirs = random.Pick(any); mine >= theirs) paid += mine + (mine > theirs ? theirs : 0);
        return paid / own.Count() / 20;
    };
    Dictionary<std::string, List<double>> trials;
    for (const std::string& game : BattleGames(life.Call())) any.AddRange(trials.Ensure(game) = BattlesAt(game, Trials, random));
    List<std::pair<double, std::string>> games;
    for (const auto& [game, totals] : trials) games.Add({payout(totals), game});
    std::ranges::sort(games, std::greater());
    for (int i = 0; i < Favourites; ++i) {
        const double paid = payout(BattlesAt(games[i].second, Battles, random));
        findings.Add({"a battle", games[i].second, 1, paid});
    }
}

// A minute before an hourly cup ends, he knows what each paid rank asks for, and plays for just that. The newcomers' tier is left out: it
// gives more than it takes until he has two million.
void SearchCups(List<Finding>& findings) {
    constexpr double StakesForOneWin = 5;
    constexpr int Cups = 70;
    for (const std::int64_t coins : {4'000'000, 20'000'000, 100'000'000, 400'000'000}) {
        Life life({}, 1);
        life.Command(Format("give Coins {0}", coins - life.Coins()));
        double sum = 0;
        std::string tier;
        for (int cup = 0; cup < Cups; ++cup) {
            life.Command("tournament ends 60 cup");
            Call call = life.Call();
            const Ptr<Corvane::TournamentTO> running = RunningTournament(call, Corvane::TournamentDataSource::Regular);
            const auto board =
                life.Ask<Corvane::TournamentLeaderboardServiceResponse>("tournamentsService/getTournamentLeaderBoard", {running->Id});
            const bool isForOneWin = running->TournamentScoreTypeEnum() == Corvane::TournamentScoreTypeEnum::Largest;
            double best = 0;
            for (int rank = 0; rank < running->NumberOfWinners; ++rank) {
                const double prize = double(board->TournamentDetails->Prizes.At(rank, board->TournamentDetails->DefaultPrize));
                const double stake = double(board->TopTen[rank]->Score) * (isForOneWin ? StakesForOneWin : 1 / MachinesReturn);
                best = std::max(best, MachinesReturn + prize / stake);
            }
            sum += best / Cups;
            tier = board->TournamentDetails->TierName;
            life.Command("tournament starts 0 cup");
        }
        findings.Add({"the hourly cup", tier, 1, sum});
    }
}

void SearchMachines(List<Finding>& findings) {
    for (const std::string& title : Machine::Titles(CookedContent::Folder()))
        SearchMachine(Machine::OfTitle(CookedContent::Folder(), title), findings);
}

// Prints the best choices that he has found.
void Clever(benchmark::State& state, void (*search)(List<Finding>&)) {
    for (auto _ : state) {
        List<Finding> findings;
        search(findings);
        std::ranges::sort(findings, std::greater(), &Finding::inAll);
        state.counters["choices"] = findings.Count();
        state.counters["best"] = 100 * findings.First().inAll;
        std::puts("\n| Where | What | At so many moments | Returns in all |\n|---|---|---|---|");
        findings.Resize(std::min(findings.Count(), 8));
        for (const Finding& finding : findings)
            std::puts(
                Format("| {0} | {1} | {2:0} % | {3:0.0} % |", finding.where, finding.choice, 100 * finding.moments, 100 * finding.inAll)
                    .c_str());
    }
}
BENCHMARK_CAPTURE(Clever, , SearchMachines)->Name("Clever/machines")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Clever, , SearchBattles)->Name("Clever/battles")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Clever, , SearchCups)->Name("Clever/cups")->Iterations(1)->Unit(benchmark::kSecond);

}
}
