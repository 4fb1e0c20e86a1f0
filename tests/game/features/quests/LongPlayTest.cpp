#include "backend/players/Bots.h"
#include "backend/slots/Machine.h"
#include "backend/slots/SlotSession.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Format.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/inbox/InboxRecords.h"
#include "game/features/journey/JourneyRecords.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/features/quests/QuestsRecords.h"
#include "game/lobby/games/LobbyGames.backend.h"
#include "tests/support/EngineTest.h"
#include "tests/support/LoneBatch.h"

namespace Com::Velquor::Corvane {
namespace {

// A new player at the smallest bet, with the game's real configuration. Only the backend runs, as he needs hundreds of spins. The first
// reply to each call is lost, and the second must bring the same news.
struct LongPlayTest : EngineTest {
    LongPlayTest() {
        backend.AddPlayer("p", 7);
        backend.Command("jackpot still");
    }

    JsonValue Send(const std::string& method, const std::string& fields = {}) {
        const LoneBatch sent{method + "/p/1/" + fields, ToText(++batches)};
        const JsonValue lost = sent.Send(backend).Slices.members;
        batch = sent.Send(backend);
        if (const JsonValue& told = batch.Slices.members; told != lost)
            Throw(Format("{0} told of\n{1}\nand then of\n{2}", method, lost.ToText(), told.ToText()));
        const JsonValue reply = JsonValue::Parse(batch.BatchResponses[0]);
        if (reply["ResultCode"] != 0) Throw(method + ": " + reply.ToText());
        return reply;
    }

    template <class Record> Record& Kept() { return *backend.Core().Store().Find("p")->Get<Record>(); }
    std::int64_t Coins() { return Kept<PlayerStatsTO>().RegularCurrency; }

    // One paid spin, and all that follows from it.
    void PlayRound(const std::string& game) {
        const std::string title = game.empty() ? "SavannaHunt" : game.substr(0, game.rfind("Slots"));
        const auto& machine = Server::Machine::OfTitle(CookedContent::Folder(), title);
        const auto round = [&] { return Kept<Server::SlotSession>().round; };
        do {
            if (++spins > mostSpins) Throw("He is stuck at " + title);
            const std::string& row = machine.FindMode(round() ? round()->mode : "")->id;
            Send("slotsService/spinV2", Format("{0}/{1}/null/0/null/{2}/Lobby", row, machine.plan.multipliers.First(), spins));
        } while (round());
    }

    // Plays ten rounds. Only then do the tests ask how far he is in the journey or the puzzle, as asking takes longer than a spin.
    void PlayAWhile(const std::string& game) {
        for (int round = 0; round < 10; ++round) PlayRound(game);
    }

    Ptr<QuestTO> Quest() const { return batch.Slices.As<QuestsBatchSlice>()->ActiveQuestTO; }

    void FinishQuest() {
        while (const auto task = Quest()->QuestItemsTOs.Find([](const auto& one) { return !one->Is(AchievementStateEnum::Collected); })) {
            if (task->Is(AchievementStateEnum::Completed)) Send("questService/collectQuestItem", task->AchievementId);
            else PlayRound(GameFor(backend.Core().Config().Row<QuestItemVO>("QuestsItems", task->AchievementId)));
        }
    }

    // The machine for this task. If it asks for different machines, he changes after every five spins.
    std::string GameFor(const QuestItemVO& task) {
        Server::Call call = *Server::CallOf(backend.Core(), "p");
        const List<std::string> games = Server::OpenGames(call);
        return task.TriggerSubtype() == "DifferentMachines" ? games[spins / 5 % games.Count()] : task.TargetGame;
    }

    std::string AwaitQuest() {
        backend.Command("clock +2m");
        for (int call = 0; call < 2; ++call) Send("questService/checkForNewQuest");
        return Quest()->QuestId;
    }

    Ptr<PlayerJourneyData> Map() {
        return FromJsonValue<PlayerJourneyData>(Send("journeyService/getPlayerData", "1")["PlayerJourneyData"]);
    }
    Ptr<PlayerPuzzleTO> Board() { return FromJsonValue<PlayerPuzzleTO>(Send("puzzleService/getPlayerStats", "1")["PlayerPuzzleTO"]); }

    TestBackend backend{CookedContent::Folder()};
    BaseBatchResponse batch;
    int spins = 0, mostSpins = 4000, batches = 0;
};

TEST_F(LongPlayTest, PlayAloneFinishesAChainAMapAndAPuzzleWhichPayOnceThoughTheyAreOver) {
    const std::string week = Send("playerService/fetchPlayer")["PuzzleInfo"]["PuzzleEvent"]["Id"].AsText();
    FinishQuest();
    ASSERT_EQ(AwaitQuest(), "Safari");
    FinishQuest();
    EXPECT_EQ(AwaitQuest(), "LuckyStreak");

    for (auto place = Map()->CurrentLocation; !place->IsComplete(); place = Map()->CurrentLocation) PlayAWhile(place->GameId);
    const Ptr<PlayerJourneyData> walked = Map();
    EXPECT_EQ(walked->UnclaimedLocationCount, 10);

    while (Board()->UnlockedMilestones.Count() < 18) PlayAWhile("");
    List<std::string> milestones = Board()->UnlockedMilestones;
    const std::string grandPrize = milestones.TakeLast();
    const auto claimMilestone = [&](const std::string& id) { Send("puzzleService/claimMileStone", Format("1/{0}/{1}", week, id)); };
    for (const std::string& id : milestones) claimMilestone(id);
    for (const Ptr<PlayerPuzzleTO> board = Board(); const int piece : board->PuzzlePiecesUnlocked)
        Send("puzzleService/savePuzzleProgress", Format("1/{0}", piece));
    EXPECT_EQ(Board()->PuzzlePiecesArranged.Count(), 15);

    // He comes back long after the map and the puzzle have ended. What he hadn't claimed is in his inbox, so claiming it now pays nothing.
    backend.Command("clock +400h");
    const std::int64_t before = Coins();
    for (int start = 0; start < 2; ++start) {
        Send("playerService/fetchPlayer");
        Send("journeyService/claimRewards", walked->CurrentMap->Id + "/1");
        claimMilestone(grandPrize);
    }
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(Map()->CurrentLocation->Index, 0);
    const auto unclaimed = backend.Core().Config().Row<PuzzleMilestoneVO>("PuzzleMilestones", grandPrize).RewardStorageItems();
    const auto messages = FromJsonValue<InboxTO>(Send("playerService/fetchPlayer")["InboxTO"])->Messages;
    for (const auto& [from, rewards] : {std::pair("JourneyLeftovers", walked->UnclaimedRewardList), {"PuzzleLeftovers", unclaimed}}) {
        const auto letters = messages.Where([&](const auto& message) { return message->TemplateId == from; });
        ASSERT_EQ(letters.Count(), 1) << from;
        EXPECT_EQ(StorageItemUtils::SumOfRewards(letters.First()->Rewards, "Coins"), StorageItemUtils::SumOfRewards(rewards, "Coins"))
            << from;
    }
}

TEST_F(LongPlayTest, EveryQuestCanBeDone) {
    for (const char* command : {"level 200", "give Coins 1000000000"}) backend.Command(command);
    const List<Ptr<QuestVO>> quests = backend.Core().Config().Rows<QuestVO>("Quests").Values();
    for (const Ptr<QuestVO>& quest : quests.Where([](const auto& row) { return !row->IsClanQuest && row->Original.empty(); })) {
        SCOPED_TRACE(quest->Id);
        backend.Command("quest deal " + quest->Id);
        ASSERT_EQ(AwaitQuest(), quest->Id);
        mostSpins = spins + 1500; // ten times what most quests take
        FinishQuest();
    }
}

}
}
