#include "backend/DueHook.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/Saturate.h"
#include "game/GameModeEnum.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/features/tournaments/Scoreboard.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"
#include "game/features/tournaments/TournamentsRecords.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"

#include <numeric>

// The mini tournaments, which are repeated every ten minutes. In a "sprint", single players compete for a prize pool, which grows with
// their scores. In a "race", three teams compete for a fixed prize, which the players of the winning team share.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr int PlayMinutes = 8, GapMinutes = 2, SoloRivals = 28, SoloWinners = 3, TeamRivals = 7, PoolPercent = 1;
constexpr Schedule Cycles{.length = TimeSpan::FromMinutes(PlayMinutes), .pause = TimeSpan::FromMinutes(GapMinutes)};
constexpr const char* TeamNames[] = {"Red", "Blue", "Yellow"};

struct MiniPlan {
    bool IsForTeams() const { return !games.IsEmpty(); }
    std::int64_t TeamPrize() const { return topScore / 6; }

    std::string id;
    List<std::int64_t> betLevels;
    std::int64_t topScore = 0; // about what the best bot scores
    // The machines on which a team tournament is held. Empty for a tournament of single players, which is held on all machines except those
    // in portrait format.
    List<std::string> games;
    std::int64_t goal = 0;
};

const List<MiniPlan>& MiniPlans() {
    // A sprint's top score is 75 of its highest bets. So even its smallest prize is worth about two of them.
    static const List<MiniPlan> plans{{"sprint", {1, 2}, 190'000},
                                      {"sprintPlus", {3, 4}, 750'000},
                                      {"sprintHigh", {5, 6}, 3'800'000},
                                      {"sprintGrand", {7, 8}, 19'000'000},
                                      {"sprintTop", {9, 10}, 75'000'000},
                                      {"sprintCrown", {11, 12}, 380'000'000},
                                      {"relay", {2, 3}, 300'000, {"ScorchPepperSlots", "SnapBlazeSlots"}, 900'000},
                                      {"relayPlus", {4, 5}, 1'500'000, {"ScorchPepperSlots", "SnapBlazeSlots"}, 4'500'000},
                                      {"derby", {2, 3}, 300'000, {"SavannaHuntSlots", "PepperFiestaSlots"}},
                                      {"derbyPlus", {4, 5}, 1'500'000, {"SavannaHuntSlots", "PepperFiestaSlots"}}};
    return plans;
}

const FeatureSwitch miniSwitch("mini");

// The calling player's part in one mini tournament. It is removed when he has won nothing or has claimed his prize.
struct MiniEntry {
    std::int64_t End = 0;
    bool IsSettled = false;
    std::int64_t Rank = 0, Reward = 0; // `Rank` is 0 if `Reward` is the sum of several prizes
    bool IsToldInLobby = false;

    FIELDS(MiniEntry, void, End, IsSettled, Rank, Reward, IsToldInLobby)
};

struct MiniEntries {
    bool HasUnsettled(std::int64_t now) const {
        return ByCycle.Entries().Any([&](const auto& entry) { return !entry.value.IsSettled && entry.value.End <= now; });
    }

    Dictionary<std::string, MiniEntry> ByCycle;

    FIELDS(MiniEntries, void, ByCycle)
};

// When a player last scored in this team tournament. Since then only bots have scored, so `CountedUntil` can compute when a team reached
// the goal.
struct LastTeamScore {
    std::int64_t Time = 0;

    FIELDS(LastTeamScore, void, Time)
};

bool AreMinisOff(const Call& call) { return miniSwitch.IsOff(call); }

// The mini tournament's record for each spin's reply. It leaves out the list of machines, to be short.
MiniTournamentTO RecordOf(const MiniPlan& plan) {
    MiniTournamentTO record{.Id = plan.id, .TimeInMinutes = PlayMinutes, .PoolPercentage = PoolPercent, .BetLevels = plan.betLevels};
    record.MiniTournamentType = NameOf(plan.IsForTeams() ? MiniTournamentTypeEnum::Team : MiniTournamentTypeEnum::Solo);
    record.TargetScore = plan.goal;
    if (plan.IsForTeams()) record.Teams = {TeamNames[0], TeamNames[1], TeamNames[2]};
    else record.Prizes = {40, 32, 28}; // in percent of the pool
    return record;
}

bool IsPlayedAt(const MiniPlan& plan, const SlotsConfigVO& row) {
    return plan.IsForTeams() ? plan.games.Contains(row.GameEnum) : !row.IsVertical;
}

// One cycle of a mini tournament, with the calling player's part in it.
class MiniCycle {
public:
    MiniCycle(Call& call, const MiniPlan& plan, const Occurrence& run)
        : id(RecordOf(plan).DetailsId(run.start / 1000, run.end / 1000)), call(call), plan(plan), run(run) {
        const auto add = [&](const std::string& boardId, int rivals) {
            boards.emplace_back(call, Contest{boardId, run.start, run.end, rivals, plan.topScore});
        };
        if (!plan.IsForTeams()) add(id, SoloRivals);
        else
            for (const char* team : TeamNames) add(id + team, TeamRivals);
    }

    static std::optional<MiniCycle> Find(Call& call, const std::string& id) {
        const std::optional<std::int64_t> start = Parse::Long(Text::Split(Text::Split(id, '@').At(1), '_').At(0));
        for (const MiniPlan& plan : MiniPlans())
            if (start && *start >= 0 && *start <= call.Now() && id.starts_with(plan.id + "@"))
                if (MiniCycle cycle(call, plan, Cycles.Latest(*start * 1000)); cycle.id == id) return cycle;
        return std::nullopt;
    }

    void Score(std::int64_t points) {
        if (points <= 0 || !run.IsRunning(call.Now()) || IsGoalReached(call.Now())) return;
        Enter().Add(points);
        if (plan.goal > 0) call.Core().Store().Shared().Get<LastTeamScore>(id)->Time = call.Now();
    }

    // Enters the player in this mini tournament, and returns the scoreboard on which his points count. If teams compete, a new player joins
    // the team with the fewest points.
    Scoreboard& Enter() {
        call.Player().Get<MiniEntries>()->ByCycle.Set(id, {.End = run.end});
        if (MyBoard() >= 0) return boards[MyBoard()];
        return *std::ranges::min_element(boards, {}, [&](const Scoreboard& board) { return board.Total(call.Now()); });
    }

    // Whether the tournament has ended early, as a team has reached the score that ends it.
    bool IsDecided() const { return IsGoalReached(call.Now()); }

    Ptr<MiniTournamentDetailsTO> Details() const {
        const auto details = Create<MiniTournamentDetailsTO>();
        details->MiniTournamentTO = Create<MiniTournamentTO>(RecordOf(plan));
        details->MiniTournamentTO->Id = id;
        details->IsRunning = run.IsRunning(call.Now());
        details->PlayerId = call.Player().Id();
        if (plan.IsForTeams()) DescribeTeams(*details);
        else DescribeSprint(*details);
        return details;
    }

    const std::string id;

private:
    // The index of the player's scoreboard, or -1 if he hasn't scored yet.
    int MyBoard() const {
        const auto mine = std::ranges::find_if(boards, [](const Scoreboard& board) { return board.MyScore() > 0; });
        return mine == boards.end() ? -1 : int(mine - boards.begin());
    }

    bool IsGoalReached(std::int64_t time) const {
        return plan.goal > 0 && std::ranges::any_of(boards, [&](const Scoreboard& board) { return board.Total(time) >= plan.goal; });
    }

    // Until when scores count: up to now, or to the cycle's end, or to the moment when a team reached the goal.
    std::int64_t CountedUntil() const {
        std::int64_t late = std::min(call.Now(), run.end);
        if (!IsGoalReached(late)) return late;
        Player& shared = call.Core().Store().Shared();
        std::int64_t early = shared.Has<LastTeamScore>(id) ? shared.Get<LastTeamScore>(id)->Time : run.start;
        while (early < late) {
            const std::int64_t middle = std::midpoint(early, late);
            if (IsGoalReached(middle)) late = middle;
            else early = middle + 1;
        }
        return late;
    }

    void DescribeSprint(MiniTournamentDetailsTO& details) const {
        const Scoreboard& board = boards.front();
        const LeaderboardPlayers rows = board.Rows();
        details.PoolSize = plan.topScore / 100 + board.Total(call.Now()) / 100 * PoolPercent;
        details.NumberOfPlayers = rows.Count();
        details.NumberOfWinners = SoloWinners;
        details.TopThreePlayers = rows.Where([](const Ptr<LeaderboardPlayerTO>& row) { return row->Rank <= 3; });
        details.MyRank = rows.FindIndex([&](const Ptr<LeaderboardPlayerTO>& row) { return row->PlayerId == details.PlayerId; }) + 1;
        details.MyEntity = rows.At(details.MyRank - 1);
        details.PrevEntity = rows.At(details.MyRank - 2);
        details.LowestRankedWinner = rows.At(std::min(SoloWinners, rows.Count()) - 1);
    }

    void DescribeTeams(MiniTournamentDetailsTO& details) const {
        const std::int64_t time = CountedUntil();
        List<Ptr<LeaderboardTeamTO>>& teams = details.LeaderBoardTeamTOList;
        for (const Scoreboard& board : boards) {
            teams.Add(Create<LeaderboardTeamTO>(LeaderboardTeamTO{.TeamName = TeamNames[teams.Count()], .Score = board.Total(time)}));
            details.NumberOfPlayers += board.Count();
        }
        teams.Sort([](const Ptr<LeaderboardTeamTO>& a, const Ptr<LeaderboardTeamTO>& b) { return a->Score > b->Score; });
        for (int rank = 0; rank < teams.Count(); ++rank) teams[rank]->Rank = rank;

        details.PoolSize = plan.TeamPrize();
        details.TeamRewards = Create<TeamRewardsTO>(TeamRewardsTO{teams.First(), {details.PoolSize, 0, 0}});
        const int mine = MyBoard();
        if (mine < 0) return;
        details.MyTeam = TeamNames[mine];
        details.MyRank = details.MyTeamTO()->Rank + 1;
        details.TeamRewards->MyScore = boards[mine].MyScore();
        // The player's share of the prize. While the tournament runs, it's computed with the scores that the bots will have at the end.
        // With their present scores, it would get smaller each time that a bot of his team scores.
        const double share = boards[mine].MyShare(IsGoalReached(time) ? time : run.end);
        details.TeamRewards->MyRewardAmount = std::int64_t(double(details.PoolSize) * share);
    }

    Call& call;
    const MiniPlan& plan;
    const Occurrence run;
    std::vector<Scoreboard> boards; // one for each team, or a single one if there are no teams
};

Ptr<MiniEntries> EntriesOf(const Call& call) { return call.Player().Get<MiniEntries>(); }

std::string WonMinisOf(Call& call) {
    std::string won;
    const Ptr<MiniEntries> entries = EntriesOf(call);
    for (const auto& [id, entry] : entries->ByCycle)
        if (entry.IsSettled)
            won += entry.Rank > 0 ? Format("{0}#{1}#{2},", id, entry.Rank, entry.Reward) : Format("{0}#{1},", id, entry.Reward);
    return won;
}

// Computes what the player has won in the mini tournaments that are over, and tells him if there is a new prize. Forgets those in which he
// has won nothing.
void SettleMinis(Call& call) {
    if (call.Player().Peek<MiniEntries>().ByCycle.IsEmpty()) return;
    const Ptr<MiniEntries> entries = EntriesOf(call);
    bool hasWon = false;
    for (const std::string& id : entries->ByCycle.Keys()) {
        MiniEntry& entry = entries->ByCycle.Ensure(id);
        const std::optional<MiniCycle> cycle = entry.IsSettled ? std::nullopt : MiniCycle::Find(call, id);
        const bool isOver = entry.End <= call.Now() || (cycle && cycle->IsDecided());
        if (!isOver || std::exchange(entry.IsSettled, true)) continue;
        if (cycle) {
            const Ptr<MiniTournamentDetailsTO> details = cycle->Details();
            entry.Rank = details->MyRank;
            entry.Reward =
                details->TeamRewards ? details->MyCurrentWinnings() : details->RewardAmountForRank(entry.Rank, details->PoolSize);
        }
        if (entry.Reward > 0) hasWon = true;
        else entries->ByCycle.Remove(id);
    }
    if (hasWon)
        call.Core().Sockets().Push(
            call.Player().Id(), int(CorvaneSocketsEventsEnum::MINI_TOURNAMENT_WIN),
            JsonValue::Object({{"Message", JsonValueOf(MiniTournamentSTOData{WonMinisOf(call), call.Player().Id()})}}));
}

// Joins all new prizes to one, as there can be six after an hour at the machines. Leaves those alone that the client already knows, as the
// lobby may be showing them.
void JoinNewPrizes(Call& call) {
    const Ptr<MiniEntries> entries = EntriesOf(call);
    std::string joined;
    for (const std::string& id : entries->ByCycle.Keys()) {
        MiniEntry& entry = entries->ByCycle.Ensure(id);
        if (!entry.IsSettled || std::exchange(entry.IsToldInLobby, true)) continue;
        if (const std::string earlier = std::exchange(joined, id); !earlier.empty()) {
            entry.Rank = 0;
            entry.Reward = Saturate::Add(entry.Reward, entries->ByCycle.Get(earlier).Reward);
            entries->ByCycle.Remove(earlier);
        }
    }
}

void AddMinis(Call& call, FetchPlayerServiceResponse& payload) {
    MiniTournamentsConfigTO config{.MinGapInMinutes = GapMinutes};
    for (const MiniPlan& plan : AreMinisOff(call) ? List<MiniPlan>() : MiniPlans()) {
        MiniTournamentTO& record = *config.Tournaments.Add(Create<MiniTournamentTO>(RecordOf(plan)));
        for (const auto& [id, row] : call.Config().Rows<SlotsConfigVO>("SlotsConfig"))
            if (row->SlotGameMode == NameOf(SlotsGameModeEnum::Standard) && IsPlayedAt(plan, *row)) record.CasinoGames.Add(row->GameEnum);
    }
    JoinNewPrizes(call);
    payload.Slices.Add(MiniTournamentsSlice{Create<MiniTournamentsConfigTO>(std::move(config)), WonMinisOf(call)});
}

// The mini tournament in which this round's wins count. Empty if the round isn't played for coins, or if there is none for this machine or
// bet.
std::optional<MiniCycle> CycleFor(Call& call, const MachinePlan& machine, const std::string& lobbyType, const RoundState& round) {
    const auto lobby = ValueOf<LobbyTypeEnum>(lobbyType);
    if (AreMinisOff(call) || lobby == LobbyTypeEnum::CIVT || lobby == LobbyTypeEnum::Battle) return std::nullopt;
    const bool isTeamRoom = lobby == LobbyTypeEnum::TEAM_MT;
    const int level = BetLevelIn(lobbyType, machine, round.multiplier);
    const SlotsConfigVO& row = call.Config().Row<SlotsConfigVO>("SlotsConfig", machine.modes.First().id);
    for (const MiniPlan& plan : MiniPlans())
        if (plan.IsForTeams() == isTeamRoom && plan.betLevels.Contains(level) && IsPlayedAt(plan, row))
            return MiniCycle(call, plan, Cycles.Latest(call.Now()));
    return std::nullopt;
}

void ScoreMiniSpin(Call& call, const Spin& spin, JsonValue& reply) {
    std::optional<MiniCycle> cycle = CycleFor(call, spin.machine.plan, spin.record.LobbyType, spin.round);
    if (!cycle) return;
    cycle->Score(CoinsWonBy(spin));
    AddSlice(reply, MiniTournamentsSlotsSlice{cycle->Details()});
}

void ScoreMiniOffer(Call& call, const Round& round, std::int64_t amount) {
    const Ptr<BaseSlotDataSTO> spin = FromJsonValue<BaseSlotDataSTO>(round.lastRecord);
    const Machine& machine = Machine::OfRow(call.Core().Options().cookedFolder, spin->SlotConfigId);
    if (std::optional<MiniCycle> cycle = CycleFor(call, machine.plan, spin->LobbyType, round)) cycle->Score(amount);
}

void SettleMinisOfAll(BackendCore& core) {
    for (const std::string& playerId : core.Sockets().PlayerIds()) {
        Call call(core, core.Store().Find(playerId));
        if (call.HasPlayer() && call.Player().Peek<MiniEntries>().HasUnsettled(call.Now())) SettleMinis(call);
    }
}

// Returns the standings of a mini tournament. If there is none with this id, the reply is empty. It must not be an error, which would stop
// all of the client's later requests.
MiniTournamentLeaderboardServiceResponse GetStandings(Call& call, const std::string& tournamentId) {
    MiniTournamentLeaderboardServiceResponse reply;
    if (const std::optional<MiniCycle> cycle = MiniCycle::Find(call, tournamentId)) reply.MiniTournamentDetailsTO = cycle->Details();
    return reply;
}

// Pays the prize, if the player hasn't claimed it yet. A repeated claim is no error: the client may send it twice, and has already added
// the coins.
MiniTournamentLeaderboardServiceResponse ClaimMini(Call& call, const std::string& tournamentId) {
    const Ptr<MiniEntries> entries = EntriesOf(call);
    if (const MiniEntry entry = entries->ByCycle.Get(tournamentId); entry.IsSettled) {
        entries->ByCycle.Remove(tournamentId);
        Account(call).Win(entry.Reward);
    }
    return GetStandings(call, tournamentId);
}

std::string ChangeMini(Call& call, const DevCommand::Words& words) {
    const std::string& verb = words[0];
    if (miniSwitch.TryTurn(call, verb)) return "ok";
    const std::int64_t number = Parse::Long(words[1]).value();
    if (verb == "starts" || verb == "ends") return ToText(MoveClockTo(call, Cycles, verb == "starts", number).start);

    const int index = MiniPlans().FindIndex([&](const MiniPlan& plan) { return plan.id == words.At(2, "sprint"); });
    if (index < 0) Throw("There is no such mini tournament");
    MiniCycle cycle(call, MiniPlans()[index], verb == "win" ? Cycles.LastEnded(call.Now()) : Cycles.Latest(call.Now()));
    if (verb == "score") cycle.Score(number);
    else if ((verb == "rank" || verb == "win") && !MiniPlans()[index].IsForTeams()) cycle.Enter().PlaceMeAt(number);
    else Throw("There is no such change");
    return ToJson(*cycle.Details());
}

const DueHook endedMinis(SettleMinis);
const PlayerPayloadHook miniSchedules(AddMinis);
const SpinHook miniSpins({.answer = ScoreMiniSpin, .offerTaken = ScoreMiniOffer});
const TickHook miniWinners(SettleMinisOfAll);
const ServiceMethod miniMethods[] = {{"miniTournamentsService/getMiniTournamentLeaderBoard", GetStandings},
                                     {"miniTournamentsService/checkForPlayerWin", CheckForWin<WonMinisOf>},
                                     {"miniTournamentsService/claimTournamentReward", ClaimMini}};
const DevCommand
    miniCommand("mini <on | off | starts <in seconds> | ends <in seconds> | score <coins> | rank <n> | win <rank>> [tournament]",
                ChangeMini);

}

}
