#include "backend/slots/MachineVisit.h"
#include "benchmarks/economy/Life.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Text.h"
#include "game/casino/jackpots/Pool.backend.h"
#include "game/features/battles/server/Battles.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <numeric>

// Looks for choices by which a player would get back more than he pays, as the game would then give coins away without end. This player
// waits for the right moment: he sees all that a machine keeps between spins, and knows what each choice returns from there on average.
namespace Com::Velquor::Server {
namespace {

// What a player usually gets back of each coin that he stakes. At blackjack, this includes the coins that he gets for new levels.
constexpr double MachinesReturn = 0.93, BlackjacksReturn = 0.995;

struct Finding {
    std::string where, choice;
    // `moments` is the share of moments at which the choice is better than the usual spin. A player who makes it only at these moments gets
    // back `inAll` of each coin that he bets.
    double moments = 0, inAll = 0;
};

// What a choice costs, and how much more it brings than the usual spin would have brought at the same moment.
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

// Measures how much more a choice, such as a higher bet or a purchase, brings now than the usual spin. Returns nothing if that is too
// little. The result comes from new tries, as the first ones may only have been lucky.
std::optional<Merit> LookAhead(const MachineVisit& visit, const MachineVisit::Choice& usual, const MachineVisit::Choice& choice,
                               Random& random) {
    constexpr double WorthIt = 0.03;
    for (const int tries : {10, 40, 150})
        if (const Merit merit = MeritOf(visit, usual, choice, tries, random); merit.gain < WorthIt * merit.cost) return std::nullopt;
    return MeritOf(visit, usual, choice, 8000, random);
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

// Adds what a player gets back who waits for the best moments to bet high or to buy something. Leaves out a machine that keeps nothing
// between its spins, as all moments are alike there.
void SearchMachine(const Machine& machine, List<Finding>& findings) {
    const MachinePlan& plan = machine.plan;
    if (!plan.state.IsKept()) return;
    const std::int64_t low = plan.multipliers.First(), high = plan.multipliers.Last();
    findings.Add(WaitFor(machine, {low}, {high}, "the highest bet"));
    // Until a good moment comes, the player spins at the lowest bet. If the machine keeps a state of its own for each bet, he must spin at
    // the bet at which he will buy.
    const std::int64_t wait = plan.state.forAllBets ? low : high;
    for (int level = 1; level < plan.minBets.Count(); ++level)
        findings.Add(WaitFor(machine, {wait}, {high, level}, Format("extra bet {0}", level)));
    for (int option = 0; option < plan.buy.Count(); ++option)
        findings.Add(WaitFor(machine, {wait}, {high, 0, option}, Format("purchase {0}", option + 1)));
}

// Plays `battles` battles of ten spins each at this machine. Returns for each battle how much the spins have won for each coin bet.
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

// Returns the most coins that a prize of this tournament pays for each coin staked. To win the prize of a rank, the player needs the score
// of its present holder, and a point costs him `coinsForAPoint` coins.
double BestPrize(const Corvane::TournamentLeaderboardServiceResponse& board, int winners, double coinsForAPoint) {
    double best = 0;
    for (int rank = 0; rank < std::min(winners, board.TopTen.Count()); ++rank) {
        const double prize = double(board.TournamentDetails->Prizes.At(rank, board.TournamentDetails->DefaultPrize));
        best = std::max(best, prize / (double(board.TopTen[rank]->Score) * coinsForAPoint));
    }
    return best;
}

Ptr<Corvane::TournamentLeaderboardServiceResponse> BoardOf(Life& life, const Corvane::TournamentTO& tournament) {
    return life.Ask<Corvane::TournamentLeaderboardServiceResponse>("tournamentsService/getTournamentLeaderBoard", {tournament.Id});
}

// How many coins a player pays on average for one point in the battles' tournament, at the stake where that is cheapest.
double CoinsForAPoint(Life& life, int spins, double chanceToWin) {
    GameConfig& config = life.Call().Config();
    double least = 1e9;
    for (const CompetitiveGameCostInfo& tier :
         CompetitiveGameCostInfo::Tiers({config.Setting("CompetitiveMultipliers"), config.Setting("CompetitiveGameGemCost"),
                                         config.Setting("CompetitiveBetLockLevels"), config.Setting("CompetitiveRanksEconomy"),
                                         config.WholeSetting("CompetitiveMinBet")}))
        least = std::min(least, double(tier.TotalCost(spins)) / tier.WinRank / chanceToWin);
    return least;
}

// Measures what the player gets back from battles on the best machines, first without and then with a prize of the battles' tournament.
void SearchBattles(List<Finding>& findings) {
    constexpr int Trials = 150, Battles = 5000, Favourites = 3, Arenas = 10;
    struct Chances {
        double paid = 0, wins = 0;
    };
    Life life({}, 1);
    Random random(1);
    List<double> any;
    const auto chancesOf = [&](const List<double>& own) {
        constexpr int Rivals = 20;
        Chances chances;
        for (const double mine : own)
            for (int rival = 0; rival < Rivals; ++rival)
                if (const double theirs = random.Pick(any); mine >= theirs) {
                    chances.paid += (mine + (mine > theirs ? theirs : 0)) / own.Count() / Rivals;
                    chances.wins += double(mine > theirs) / own.Count() / Rivals;
                }
        return chances;
    };
    Dictionary<std::string, List<double>> trials;
    for (const std::string& game : BattleGames(life.Call())) any.AddRange(trials.Ensure(game) = BattlesAt(game, Trials, random));
    List<std::pair<double, std::string>> games;
    for (const auto& [game, totals] : trials) games.Add({chancesOf(totals).paid, game});
    std::ranges::sort(games, std::greater());
    Chances best;
    for (int i = 0; i < Favourites; ++i) {
        const Chances chances = chancesOf(BattlesAt(games[i].second, Battles, random));
        findings.Add({"a battle", games[i].second, 1, chances.paid});
        if (chances.paid > best.paid) best = chances;
    }

    double prize = 0;
    for (int arena = 0; arena < Arenas; ++arena) {
        life.Command("tournament ends 60 arena");
        Call call = life.Call();
        const Ptr<Corvane::TournamentTO> running = RunningTournament(call, Corvane::TournamentDataSource::Battle);
        prize +=
            BestPrize(*BoardOf(life, *running), running->NumberOfWinners, CoinsForAPoint(life, running->NoOfSpins, best.wins)) / Arenas;
        life.Command("tournament starts 0 arena");
    }
    findings.Add({"battles", "for a prize of their tournament", 1, best.paid + prize});
}

// Finds what part of his bets a player gets back from the hourly cups, if he enters each a minute before it ends and plays for the prize
// that is worth most for its cost. The newcomers' tier is left out: a player wins more there than he stakes, but only until he has two
// million coins.
void SearchCups(List<Finding>& findings) {
    constexpr double StakesForOneWin = 5;
    constexpr int Cups = 70;
    for (const std::int64_t coins : {4'000'000, 20'000'000, 100'000'000, 400'000'000}) {
        Life life({}, 1);
        life.Command(Format("give Coins {0}", coins - life.Coins()));
        Dictionary<std::string, List<double>> returns;
        for (int cup = 0; cup < Cups; ++cup) {
            life.Command("tournament ends 60 cup");
            Call call = life.Call();
            const Ptr<Corvane::TournamentTO> running = RunningTournament(call, Corvane::TournamentDataSource::Regular);
            const auto board = BoardOf(life, *running);
            const bool isForOneWin = running->TournamentScoreTypeEnum() == Corvane::TournamentScoreTypeEnum::Largest;
            const double usual =
                running->TournamentTypeEnum() == Corvane::TournamentTypeEnum::BlackJack ? BlackjacksReturn : MachinesReturn;
            returns.Ensure(Format("{0}, {1}", running->Title, board->TournamentDetails->TierName))
                .Add(usual + BestPrize(*board, running->NumberOfWinners, isForOneWin ? StakesForOneWin : 1 / usual));
            life.Command("tournament starts 0 cup");
        }
        for (const auto& [cup, each] : returns)
            findings.Add({"the hourly cup", cup, 1, std::accumulate(each.begin(), each.end(), 0.0) / each.Count()});
    }
}

// A sprint is a tournament of a few minutes. To find the most that it can pay, this player knows its final scores in advance, and plays
// just enough for the prize that returns the most.
void SearchSprints(List<Finding>& findings) {
    constexpr int Runs = 50;
    Life life({}, 1);
    const auto slice =
        life.Ask<Corvane::FetchPlayerServiceResponse>("playerService/fetchPlayer")->Slices.As<Corvane::MiniTournamentsSlice>();
    for (const auto& sprint : slice->MiniTournamentsConfigTO->Tournaments) {
        if (sprint->MiniTournamentTypeEnum() != Corvane::MiniTournamentTypeEnum::Solo) continue;
        double sum = 0;
        for (int run = 0; run < Runs; ++run) {
            life.Command("mini ends 1");
            const std::int64_t end = life.Call().Now() / 1000 + 1;
            const auto standings = life.Ask<Corvane::MiniTournamentLeaderboardServiceResponse>(
                "miniTournamentsService/getMiniTournamentLeaderBoard", {sprint->DetailsId(end - sprint->TimeInMinutes * 60, end)});
            const Corvane::MiniTournamentDetailsTO& details = *standings->MiniTournamentDetailsTO;
            Corvane::LeaderboardPlayers winners = details.TopThreePlayers;
            winners.Add(details.LowestRankedWinner);
            double best = 0;
            for (const auto& winner : winners)
                best = std::max(best, double(details.RewardAmountForRank(winner->Rank, details.PoolSize)) / double(winner->Score));
            sum += MachinesReturn * (1 + best) / Runs;
            life.Command("mini starts 0");
        }
        findings.Add({"a sprint", sprint->Id, 1, sum});
    }
}

// Measures what a player gets back if he bets only in the last moment before a mystery jackpot must fall.
void SearchMysteries(List<Finding>& findings) {
    constexpr int Bets = 1'000'000;
    constexpr std::int64_t HourMs = 3'600'000;
    Life life({}, 1);
    life.Command(Format("clock +{0}s", (HourMs - life.Call().Now() % HourMs) / 1000 - 1));
    const Call call = life.Call();
    for (const auto& [id, row] : Pool::Rows(call)) {
        if (!Pool::IsMystery(*row)) continue;
        const bool isByTime = row->MysteryProgressiveType == Corvane::Backend::MysteryPromise::ByTime;
        life.Command(Format("jackpot add {0} {1}", id, isByTime ? row->PoolSeed : row->UpperLimit));
        const Pool pool(call, *row);
        const std::int64_t bet = pool.Size() / 10; // so high that the jackpot falls often enough for a reliable average
        int falls = 0;
        for (int i = 0; i < Bets; ++i) falls += pool.FallsToPlayer(bet);
        findings.Add({"a mystery jackpot", id, 1, MachinesReturn + double(falls) / Bets * double(pool.Size()) / double(bet)});
    }
}

void SearchMachines(List<Finding>& findings) {
    for (const std::string& title : Machine::Titles(CookedContent::Folder()))
        SearchMachine(Machine::OfTitle(CookedContent::Folder(), title), findings);
}

// Prints the eight choices found by `search` with which the player gets back the largest part of his bets.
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
BENCHMARK_CAPTURE(Clever, , SearchSprints)->Name("Clever/sprints")->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Clever, , SearchMysteries)->Name("Clever/mysteries")->Iterations(1)->Unit(benchmark::kSecond);

}
}
