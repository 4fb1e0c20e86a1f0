#include "game/machines/respins/SacredBells/SacredBellsViews.h"
#include "game/slots/blocks/PerBet.h"
#include "tests/game/slots/respins/RespinFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using SacredBells::SacredBellsAccumulatorView;
using SacredBells::SacredBellsMachineView;

struct SacredBellsTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SacredBells");
    }

    static Ref<SacredBellsMachineView> View() { return Cast<SacredBellsMachineView>(Machine()); }

    // What the meters show: "<percentage>% <fill of the ring> " for each.
    static std::string Meters() {
        std::string text;
        for (const auto& meter : View()->OwnerSceneObject().GetAllInChildren<SacredBellsAccumulatorView>(Search::IncludeInactive))
            text += Format("{0}% {1} ", meter->CurrentPercentage(), std::lround(meter->Ring()->Fill() * 100));
        return text;
    }
    // What the last reply says about the meters at the current bet, in the form of `Meters`.
    std::string ListedMeters() const {
        const List<int> bells = {3, 4, 5};
        std::string text;
        for (const JsonValue& bet : replies.Last().record["StateMap"]["SABState"].Items())
            if (bet["BetMultiplier"].AsInt64() == Machine()->ActiveController()->PendingPlayerBetMultiplier())
                for (const JsonValue& meter : bet["FeaturesList"].Items()) {
                    const int percentage = meter["Percentage"].AsInt(), level = List<int>{0, 10, 25}.IndexOf(percentage);
                    text += Format("{0}% {1} ", percentage, level < 0 ? 0 : std::lround(meter["Progress"].AsInt() * 100.0 / bells[level]));
                }
        return text;
    }

    void SpinToRespins(const char* outcome) {
        RespinFixture::SpinToRespins(outcome);
        StepSeconds(1);
    }
    void Respin() {
        Spin();
        ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning() && !View()->IsHeld(); }));
    }

    // What a grid pays: the sum of its bells, an extra percentage of this sum that the record names, and a prize if the grid is full.
    static std::int64_t SumOf(const JsonValue& record, const char* bells) {
        std::int64_t sum = 0;
        for (const JsonValue& info : record[bells].Items()) sum += info["Value"].AsInt64();
        sum += sum * record["RespinWinPercentage"].AsInt() / 100;
        return record[bells].Count() == 15 ? sum + record["FullGridPrize"].AsInt64() : sum;
    }
};

TEST_F(SacredBellsTest, EachBellIsRungForASecondAndAHalfAndFillsTheMeterOfItsBet) {
    EXPECT_EQ(Meters(), "0% 0 0% 0 0% 0 ");
    for (int spins = 0; spins < 8; ++spins) {
        Ask("threeBells");
        Spin();
        ASSERT_TRUE(StepUntil([] { return View()->WaitsFor() == "the ringing bells"; }));
        int frames = 0;
        for (; View()->WaitsFor() == "the ringing bells"; ++frames) {
            if (frames == 4 * 30 + 13) {
                // By now the last bell has been counted. The meters must be right even before the machine takes over the backend's count.
                EXPECT_EQ(Meters(), ListedMeters()) << "after spin " << spins;
            }
            Step(1);
        }
        EXPECT_NEAR(frames / 30.0, 4.5, 0.2);
        EXPECT_EQ(Meters(), ListedMeters());
        WaitIdle();
    }
    const std::string filled = Meters();
    EXPECT_THAT(filled, testing::HasSubstr("25%"));

    ChangeBet(1);
    EXPECT_EQ(Meters(), "0% 0 0% 0 0% 0 ") << "a bet that was never played";
    ChangeBet(-1);
    EXPECT_EQ(Meters(), filled);
}

TEST_F(SacredBellsTest, TheSecondGridGoesOnWhenTheFirstHasEndedAndEachHasItsTotal) {
    for (int spins = 0; spins < 6; ++spins) PlayOutcome("threeBells");
    SpinToRespins("oneGridEnds");
    EXPECT_TRUE(IsShown("doubleMachine/left/window/frame"));
    EXPECT_EQ(View()->IndependentReelsList().Count(), 30);
    for (int spins = 0; spins < 3; ++spins) Respin();
    EXPECT_EQ(TextOf("left/counter/label"), "RESPINS LEFT: 0");
    EXPECT_EQ(TextOf("right/counter/label"), "RESPINS LEFT: 3");

    Spin();
    for (const auto& cell : View()->IndependentReelsList())
        if (cell->ExtraGrid() < 0) {
            EXPECT_FALSE(cell->IsSpinning());
        }
    ASSERT_TRUE(StepUntil([] { return IsShown("booster"); }));
    EXPECT_FALSE(IsShown("left/window/booster"));
    EXPECT_TRUE(IsShown("right/window/booster"));

    RestartAndResume();
    StepSeconds(1);
    EXPECT_TRUE(IsShown("doubleMachine/right/window/frame"));
    EXPECT_EQ(TextOf("right/counter/label"), "RESPINS LEFT: 2");
    EXPECT_FALSE(IsShown("left/total"));
    PlayUntil([] { return IsShown("right/total") && TextOf("right/total/number") != "0"; });
    const JsonValue last = replies.Last().record;
    const std::int64_t left = SumOf(last, "RespinSymbolsInfo"), right = SumOf(last, "AdditionalRespinSymbolsInfo");
    EXPECT_GT(last["RespinWinPercentage"].AsInt(), 0);
    EXPECT_EQ(TextOf("left/total/number"), FormatCount(last["AccumulatedWinnings"].AsInt64() - right));
    ASSERT_TRUE(StepUntil([] { return IsShown("respinCompleteSequence/message"); }));
    EXPECT_EQ(View()->GridView(1)->CollectionWinTotalText()->Text(), FormatCount(right));
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), left + right);
    WaitIdle();
    StepSeconds(0.4);
    EXPECT_FALSE(IsShown("doubleMachine/left/window/frame"));
    EXPECT_EQ(Meters(), ListedMeters());
    EXPECT_TRUE(IsInSync());
}

TEST_F(SacredBellsTest, TheBoosterRaisesValuesBeforeTheResultsAndAtOnceAfterARestart) {
    SpinToRespins("booster");
    const auto listed = [&] {
        std::string texts;
        for (const JsonValue& info : replies.Last().record["RespinSymbolsInfo"].Items())
            texts += Values::Shown(ToText(info["Value"].AsInt64())) + " ";
        return texts;
    };
    Respin();
    EXPECT_EQ(HeldValues(), listed());

    const std::string before = HeldValues();
    Spin();
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 3; }));
    ASSERT_TRUE(StepUntil([] { return View()->WaitsFor() == "the rising values"; }));
    EXPECT_EQ(HeldValues(), before);
    ASSERT_TRUE(StepUntil([] { return !View()->IsHeld(); }, 3));
    EXPECT_EQ(HeldValues(), listed());
    EXPECT_NE(HeldValues(), before);

    RestartAndResume();
    EXPECT_EQ(HeldValues(), listed()) << "at once";
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(SacredBellsTest, AFullGridAddsItsShareAndThenItsPrize) {
    for (const auto& [outcome, words] : {std::pair{"fullGrid", "FULL GRID!"}, {"bothGridsFull", "BOTH GRIDS FULL!"}}) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return IsShown("callOut/sign"); });
        EXPECT_EQ(TextOf("callOut/timesText"), words);
        PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
        const JsonValue& last = replies.Last().record;
        EXPECT_EQ(last["NumberOfRespinSymbols"].AsInt(), 15);
        const std::int64_t sum = SumOf(last, "RespinSymbolsInfo") + SumOf(last, "AdditionalRespinSymbolsInfo");
        EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), sum);
        EXPECT_EQ(
            View()->CollectionTotalText()->Text(),
            FormatCount(View()->NumberOfGrids() > 1 ? SumOf(last, "AdditionalRespinSymbolsInfo") : last["AccumulatedWinnings"].AsInt64()));
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(SacredBellsTest, ABoughtGameBringsItsFeaturesAndLeavesTheMeters) {
    PlayOutcome("threeBells");
    const std::string meters = Meters();
    for (const int option : {0, 1, 2}) {
        Buy(option);
        PlayUntil([] { return IsShown("respinAwardedSequence/message"); });
        EXPECT_TRUE(IsShown("features/extraSpin"));
        EXPECT_EQ(IsShown("features/booster"), option > 0);
        EXPECT_EQ(IsShown("features/double"), option > 1);
        EXPECT_EQ(TextOf("respinAwardedSequence/message/number"), "4");
        WaitIdle();
        EXPECT_EQ(Meters(), meters);
        EXPECT_TRUE(IsInSync());
    }
}

}
}
