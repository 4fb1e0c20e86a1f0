#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "game/features/inbox/InboxState.h"
#include "game/features/journey/JourneyState.h"
#include "game/features/puzzle/PuzzleManager.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/TimedEventTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct PuzzleTest : TimedEventTest {
    static void Open() {
        Stats()->OnOneTimePopupDisplayed("PuzzleIntro");
        ScrollTo("PuzzleTile/tileButton");
        Press("PuzzleTile/tileButton");
        Play("wait for PuzzleView/closeButton \n wait 500ms");
    }
    static int TopPiece() { return Puzzle().UnplacedPieceIndexes().Last(); }
    static Vec2 PlaceOfCell(int cell) { return Screen::FromWorld(ScriptPlayer::FindShown(Format("cell{0}", cell))->WorldPosition()); }
    static void Carry(int piece, int cell) {
        const Vec2 from = ScriptPlayer::PlaceOf(Format("placeablePiecesParent/piece{0}", piece));
        Input::PressPointer(from), Step();
        for (const float share : {0.5f, 1.f}) Input::MovePointer(Lerp(from, PlaceOfCell(cell), share)), Step();
    }
    static void Drop(int cell) { Input::ReleasePointer(PlaceOfCell(cell)), Step(); }
    static bool IsOnBoard(int piece) { return IsShown(Format("slot{0}/piece{0}", piece)); }
    static std::int64_t CoinsOf(int level) {
        return StorageItemUtils::SumOfRewards(Puzzle().ActiveMilestones()[level - 1]->RewardStorageItems(), "Coins");
    }
    static void ClaimLevel(int level) { Puzzle().ClaimMilestone(*Puzzle().ActiveMilestones()[level - 1]); }

    void SetUp() override {
        backend.Command("puzzle on");
        Start();
    }
};

TEST_F(PuzzleTest, SpinsEarnAPieceThatIsDraggedHomeAndStaysThere) {
    StartWith({"puzzle begin Reef", "puzzle points 50"});
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Play("enter ScorchPepper \n wait idle \n tap spinButton \n wait for PuzzleNotification/dismissButton");
    EXPECT_EQ(TextOf("PuzzleNotification/title"), "First piece unlocked!");
    EXPECT_THAT(analytics->Take(), HasSubstr("puzzle_id='Reef' puzzle_milestone_id='Reef1'"));
    Play("wait idle \n leave \n wait 1s");
    EXPECT_TRUE(IsShown("laterGift") && !IsShown("PuzzleTile")) << "an arrow says where to look";
    ScrollTo("PuzzleTile/tileButton");
    Press("PuzzleTile/tileButton"), Press("continueButton");
    Play("wait for milestone1/claimButton \n expect milestone1/progressBar/label 60 / 60 \n expect milestonesTab/notification/label 1");
    EXPECT_EQ(TextOf("milestoneListView/titleText"), "King of the Reef – your progress");
    EXPECT_FALSE(IsOn("milestone3/claimButton"));

    SCOPED_TRACE("claiming the milestone");
    EXPECT_THAT(Typed(analytics->EventsCommonData()), HasSubstr(Format("total_puzzle_points={0}L", Puzzle().Points())));
    const std::int64_t before = Coins();
    Press("milestone1/claimButton");
    Play("wait 5s \n expect milestone1/claimButton/label COLLECTED \n expect marker0/check \n expect puzzleTab/notification/label 1");
    EXPECT_EQ(ShownCoins(), before + CoinsOf(1));
    EXPECT_THAT(analytics->Take(), HasSubstr(Format("puzzle_milestone_id='Reef1' total_coin_rewards={0}L", CoinsOf(1))));
    Play("tap scoringTab \n expect PuzzleRuleFree/amountText 100 \n tap puzzleTab \n wait 300ms");

    SCOPED_TRACE("placing the piece");
    const int piece = TopPiece(), elsewhere = (piece + 7) % 15;
    Carry(piece, elsewhere);
    EXPECT_TRUE(IsShown(Format("cell{0}/light", elsewhere)));
    Drop(elsewhere);
    EXPECT_FALSE(IsShown(Format("cell{0}/light", elsewhere)));
    EXPECT_THAT(Puzzle().UnplacedPieceIndexes(), ElementsAre(piece));
    Carry(piece, piece), Drop(piece);
    EXPECT_TRUE(IsOnBoard(piece));
    EXPECT_EQ(TextOf("puzzlePieceProgressTextField"), "1 of 15 pieces");

    SCOPED_TRACE("after a restart");
    StepSeconds(1);
    Restart(), Open(), Press("puzzleTab");
    EXPECT_TRUE(IsOnBoard(piece));
    Press("PuzzleView/closeButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(PuzzleTest, AQuickHandFinishesThePictureWhileSlowAnswersComeIn) {
    StartWith({"puzzle begin Castle", "puzzle points 9000", "puzzle quiet", "puzzle claim 17"});
    Open();
    Press("milestone18/claimButton");
    ScratchACard();
    Play("wait for PuzzleView/closeButton \n wait 1s \n expect assemblyView");
    const int buried = Puzzle().UnplacedPieceIndexes().First();
    EXPECT_TRUE(IsShown(Format("piece{0}/dimmer", buried)));

    backend.Command("delay 700");
    for (int placed = 0; placed < 15; ++placed) {
        ASSERT_EQ(Puzzle().UnplacedPieceIndexes().Count(), 15 - placed);
        const int piece = TopPiece();
        Carry(piece, piece), Step(5), Drop(piece);
        ASSERT_TRUE(IsOnBoard(piece)) << placed;
    }
    Play("expect trophy \n wait 3s \n expect puzzlePieceProgressTextField 15 of 15 pieces");
    StartWith({"heal"});
    EXPECT_EQ(Puzzle().PlacedPieceIndexes().Count(), 15);
    EXPECT_TRUE(IsInSync());
}

TEST_F(PuzzleTest, AMilestonePaysOnceWhateverBecomesOfItsReplyAndNeverUnearned) {
    StartWith({"puzzle points 250", "puzzle quiet"});
    const std::int64_t before = Coins();
    backend.Command("fail lose claimMileStone");
    ClaimLevel(1);
    ASSERT_TRUE(StepUntil([&] { return Coins() != before; }));
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);

    backend.Command("delay 1000");
    ClaimLevel(2);
    ASSERT_TRUE(StepUntil([&] { return ServerStats().RegularCurrency != Coins(); }, 3));
    StartWith({"heal"});
    StepSeconds(2);
    EXPECT_EQ(Coins(), before + CoinsOf(1) + CoinsOf(2));
    EXPECT_EQ(Puzzle().UnplacedPieceIndexes().Count(), 2);

    ClaimLevel(3);
    Play("wait for primaryButton");
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    EXPECT_EQ(ServerStats().RegularCurrency, before + CoinsOf(1) + CoinsOf(2));
    ForgetErrors();
}

TEST_F(PuzzleTest, WhatHePlaysAfterAPuzzlesEndCountsForTheNext) {
    Play("enter ScorchPepper \n wait idle \n backend puzzle end -10 \n repeat 2 \n backend next lose \n tap spinButton \n wait 1s \n wait "
         "idle "
         "\n end");
    EXPECT_EQ(Puzzle().Points(), 0);
    Restart();
    EXPECT_TRUE(Puzzle().IsEventActive());
    EXPECT_GT(Puzzle().Points(), 0);
}

TEST_F(PuzzleTest, WhatWaitsAtTheEndGoesToTheInbox) {
    backend.Core().Clock().Set((Puzzle().ActivePuzzleInfo()->PuzzleEvent->EndTimeStamp - 30) * 1000);
    StartWith({"puzzle points 300", "puzzle quiet"});
    int ends = 0;
    GameEngine::AddEventListener(PuzzleGameEvent::PuzzleEventEnded, {this, [&] { ++ends; }});
    Open();
    Play("expect milestonesTab/notification/label 3");
    EXPECT_EQ(HearerOf("milestonesTab/notification"), "milestonesTab");
    const std::int64_t earned = CoinsOf(1) + CoinsOf(2) + CoinsOf(3);
    ASSERT_TRUE(StepUntil([&] { return ends > 0; }, 31));
    EXPECT_FALSE(IsShown("milestonesTab/notification"));

    const std::int64_t before = Coins();
    Press("milestone1/claimButton"), StepSeconds(12);
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(Puzzle().IsEventActive()) << "the next has come";
    EXPECT_EQ(Puzzle().Points(), 0);
    const auto letters = GameEngine::GetStateController<InboxState>()->Records().InboxTO->Messages.Where(
        [](const auto& one) { return one->TemplateId == "PuzzleLeftovers"; });
    ASSERT_EQ(letters.Count(), 1);
    EXPECT_EQ(letters.First()->Rewards.Count(), 1);
    EXPECT_EQ(StorageItemUtils::SumOfRewards(letters.First()->Rewards, "Coins"), earned);
    Press("PuzzleView/closeButton");
    EXPECT_TRUE(IsUsable() && IsInSync());
}

TEST_F(PuzzleTest, TheTilesCountWhatHisOtherDeviceHasWonAndCollected) {
    StartWith({"journey on"});
    const auto counts = [this](const char* command) {
        backend.Command(command);
        Stats()->RequestFetchStateIfInLobby();
        ScrollTo("PuzzleTile/tileButton");
        const auto count = [](const char* badge) { return IsShown(badge) ? TextOf(std::string(badge) + "/label") : "none"; };
        return count("PuzzleTile/notification") + " " + count("JourneyTile/notification");
    };
    EXPECT_EQ(counts("puzzle points 300"), "3 none");
    EXPECT_EQ(counts("journey upto 1"), "3 2");
    OtherDevice(backend).Play("journeyService/claimRewards",
                              GameEngine::GetStateController<JourneyState>()->Records().PlayerJourneyData->CurrentMap->Id + "/1");
    EXPECT_EQ(counts("puzzle place 0"), "3 none");
}

TEST_F(PuzzleTest, TheBarRunsFromMarkerToMarkerAndAPictureThatIsMissingClosesTheWindow) {
    AddRows(
        R"({"Puzzles": [{"Id": "Tiny", "Title": "PuzzleTitle", "PuzzleAssetId": "noSuchPicture", "NumberOfPieces": 15}], "PuzzleMilestones": [
        {"Id": "c", "PuzzleId": "Tiny", "Level": 3, "Title": "PuzzleBonus", "TotalPointsRequired": 500, "Rewards": "PuzzlePiece~1"},
        {"Id": "a", "PuzzleId": "Tiny", "Level": 1, "Title": "PuzzleBonus", "TotalPointsRequired": 100, "Rewards": "PuzzlePiece~1"},
        {"Id": "b", "PuzzleId": "Tiny", "Level": 2, "Title": "PuzzleBonus", "TotalPointsRequired": 200, "Rewards": "Coins~1"}]})");
    StartWith({"puzzle begin Tiny"});
    const struct {
        std::int64_t points;
        List<std::string> unlocked, claimed;
        float markersPassed;
    } cases[] = {
        {50, {}, {}, 0.5f}, {100, {"a"}, {}, 1}, {400, {"b"}, {"a"}, 1.75f}, {500, {"a", "b", "c"}, {}, 3}, {500, {"c"}, {"b", "a"}, 3}};
    for (const auto& [points, unlocked, claimed, markersPassed] : cases) {
        Puzzle().ActivePuzzleTO() = {.PuzzlePoint = points, .ClaimedMilestones = claimed, .UnlockedMilestones = unlocked};
        EXPECT_NEAR(Puzzle().ProgressAlong(3) * 3, markersPassed, 0.001) << points;
    }

    Stats()->OnOneTimePopupDisplayed("PuzzleIntro");
    Home()->OpenPuzzleView();
    StepSeconds(3);
    EXPECT_TRUE(IsUsable());
    ExpectError("Unable to load puzzle image", 1);
    ExpectError("noSuchPicture");
}

}
}
