#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveViews.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "tests/game/features/battles/BattleFixture.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"
#include "tests/support/SpinReports.h"

namespace Com::Velquor::Corvane {
namespace {

struct CaravanTroveTest : WildMachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    static std::string Trove() { return TextOf("collectionMeterTransform/collectedText"); }
    static std::string Balls() { return TextOf("collectionMeterTransform/multiplierText"); }
    static int GoldenBalls() {
        int count = 0;
        for (const auto& reel : Machine()->Reels())
            count += reel->CurrentResultSymbols().Count([](const auto& view) {
                const auto gold = view->OwnerSceneObject().FindChild("goldLook");
                return gold && gold->IsActive();
            });
        return count;
    }
    std::int64_t Told(const char* field) const { return LastRecord()[field].AsInt64(); }
    static bool IsCollecting() { return Machine()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::PreHighlightAll; }
    void PlayUntilCollection(int reply) {
        PlayUntil([&] { return replies.Count() == reply && IsCollecting(); });
    }
};

TEST_F(CaravanTroveTest, AVisionWinsFreeSpinsWhoseWildsMakeTheWorthOfEachGoldenBall) {
    Enter("CaravanTrove");
    const std::int64_t before = Stats()->RegularCurrency();
    Ask("threeBalls");
    Spin();
    PlayUntil([] { return Machine()->ResultsRenderer()->WinMeter().IsCounting(); });
    StepSeconds(0.2);
    Machine()->SkipWinnings();
    PlayUntilHeld();
    EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), before - replies.First().cost);
    EXPECT_FALSE(Machine()->BettingView()->IsBettingControlsActive());
    ASSERT_TRUE(StepUntil([] { return IsHeard("CaravanTroveVision"); }));
    StepSeconds(3.9);
    EXPECT_TRUE(Machine()->IsInStandardGame());
    StepSeconds(0.2);
    EXPECT_TRUE(Machine()->IsInFreeGame());

    PlayUntilCollection(2);
    EXPECT_EQ(Trove(), "1,000");
    ASSERT_TRUE(StepUntil([] { return !IsCollecting(); }));
    EXPECT_GT(Told("TotalWildValue"), 1000);
    EXPECT_EQ(Trove(), FormatCount(Told("TotalWildValue")));
    EXPECT_EQ(Balls(), "");

    PlayUntilCollection(4);
    EXPECT_EQ(GoldenBalls(), 2);
    ASSERT_TRUE(StepUntil([] { return !IsCollecting(); }));
    EXPECT_EQ(GoldenBalls(), 0) << "they are spent";
    EXPECT_EQ(Balls(), "2");

    PlayUntil([] { return Child("tallyAnimator")->IsActiveInHierarchy() && TextOf("animatedCrystalsText") == "3"; });
    const std::int64_t reward = 3 * Told("TotalWildValue");
    EXPECT_EQ(Told("TotalCrystalsReward"), reward);
    EXPECT_EQ(TextOf("tallyAnimator/number"), FormatCount(reward));
    StepSeconds(1);
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), Told("AccumulatedWinnings"));
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), before - replies.First().cost + Told("AccumulatedWinnings"));
    EXPECT_FALSE(Child("collectionMeterTransform")->IsActive());
}

TEST_F(CaravanTroveTest, ItsTotalIsAlwaysTheServersAlsoAfterARestart) {
    Enter("CaravanTrove");
    Ask("freeGames");
    Spin();
    int told = 0;
    PlayUntil([&] {
        if (Machine()->IsInFreeGame() && replies.Count() > std::max(told, 1) && !Machine()->IsSpinning() &&
            !Machine()->IsShowingWinnings()) {
            told = replies.Count();
            EXPECT_EQ(Trove(), FormatCount(Told("TotalWildValue"))) << told;
        }
        return told == 5;
    });
    const std::string trove = Trove();
    RestartAndResume();
    EXPECT_EQ(Trove(), trove);
    PlayUntil([] { return Machine()->IsInBonusGame() && !Balls().empty(); });
    const std::string balls = FormatCount(Told("TotalNumberOfGoldCrystals"));
    RestartAndResume();
    EXPECT_EQ(Balls(), balls);
    EXPECT_EQ(Trove(), FormatCount(Told("TotalWildValue")));
}

TEST_F(CaravanTroveTest, AVisionIsNotSeenAgainBehindAResumedGame) {
    Enter("CaravanTrove");
    Ask("vision");
    Spin();
    PlayUntil([&] { return replies.Count() == 3; });
    RestartAndResume();
    WaitIdle();
    EXPECT_EQ(replies.Count(), 1 + 8 + 5);
}

TEST_F(CaravanTroveTest, AVisionInterruptsAutoSpinsUntilItsGamesAreOver) {
    Enter("CaravanTrove");
    Ask("noBalls lose");
    StartAutoSpins(2);
    PlayUntilHeld();
    WaitIdle();
    EXPECT_EQ(replies.Count(), 3 + 1);
}

TEST_F(CaravanTroveTest, AnalyticsHearsWhatEachSpinBelongsToAlsoWhenNoneHasWon) {
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    Enter("CaravanTrove");
    PlayOutcome("noBalls");
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_EQ(Told("AccumulatedWinnings"), 0);
    EXPECT_EQ(ReportedSpins("Random Feature"), 2);
    for (const char* game : {"CaravanTrove", "CaravanTroveFree", "CaravanTroveBonus"}) EXPECT_EQ(ReportedSpins(game), 1) << game;
}

// In a battle the golden balls are paid at once, so the outro must not add them again.
using CaravanTroveBattleTest = BattleFixture;
TEST_F(CaravanTroveBattleTest, ItsOutroTellsTheGoldenBallsPayOnce) {
    Begin("CaravanTrove");
    Ask("threeBalls");
    Spin();
    PlayUntil([] { return IsShown("youHaveWonAnimator/number"); });
    ASSERT_GT(replies.Last().record["TotalCrystalsReward"].AsInt64(), 0);
    EXPECT_EQ(TextOf("youHaveWonAnimator/number"), FormatCount(replies.Last().record["AccumulatedWinnings"].AsInt64()));
}

}
}
