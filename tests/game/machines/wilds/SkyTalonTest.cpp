#include "engine/animation/Skeleton.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SkyTalonTest : MachineFixture {
    static bool IsFramed(int reel) { return Child(Format("ExtendedReelsAnimators{0}", reel))->Get<Animator>()->GetBool("isVisible"); }
    static bool IsLastReelWild() { return ShownFace().ends_with("&SKT_Wild~SKT_Wild~SKT_Wild"); }
    static std::string Eagle() { return Child("eagleSkeleton")->Get<Skeleton>()->AnimationName(); }
    static int Held() { return StickyMap(Machine()->Reels()).Cells().Count(); }
};

TEST_F(SkyTalonTest, AfterItsFlashTheBoltsReelIsWildForARespinThatNeedsNoBetAndNoTapEvenOverAResume) {
    Enter("SkyTalon");
    const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBet();
    Ask("lastReelWild");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    const int held = replies[0].record["StuckSymbolsInfo"].Count();
    EXPECT_EQ(Held(), held);
    EXPECT_FALSE(Machine()->OverrideTurboModeAnticipation()) << "its two scatters keep nobody waiting";
    StepSeconds(0.8);
    EXPECT_FALSE(IsFramed(4) || IsLastReelWild());
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_TRUE(IsFramed(4) && IsLastReelWild());
    EXPECT_FALSE(Machine()->HyperBonusButton()->Interactable());

    RestartAndResume();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsSpinning(); }));
    EXPECT_TRUE(IsFramed(4));
    EXPECT_EQ(Held(), held);
    WaitIdle();
    EXPECT_FALSE(IsFramed(4));
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - bet + replies[1].won);

    PlayOutcome("bigWin");
    EXPECT_EQ(Held(), 0);
    EXPECT_EQ(Eagle(), "Fly");
    PlayOutcome("win");
    EXPECT_EQ(Eagle(), "Idle");
}

TEST_F(SkyTalonTest, LightningStrikesTheReelsWhereTheyStand) {
    Enter("SkyTalon");
    Ask("freeGames");
    Spin();
    PlayUntil([] { return IsFramed(3); });
    EXPECT_EQ(Child("baseMachine")->Scale(), Vec2(1, 1));
}

TEST_F(SkyTalonTest, EveryRespinWinsAndKeepsItsBanner) {
    Enter("SkyTalon");
    int banners = 0;
    for (int i = 0; i < 12; ++i) {
        PlayOutcome("respin");
        EXPECT_TRUE(replies.Last().record["IsRespin"].AsBool());
        EXPECT_GT(replies.Last().won, 0);
        const std::int64_t bets = replies.Last().won / Machine()->ActiveController()->PlayerBet();
        const bool hasBanner = bets >= 5 && bets < 15;
        EXPECT_EQ(Machine()->WinMessageView()->IsVisible(), hasBanner) << bets << ": a banner stays beside its sum";
        banners += hasBanner;
    }
    EXPECT_GT(banners, 0);
}

TEST_F(SkyTalonTest, ARespinTakesNoAutoSpin) {
    Enter("SkyTalon");
    Ask("respin lose");
    StartAutoSpins(10);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 9);
}

TEST_F(SkyTalonTest, ARespinOnTheLastFreeSpinUsesNoSpinAndEndsTheGame) {
    Enter("SkyTalon");
    Ask("lastSpin");
    Spin();
    PlayUntil([&] { return replies.Count() == 4 && !Machine()->IsSpinning(); });
    EXPECT_TRUE(replies[3].record["IsRespin"].AsBool());
    EXPECT_EQ(Machine()->CurrentSpinText()->Text(), "2");
    EXPECT_EQ(ShownFace(), replies[3].record["SlotFace"].AsText());
    WaitIdle();
    EXPECT_EQ(replies.Count(), 4);
    EXPECT_EQ(ShownFace(), replies[0].record["SlotFace"].AsText());
    EXPECT_TRUE(IsInSync());
}

}
}
