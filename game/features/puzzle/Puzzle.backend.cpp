#include "backend/DueHook.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/slots/PlayTally.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/values/Random.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/features/quests/QuestItemVO.h"
#include "game/features/scratchers/Scratchers.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// Each puzzle is on for a week, from Monday to Monday. The rows of "Puzzles" take turns.
constexpr Schedule PuzzleWeeks{.length = TimeSpan::FromDays(7), .offset = TimeSpan::FromDays(4)};
// In "QuestsItems", the rows whose ids begin with this say how to earn points for the puzzle.
constexpr std::string_view PuzzleRulePrefix = "PuzzleRule";

struct PuzzleTable {
    PuzzleEvent Event;
    PlayerPuzzleTO Record;
    List<int> Box;                                 // the pieces that he hasn't earned yet; he gets them from the end of the list
    Dictionary<std::string, std::int64_t> Counted; // his progress toward the next points of each rule, by the rule's id
    List<std::string> Untold;                      // milestones that he has reached, but of which the client doesn't know yet

    FIELDS(PuzzleTable, void, Event, Record, Box, Counted, Untold)
};

const FeatureSwitch puzzleSwitch("puzzle");

PuzzleTable& TableOf(Call& call) { return *call.Player().Get<PuzzleTable>(); }
bool ArePuzzlesOn(Call& call) { return !call.Config().Rows<PuzzleVO>("Puzzles").IsEmpty() && !puzzleSwitch.IsOff(call); }

void GainPuzzlePoints(Call& call, std::int64_t points) {
    PuzzleTable& table = TableOf(call);
    const std::int64_t before = table.Record.PuzzlePoint, now = table.Record.PuzzlePoint = Saturate::Add(before, points);
    const auto isPassed = [&](const Ptr<PuzzleMilestoneVO>& row) {
        return row->PuzzleId == table.Event.PuzzleId && before < row->TotalPointsRequired && row->TotalPointsRequired <= now;
    };
    for (const auto& milestone : OrderedByLevel(call.Config().Rows<PuzzleMilestoneVO>("PuzzleMilestones").Values().Where(isPassed))) {
        table.Record.UnlockedMilestones.Add(milestone->Id);
        table.Untold.Add(milestone->Id);
    }
}

void CountPlayForPuzzle(Call& call, const PlayTally& tally) {
    if (!call.Player().Has<PuzzleTable>()) return;
    PuzzleTable& table = TableOf(call);
    std::int64_t points = 0;
    for (const std::string& id : table.Event.Rules) {
        const Ptr<QuestItemVO> rule = call.Config().Rows<QuestItemVO>("QuestsItems").Get(id);
        if (!rule || rule->TriggerAmount() < 1 || !tally.IsAt(rule->TargetGame)) continue;
        const std::int64_t counted = Saturate::Add(table.Counted.Get(id), tally.Count(rule->TriggerSubtype()));
        table.Counted.Set(id, counted % rule->TriggerAmount());
        for (const Ptr<StorageItemSTO>& reward : rule->Rewards())
            if (reward->StorageItemId == call.Config().Setting("PuzzlePointId"))
                points = Saturate::Add(points, Saturate::Multiply(counted / rule->TriggerAmount(), reward->AmountToStore));
    }
    GainPuzzlePoints(call, points);
}

void TellMilestones(Call& call, OtherMembers& news) {
    if (call.Player().Has<PuzzleTable>() && !TableOf(call).Untold.IsEmpty())
        news.Add(PuzzleBatchSlice{std::exchange(TableOf(call).Untold, {})});
}

// Marks the milestone as claimed and gives the player its puzzle pieces. Returns its other rewards: the caller must give him those.
List<Ptr<StorageItemSTO>> TakeMilestone(Call& call, const std::string& id) {
    PuzzleTable& table = TableOf(call);
    if (!table.Record.UnlockedMilestones.Remove(id)) RefuseDeviceBehind("That milestone does not wait for a claim");
    table.Record.ClaimedMilestones.Add(id);

    List<Ptr<StorageItemSTO>> others;
    const Ptr<PuzzleMilestoneVO> milestone = call.Config().Rows<PuzzleMilestoneVO>("PuzzleMilestones").Get(id);
    for (const Ptr<StorageItemSTO>& reward : ParseRewards(milestone ? milestone->Rewards : "")) {
        if (reward->StorageItemId != call.Config().Setting("PuzzlePieceId")) others.Add(reward);
        else
            for (std::int64_t left = reward->AmountToStore; left > 0 && !table.Box.IsEmpty(); --left)
                table.Record.PuzzlePiecesUnlocked.Add(table.Box.TakeLast());
    }
    return others;
}

// Begins the next puzzle. If the player hasn't claimed all rewards of the previous one, he gets them as an inbox message.
void BeginPuzzle(Call& call, const PuzzleVO& puzzle) {
    List<Ptr<StorageItemSTO>> unclaimed;
    for (const std::string& id : List<std::string>(TableOf(call).Record.UnlockedMilestones)) unclaimed.AddRange(TakeMilestone(call, id));
    PostLeftovers(call, "PuzzleLeftovers", unclaimed);
    const Occurrence week = PuzzleWeeks.Latest(call.Now());
    PuzzleTable& table = TableOf(call) = {.Event = {.Id = Format("{0}{1}", puzzle.Id, week.number),
                                                    .StartTimeStamp = week.start / 1000,
                                                    .EndTimeStamp = week.end / 1000,
                                                    .PuzzleId = puzzle.Id}};
    for (const auto& [id, rule] : call.Config().Rows<QuestItemVO>("QuestsItems"))
        if (id.starts_with(PuzzleRulePrefix)) table.Event.Rules.Add(id);
    for (int piece = 0; piece < puzzle.NumberOfPieces; ++piece) table.Box.Add(piece);
    Random(std::uint64_t(week.number)).Shuffle(table.Box);
}

void BeginPuzzleIfDue(Call& call) {
    if (ArePuzzlesOn(call) && call.Now() / 1000 >= call.Player().Peek<PuzzleTable>().Event.EndTimeStamp)
        BeginPuzzle(call, *PuzzleWeeks.Latest(call.Now()).Pick(SizedFor(UsualBet(call), call.Config().Rows<PuzzleVO>("Puzzles"))));
}

void AddPuzzleSlice(Call& call, FetchPlayerServiceResponse& payload) {
    if (!ArePuzzlesOn(call)) return;
    const PuzzleTable& table = TableOf(call);
    payload.Slices.Add(PuzzleSlice{Create<PuzzleInfo>(PuzzleInfo{Create<PlayerPuzzleTO>(table.Record), Create<PuzzleEvent>(table.Event)})});
}

PuzzleServiceResponse GetPuzzleStats(Call& call) {
    PuzzleServiceResponse reply;
    reply.PlayerPuzzleTO = Create<PlayerPuzzleTO>(TableOf(call).Record);
    return reply;
}

PuzzleServiceResponse SavePlacement(Call& call, const std::string&, int piece) {
    TableOf(call).Record.Arrange(piece);
    return GetPuzzleStats(call);
}

// Pays the milestone's rewards. If its puzzle has just ended, the reply has no rewards but is no error, as they are in the inbox.
MilestoneClaimedResponse ClaimMilestone(Call& call, const std::string&, const std::string& eventId, const std::string& milestoneId) {
    MilestoneClaimedResponse reply;
    if (eventId == TableOf(call).Event.Id) reply.Rewards = TakeMilestone(call, milestoneId);
    reply.Scratchers = GrantWithScratchers(call, reply.Rewards, ScratcherWinSourceEnum::Puzzle);
    reply.PlayerPuzzleTO = Create<PlayerPuzzleTO>(TableOf(call).Record);
    reply.VIPStatus = Account(call).VipStatus();
    return reply;
}

// The command `puzzle`. `quiet` drops the toasts that are due. `claim` claims the next milestones, but gives the player only their puzzle
// pieces.
std::string RunPuzzleCommand(Call& call, const DevCommand::Words& words) {
    if (puzzleSwitch.TryTurn(call, words[0])) return "ok";
    PuzzleTable& table = TableOf(call);
    if (words[0] == "begin") BeginPuzzle(call, call.Config().Row<PuzzleVO>("Puzzles", words[1]));
    else if (words[0] == "points") GainPuzzlePoints(call, std::max<std::int64_t>(0, std::stoll(words[1])));
    else if (words[0] == "quiet") table.Untold.Clear();
    else if (words[0] == "claim")
        for (int left = std::stoi(words[1]); left > 0; --left) TakeMilestone(call, std::string(table.Record.UnlockedMilestones.First()));
    else if (words[0] == "place")
        for (int left = std::stoi(words[1]); left > 0; --left) table.Record.Arrange(table.Record.PuzzlePiecesUnlocked.First());
    else if (words[0] == "end") table.Event.EndTimeStamp = call.Now() / 1000 + std::stoll(words[1]);
    else Throw("That is nothing to do to a puzzle");
    return "ok";
}

const ServiceMethod puzzleMethods[] = {{"puzzleService/getPlayerStats", GetPuzzleStats},
                                       {"puzzleService/savePuzzleProgress", SavePlacement},
                                       {"puzzleService/claimMileStone", ClaimMilestone, RunsOnce}};
const PlayHook puzzlePoints(CountPlayForPuzzle);
const DueHook puzzleWeeks(BeginPuzzleIfDue);
const PlayerPayloadHook puzzleSlice(AddPuzzleSlice);
const NewsHook puzzleNews(TellMilestones);
const DevCommand puzzleCommand("puzzle begin <row> | points <n> | quiet | claim <n> | place <n> | end <in seconds> | on | off",
                               RunPuzzleCommand);

}

}
