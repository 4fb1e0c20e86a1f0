#include "game/machines/kit/meter/Meter.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailHelper.h"
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailWheelView.h"
#include "game/slots/reels/ResultSymbols.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane::ChimeraTrail {
namespace {

struct ChimeraTrailTest : PickMachineFixture {
    void SetUp() override {
        PickMachineFixture::SetUp();
        Enter("ChimeraTrail");
    }

    static ChimeraTrailWheelView& TheWheel() { return *Child("wheelView")->Get<ChimeraTrailWheelView>(); }
    static SceneObject& Centre() { return TheWheel().CentreWedge()->OwnerSceneObject(); }
    static std::string Counts() { return Format("{0} {1} {2}", TextOf("lion/count"), TextOf("goat/count"), TextOf("dragon/count")); }
    static float Fill(const char* path) { return Child(path)->Get<Meter>()->Fill(); }
    static void AwaitWheelsWin() {
        ASSERT_TRUE(StepUntil([] { return IsShown("wheelView/sparks"); }));
    }
};

TEST_F(ChimeraTrailTest, ASplitSymbolIsWhatItsRowItsLevelOrTheCheatSays) {
    const struct {
        const char *row, *cheat, *symbol;
        int level;
        const char* expected;
    } cases[] = {{"", "", "CHT_WR_X", 3, "CHT_WR_1"},
                 {"", "S1&2", "CHT_S1_X", 1, "CHT_S1_1"},
                 {"ChimeraTrailSplit2", "", "CHT_S1_X", 3, "CHT_S1_2"},
                 {"ChimeraTrailSplit2", "", "CHT_S2_X", 3, "CHT_S2_1"},
                 {"ChimeraTrailSplit2", "", "CHT_WR_X", 3, "CHT_WR_3"},
                 {"ChimeraTrailSplit2", "", "CHT_WR_X", 0, "CHT_WR_1"},
                 {"ChimeraTrailSplit2", "AA&2", "CHT_AA_X", 1, "CHT_AA_2"},
                 {"ChimeraTrailSplit2", "ZZ&2", "CHT_ZZ_X", 1, "CHT_ZZ_1"}};
    for (const auto& [row, cheat, symbol, level, expected] : cases) {
        ChimeraTrailSlotDataSTO data;
        data.SplitSymbolVoId = row;
        data.CheatChimeraTrailVariableSymbol = cheat;
        EXPECT_EQ(ChimeraTrailHelper::GetSplitSymbol(data, symbol, level), expected);
    }
}

TEST_F(ChimeraTrailTest, AWedgeOfCoinsTurnsInsideTheResultsAndSaysWhatItPays) {
    Ask("credits");
    Spin();
    AwaitWheelsWin();
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::MatchesWin);
    const std::int64_t times = replies.Last().record["TotalAdditionalPay"].AsInt64() / Machine()->ActiveController()->PlayerBet();
    EXPECT_EQ(Centre().Find("creditText")->Get<Label>()->Text(), Format("{0} X", times));
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), Format("{0}X", times));
    WaitIdle();
    StepSeconds(2.6);
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), replies.Last().won);
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChimeraTrailTest, EachBetHasItsMetersAndAWildsWedgeTakesTheSpinsOfOneBeforeTheResults) {
    PlayOutcome("levelUp");
    EXPECT_EQ(Counts(), "8 12 7");
    EXPECT_EQ(Fill("goat/bar"), 1);
    EXPECT_FLOAT_EQ(Fill("dragon/bar"), 0.01f);
    StepSeconds(3);
    ChangeBet(1);
    EXPECT_FALSE(IsHeard("ChimeraTrailLevelUp")) << "the meters of this bet have not grown";
    EXPECT_EQ(Counts(), "7 7 7");
    EXPECT_EQ(Fill("goat/bar"), 0);
    ChangeBet(-1);

    Ask("goat");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    EXPECT_TRUE(ResultScatters(Machine()->Reels()).All([](const auto& compass) { return compass->IsAnimating(); }))
        << "what has won the wheel";
    AwaitWheelsWin();
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::Idle);
    EXPECT_EQ(Centre().Find("spins1")->Get<Label>()->Text(), "12 SPINS");
    EXPECT_EQ(Counts(), "8 12 7");
    PlayUntil([] { return !Machine()->IsHeld(); });
    StepSeconds(1);
    EXPECT_FALSE(ResultScatters(Machine()->Reels()).Any([](const auto& compass) { return compass->IsAnimating(); })) << "once is enough";
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 12);
    EXPECT_TRUE(IsShown("lion/dimmer"));
    EXPECT_FALSE(IsShown("goat/dimmer"));
    PlayUntil([&] { return Machine()->IsShowingWinnings() && Text::Contains(LastFace(), "CHT_WR_2"); });
    EXPECT_EQ(ShownFace(), LastFace());
    WaitIdle();
    EXPECT_EQ(Counts(), "8 7 7");
}

}
}
