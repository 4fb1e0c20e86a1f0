#include "engine/animation/Skeleton.h"
#include "engine/core/text/Parse.h"
#include "game/machines/cash/StormCoffer/StormCofferSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/Celebration.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

struct StormCofferTest : MachineFixture {
    static std::string Dial(int level) { return Child(Format("bonus{0}FSCounterText", level))->Get<Label>()->Text(); }
    static std::string Circle(int place) { return Child(Format("multiplierSkeletons{0}", place))->Get<Skeleton>()->AnimationName(); }
    static std::string CofferAt(int col, int row) {
        return Machine()->Reels()[col]->CurrentResultSymbols()[row]->OwnerSceneObject().Find("cashRewardText")->Get<Label>()->Text();
    }
    static int LitReels() {
        int lit = 0;
        for (int i = 0; i < 3; ++i) lit += Child(Format("reelExtender/reel{0}", i))->IsActive();
        return lit;
    }
    static std::int64_t WinField() { return Machine()->ResultsRenderer()->WinMeter().Shown(); }
    std::int64_t Bet() const { return replies[0].cost; }

    void Start(const char* outcome) { EnterAndSpin("StormCoffer", outcome); }
};

TEST_F(StormCofferTest, CoffersOpenAsTheirReelsLandAndFlyIntoTheWinFieldOneByOne) {
    Start("threeCoffers");
    PlayUntil([] { return LitReels() == 1; });
    EXPECT_EQ(CofferAt(2, 0), "1K");
    PlayUntil([] { return Machine()->IsHeld(); });
    EXPECT_EQ(LitReels(), 3);
    EXPECT_EQ(CofferAt(4, 2), "2K");
    std::int64_t collected = 0;
    for (const std::int64_t coins : {1000, 500, 2000}) {
        StepSeconds(0.3);
        EXPECT_EQ(WinField(), collected);
        collected += coins;
        ASSERT_TRUE(StepUntil([&] { return WinField() >= collected; }, 0.8));
        EXPECT_EQ(WinField(), collected);
    }
    WaitIdle();
    EXPECT_EQ(replies[0].record["TotalAdditionalPay"], 3500);
    EXPECT_EQ(WinField(), replies[0].won);
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "cash_rewards:2~0~1000,3~1~500,4~2~2000");
    Spin();
    EXPECT_EQ(LitReels(), 0);
}

TEST_F(StormCofferTest, AQuickSpinsCoffersAreCountedFromNothingWhileTheLastWinStillShows) {
    SetSetting("PreviousWinMeterTimeMS", 3000);
    Start("bigWin");
    WaitIdle();
    Ask("threeCoffers");
    Spin();
    PlayUntil([] { return Machine()->IsResultReceived(); });
    EXPECT_EQ(WinField(), replies[0].won);
    Machine()->RequestStopSpin();
    PlayUntil([] { return Machine()->IsHeld(); });
    StepSeconds(0.6);
    EXPECT_LE(WinField(), 1000);
}

TEST_F(StormCofferTest, InTheSuperFreeGameADrawnMultiplierIsPutOnEachCofferBeforeItPays) {
    Start("multiplied");
    PlayUntil([] { return Circle(2) == "WinAlive"; });
    EXPECT_FALSE(Child("tintObject")->IsActive());
    const std::int64_t before = WinField();
    EXPECT_EQ(CofferAt(2, 1), "1K");
    StepSeconds(2.6);
    EXPECT_EQ(CofferAt(2, 1) + " " + CofferAt(3, 1) + " " + CofferAt(4, 1), "5K 2.5K 2K");
    EXPECT_EQ(WinField(), before);
    EXPECT_EQ(AwaitCelebration(*this), 5 * 3500);
    EXPECT_LT(WinField() - before, 15 * Bet()) << "BIG WIN comes after the count";
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_EQ(replies[1].record["TotalAdditionalPay"], 5 * 3500);
    EXPECT_EQ(WinField(), replies[1].record["AccumulatedWinnings"].AsInt64());
    EXPECT_NE(Circle(2), "WinAlive");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(StormCofferTest, TheCoffersBesideTheScattersSayAgainWhatIsInThemAfterTheFreeGame) {
    Start("levelOne");
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    const JsonValue coffer = replies[0].record["CashRewardInfoList"].Items().First();
    const int col = coffer["Col"].AsInt(), row = coffer["Row"].AsInt();
    const std::string said = CofferAt(col, row);
    EXPECT_NE(said, "");
    WaitIdle();
    EXPECT_EQ(CofferAt(col, row), said);
}

TEST_F(StormCofferTest, AResumedSuperFreeGameHasItsSkyAndItsMultipliers) {
    Start("multiplied");
    PlayUntil([&] { return replies.Count() == 2; });
    RestartAndResume();
    EXPECT_EQ(Machine()->OwnerHomeView()->OwnerSceneObject().Find("background/featureSky/level")->Get<Skeleton>()->Skin(), "fs2");
    EXPECT_FALSE(Child("tintObject")->IsActive());
    WaitIdle();
    EXPECT_TRUE(Child("tintObject")->IsActive());
    EXPECT_TRUE(IsInSync());
}

TEST_F(StormCofferTest, EachSpinAtABetBringsItsNextFreeSpinsNearer) {
    Enter("StormCoffer");
    const int needed = *Parse::Int(Plan().settings["SpinsPerFSIncrementLvl1"]);
    for (int spin = 1; spin < needed; ++spin) PlayOutcome("lose");
    EXPECT_EQ(Dial(1), "8");
    ChangeBet(1);
    PlayOutcome("lose");
    ChangeBet(-1);
    EXPECT_EQ(Dial(1), "8");
    Ask("levelOne");
    Spin();
    // The spin that wins the free spins is also the last one needed to raise their number by one.
    EXPECT_EQ(Dial(1), "9");
    PlayUntil([&] { return Machine()->IsInFreeGame(); });
    EXPECT_EQ(replies.Last().record["NumberOfFreeSpins"], 9);
    EXPECT_EQ(Dial(1), "8");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(StormCofferTest, ABoughtFreeGameShowsOnlyItsOwnBonusSymbol) {
    Enter("StormCoffer");
    Buy(1);
    WaitIdle();
    EXPECT_GE(replies.Count(), 21);
    for (const Reply& reply : replies) EXPECT_EQ(reply.record["ScatterSymbolId"].AsText(), "STC_Bonus1");
}

TEST(StormCofferLevel, GrowsToItsMostFreeSpinsWhereItsRingStaysEmpty) {
    const struct {
        StormCofferLevel level;
        int spins, freeSpins;
        float progress;
    } cases[] = {{{5, 8, 4}, 0, 5, 0},  {{5, 8, 4}, 3, 5, 0.75f}, {{5, 8, 4}, 4, 6, 0}, {{5, 8, 4}, 11, 7, 0.75f},
                 {{5, 8, 4}, 12, 8, 0}, {{5, 8, 4}, 999, 8, 0},   {{5, 8, 0}, 1, 8, 0}};
    for (const auto& each : cases) {
        EXPECT_EQ(each.level.FreeSpins(each.spins), each.freeSpins) << each.spins;
        EXPECT_EQ(each.level.Progress(each.spins), each.progress) << each.spins;
    }
}

// Lets a test change the replies. The machine draws a circle for each multiplier that a spin can have, and the test sends one without a
// circle.
struct StormCofferMeddledTest : StormCofferTest {
    void SetUp() override {
        meddler.StepIn();
        StormCofferTest::SetUp();
    }
    Meddler meddler{backend};
};

TEST_F(StormCofferMeddledTest, AMultiplierWithoutACircleIsNotDrawnButPaid) {
    meddler.spoil = [](JsonValue& answer) {
        if (JsonValue* record = answer.Find("SlotData")) record->Set("CashMultiplier", 7);
    };
    Start("threeCoffers");
    PlayUntil([] { return Machine()->IsHeld(); });
    StepSeconds(1.1);
    EXPECT_GE(WinField(), 7000);
    for (int i = 0; i < 5; ++i) EXPECT_NE(Circle(i), "WinAlive");
    meddler.spoil = nullptr;
    WaitIdle();
}

}
}
