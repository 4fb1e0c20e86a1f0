#include "game/slots/SlotMachine.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/reels/ResultSymbols.h"
#include "tests/game/machines/cash/QueueMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct PixieGlowTest : QueueMachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
};

TEST_F(PixieGlowTest, TheDragonBringsAFrontOrbWhichComesBackAtTheEndOfItsQueue) {
    Enter("PixieGlow");
    Ask("instantOrb");
    Spin();
    PlayUntilHeld();
    const auto orb = Queue(LastRecord()["InstantOrb"].AsInt() + 1)->Front();
    StepSeconds(2.6);
    EXPECT_EQ(orb->OwnerSceneObject().Parent()->Name(), "popupOrbParent");
    if (orb->Type() == QueuePrizeEnum::Credit) {
        EXPECT_EQ(LastRecord()["TotalAdditionalPay"], orb->Amount());
        EXPECT_EQ(TextOf("prizeAmountText"), orb->NumberText());
        EXPECT_EQ(TextOf("prizeTypeText"), "COINS");
    }
    StepSeconds(3.8);
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.3);
    EXPECT_FALSE(Machine()->IsHeld());
    WaitIdle();
    const List<List<int>> announced = Announced();
    Spin();
    StepSeconds(0.6);
    EXPECT_EQ(Shown(), announced);
    EXPECT_EQ(orb->OwnerQueue()->Prizes().Last(), orb);
    EXPECT_TRUE(orb->IsVisible());
    EXPECT_EQ(orb->OwnerSceneObject().LocalPosition(), orb->OwnerQueue()->PositionOf(4));
}

TEST_F(PixieGlowTest, TheDragonSaysWhenHisOrbIsAJackpotAndThenComesItsSum) {
    Enter("PixieGlow");
    Ask("givenJackpot");
    for (int spin = 0; spin < 5; ++spin) WaitIdle(), Spin();
    PlayUntilHeld();
    EXPECT_EQ(TextOf("prizeTypeText"), "JACKPOT");
    EXPECT_EQ(TextOf("prizeAmountText"), "");
    PlayUntil([] { return !Machine()->IsHeld(); });
    EXPECT_TRUE(StepUntil([] { return Machine()->ResultsRenderer()->CoinShowerController()->IsCoinShowerDisplayed(); }, 0.5));
    WaitIdle();
    EXPECT_GT(LastRecord()["ProgressivesWins"].AsInt64(), 0);
}

TEST_F(PixieGlowTest, AFlowerDoesNotCelebrateFreeGamesThatTheDragonHasGiven) {
    Enter("PixieGlow");
    Ask("givenGames");
    for (int spin = 0; spin < 5; ++spin) WaitIdle(), Spin();
    PlayUntil([] { return IsHeard(GameSettings().WinStreakFeatureBell1SoundId()); });
    for (const auto& symbol : ResultSymbols(Machine()->Reels())) EXPECT_FALSE(symbol->IsAnimating()) << symbol->SymbolId();
}

TEST_F(PixieGlowTest, TheDragonVisitsEachReelOnceAndItsWildsStayUntilTheNextSpin) {
    Enter("PixieGlow");
    Ask("dragonWilds");
    Spin();
    PlayUntilHeld();
    const List<Cell> wilds = Listed("AddedWildsPositions");
    List<int> reels;
    for (const Cell wild : wilds)
        if (!reels.Contains(wild.col)) reels.Add(wild.col);
    const auto isVisited = [&](int reel) { return Covered().Any([&](Cell cell) { return cell.col == reel; }); };
    for (int visit = 0; visit < reels.Count(); ++visit) {
        ASSERT_TRUE(StepUntil([&] { return isVisited(reels[visit]); }, 2.5));
        for (int later = visit + 1; later < reels.Count(); ++later) EXPECT_FALSE(isVisited(reels[later]));
        EXPECT_EQ(TurningReels(), 5);
    }
    EXPECT_EQ(Covered(), wilds);
    StepSeconds(1.5);
    EXPECT_TRUE(Machine()->IsHeld()) << "the dragon flies home";
    StepSeconds(0.5);
    EXPECT_FALSE(Machine()->IsHeld());
    WaitIdle();
    EXPECT_EQ(ShownFace(), LastRecord()["SlotFace"].AsText());
    Spin();
    EXPECT_TRUE(Covered().IsEmpty());
}

TEST_F(PixieGlowTest, ABoughtMultiplierIsForTheLinesAndStandsOnItsBadge) {
    Enter("PixieGlow");
    Buy(0);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_FALSE(Child("winMultiplierParent")->IsActive());
    WaitIdle();
    replies.Clear();
    Buy(2);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(TextOf("winMultiplierText"), "LINE WINS ×3");
    PlayUntil([&] { return !LastRecord()["SlotPayResultInfos"].Items().IsEmpty(); });
    EXPECT_EQ(LastRecord()["SlotPayResultInfos"][0]["Multiplier"].AsInt() % 3, 0);
    WaitIdle();
    EXPECT_FALSE(Child("winMultiplierParent")->IsActive());
}

}
}
