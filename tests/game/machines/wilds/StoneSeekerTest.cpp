#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct StoneSeekerTest : WildMachineFixture {
    static int Played() { return Machine()->FreeGameLogicController()->CurrentNumberOfSpins(); }
    static int DarkSymbols() {
        int count = 0;
        for (const auto& reel : Machine()->Reels())
            count += reel->CurrentResultSymbols().Count([](const auto& view) { return view->SymbolImage()->GetColor().r < 0.3f; });
        return count;
    }
    static std::string Sign() { return Child("stonesText")->Get<Label>()->Text(); }
};

TEST_F(StoneSeekerTest, RespinsOfTheLastFreeSpinSurviveAKillAndPayTheirTotalOnce) {
    Enter("StoneSeeker");
    const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBet();
    Ask("lastSpin");
    Spin();
    PlayUntilHeld();
    StepSeconds(0.7);
    EXPECT_EQ(Covered(), Listed("StickyMap"));
    EXPECT_EQ(DarkSymbols(), 18 - 5);
    EXPECT_TRUE(IsHeard("StoneSeekerClick"));

    PlayUntil([&] { return replies.Count() == 3; });
    RestartAndResume();
    EXPECT_EQ(Covered().Count(), 7);
    EXPECT_THAT(Sign(), testing::HasSubstr(FormatCount(7 * 2 * bet)));
    EXPECT_TRUE(Child("respinHint")->IsActive());
    PlayUntil([&] { return replies.Count() == 5; });
    EXPECT_EQ(Played(), 1);
    const std::int64_t before = Stats()->RegularCurrency();
    PlayUntilHeld();
    EXPECT_EQ(Covered().Count(), 8);
    EXPECT_EQ(AnimationOf(Machine()->GetOffScreenAnimationSceneObject("STS_secondary_jp_vfx")), "Win");
    EXPECT_THAT(Sign(), testing::HasSubstr(FormatCount(8 * 2 * bet)));
    EXPECT_FALSE(Child("respinHint")->IsActive()) << "no respin will follow";
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), before + 8 * 2 * bet);
    EXPECT_EQ(DarkSymbols(), 0);
    EXPECT_TRUE(IsInSync());
}

TEST_F(StoneSeekerTest, TheStonesThatFillTheGridPayWithoutAnotherRespin) {
    Enter("StoneSeeker");
    Ask("allStones");
    Spin();
    PlayUntil([&] { return replies.Count() == 4 && Machine()->IsHeld(); });
    StepSeconds(1.5);
    EXPECT_EQ(Covered().Count(), 18);
    EXPECT_THAT(Sign(), testing::HasSubstr("JACKPOT"));
    WaitIdle();
    EXPECT_EQ(replies.Count(), 4);
    EXPECT_GT(replies.Last().record["ProgressivesWins"].AsInt64(), 0);
    EXPECT_TRUE(IsInSync());
    PlayOutcome("lose");
    EXPECT_TRUE(Covered().IsEmpty());
    EXPECT_EQ(DarkSymbols(), 0);
}

TEST_F(StoneSeekerTest, TheSpinAfterTheRespinsCountsAgainAndTakesTheStonesAway) {
    Enter("StoneSeeker");
    const std::string rule = Sign();
    Ask("firstSpin");
    Spin();
    PlayUntil([&] { return replies.Count() == 3 && Machine()->IsShowingWinnings(); });
    EXPECT_NE(Sign(), rule);
    PlayUntil([&] { return replies.Count() == 4 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Sign(), rule);
    EXPECT_EQ(Played(), 2);
    EXPECT_TRUE(Covered().IsEmpty());
    EXPECT_EQ(DarkSymbols(), 0);
}

}
}
