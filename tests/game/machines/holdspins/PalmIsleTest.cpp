#include "engine/ui/graphics/CanvasGroup.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleMachineView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "tests/game/machines/holdspins/HoldSpinFixture.h"
#include "tests/support/Meddler.h"
#include "tests/support/SpinReports.h"

namespace Com::Velquor::Corvane {
namespace {

using State = PalmIsleCashSpinsStateEntry;

struct PalmIsleTest : HoldSpinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("PalmIsle");
    }

    // The numbers on the meters X2, X3 and X5 beside the reels: "6 5 5". Each says how many cash spins, the respins of this machine, he can
    // win from that meter.
    static std::string Counts() { return TextOf("x2/ring/label") + " " + TextOf("x3/ring/label") + " " + TextOf("x5/ring/label"); }
    static float Fill(const char* meter) { return ScriptPlayer::FindShown(Format("{0}/ring", meter))->Get<Meter>()->Fill(); }
    static std::string OrbMeter() { return TextOf("machineView/orbMeterView/orbValueText"); }
    // Waits until a cash spin has this text, such as "CASH SPIN 1 OF 20". Cash spins start by themselves.
    void AwaitCashSpin(const char* counter) {
        PlayUntil([&] { return IsShown("respinCounterContainer/label") && TextOf("respinCounterContainer/label") == counter; });
    }
    static Ref<PalmIsle::PalmIsleWheelView> TheWheel() { return Scene::Root().GetInChildren<PalmIsle::PalmIsleWheelView>(); }

    // Waits until the wheel has stopped and celebrates the wedge that has won, which is the one in its middle.
    static void AwaitWheelsWin() {
        ASSERT_TRUE(StepUntil([] { return IsShown("wheelView/sparks"); }, 60));
    }
    static std::string Centre(const char* label) { return TheWheel()->CentreWedge()->OwnerSceneObject().Find(label)->Get<Label>()->Text(); }

    // The amounts on the coconuts on the reels; empty if an amount has faded.
    static List<std::string> Cash() {
        List<std::string> cash;
        for (const auto& reel : View()->Reels())
            for (const auto& symbol : reel->CurrentResultSymbols())
                if (const auto orb = Cast<BaseRespinReelSymbolView>(symbol); orb->IsRespinSymbol())
                    cash.Add(orb->OwnerSceneObject().GetInChildren<Label>()->Alpha() > 0 ? orb->GetDisplayedRespinSymbolValue() : "");
        return cash;
    }

    Meddler meddler{backend};
};

TEST_F(PalmIsleTest, TheReelsComeBackWithTheirCash) {
    std::optional<float> meterSize;
    for (const char* outcome : {"multiplier", "cashSpinsX2", "fullGrid"}) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }));
        const List<std::string> landed = Cash();
        EXPECT_GE(landed.Count(), 3);
        EXPECT_FALSE(landed.Contains(""));
        AwaitWheelsWin();
        const float size = ScriptPlayer::FindShown("wheelView/orbMeterView")->WorldScale().x;
        EXPECT_EQ(size, std::exchange(meterSize, size).value_or(size)) << "it shrinks from wheel to wheel";
        ASSERT_TRUE(StepUntil([] { return !IsShown("wheelView"); }));
        EXPECT_EQ(Child("baseMachine")->Get<CanvasGroup>()->Alpha(), 1) << "they have come back below the wheel";
        WaitIdle();
        EXPECT_EQ(Cash(), landed) << outcome;
    }
}

TEST_F(PalmIsleTest, EachSpinFillsTheMetersOfItsBetAsTheReplyWillSay) {
    EXPECT_EQ(Counts(), "5 5 5");
    PlayOutcome("metersFill"); // this outcome begins with the ×2 meter one spin short of full, and the ×3 meter at its most
    EXPECT_EQ(Counts(), "6 20 5");
    EXPECT_EQ(Fill("x2"), 0);
    EXPECT_EQ(Fill("x3"), 0);
    EXPECT_NEAR(Fill("x5"), 31 / 60.0f, 0.001);

    backend.Command("delay 3000");
    Ask("lose");
    Spin();
    StepSeconds(1.1);
    const float estimated = Fill("x2");
    EXPECT_NEAR(estimated, 1 / 30.0f, 0.001);
    EXPECT_EQ(Fill("x3"), 0) << "20 are the most";
    backend.Command("heal");
    WaitIdle();
    EXPECT_EQ(Fill("x2"), estimated);

    ChangeBet(1);
    EXPECT_EQ(Counts(), "5 5 5");
    EXPECT_EQ(Fill("x2"), 0);
    ChangeBet(-1);
    EXPECT_EQ(Counts(), "6 20 5");
}

TEST(PalmIsleMeters, AreFullAfterExactlyTheirNumberOfSpins) {
    State state;
    for (int spin = 1; spin <= 60; ++spin) {
        state.CountSpin();
        ASSERT_EQ(state.X2NumOfSpins, 5 + spin / 30) << spin;
        ASSERT_EQ(state.X3NumOfSpins, 5 + spin / 35) << spin;
        ASSERT_EQ(state.X5NumOfSpins, 5 + spin / 60) << spin;
    }
}

TEST_F(PalmIsleTest, TheWheelMultipliesTheCashThatHasWonIt) {
    Ask("multiplier lose");
    Spin();
    PlayUntil([] { return OrbMeter() == "3,500"; });
    PlayUntil([] { return TextOf("wheelView/orbMeterView/orbValueText") == "3,500"; });
    AwaitWheelsWin();
    EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency() - 10500)
        << "it gives the prize away";
    EXPECT_EQ(Centre("cashMultiplierTile/amount"), "3 X");
    StepSeconds(1);
    EXPECT_EQ(Centre("cashMultiplierTile/amount"), "10,500");
    EXPECT_EQ(TextOf("wheelView/orbMeterView/orbValueText"), "");
    WaitIdle();
    EXPECT_EQ(replies.Last().won, 10500);
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), 10500);
    EXPECT_TRUE(IsInSync());
}

struct PalmIsleWinnerTest : HoldSpinFixture {
    void SetUp() override { MachineFixture::SetUp(); }
};

TEST_F(PalmIsleWinnerTest, IsAskedAboutHisBigWinOnlyOnceHeHasSeenIt) {
    SetSetting("RateUsPopupMinPlayerAge", 0);
    SetSetting("RateUsBigWinMultiplierRequired", 10);
    Enter("PalmIsle");
    Ask("multiplier");
    Spin();
    ASSERT_TRUE(StepUntil([] { return IsShown("RateUsBigWinPopup") || IsShown("wheelView/sparks"); }, 60));
    EXPECT_FALSE(IsShown("RateUsBigWinPopup"));
    EXPECT_TRUE(StepUntil([] { return IsShown("RateUsBigWinPopup"); }, 20));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(PalmIsleTest, AWedgeOfCashSpinsPlaysThoseOfItsMeterWhichThenStartsAgain) {
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    PlayOutcome("metersFill");
    Ask("fullGrid");
    Spin();
    AwaitWheelsWin();
    EXPECT_EQ(Centre("cashSpinsTile/count"), "20");
    PlayUntil([] { return IsShown("respinAwardedSequence/message"); });
    EXPECT_EQ(TextOf("respinAwardedSequence/message/number"), "20");
    AwaitCashSpin("CASH SPIN 1 OF 20");
    EXPECT_EQ(std::ranges::count(Held(), '|'), 2);
    const std::int64_t before = Stats()->RegularCurrency();
    PlayUntil([] { return IsShown("additionalFreeSpinsSequenceView/message"); });
    EXPECT_EQ(TextOf("additionalFreeSpinsSequenceView/message/number"), "3");
    std::int64_t cash = 0;
    for (const JsonValue& orb : replies.Last().record["CashOrbInfo"].Items()) cash += orb["Value"].AsInt64();
    EXPECT_EQ(replies.Last().won, 3 * cash);
    EXPECT_EQ(OrbMeter(), FormatCount(3 * cash));
    EXPECT_EQ(std::ranges::count(Held(), '|'), 14);
    AwaitCashSpin("CASH SPIN 3 OF 23");
    EXPECT_EQ(Stats()->RegularCurrency(), before + 3 * cash);
    EXPECT_EQ(View()->StatsView()->GetCurrentDisplayedRegularCurrency(), before) << "the coins are collected at the end";
    EXPECT_TRUE(IsHeard(View()->OwnSetting("FeaturesIntroLoopSoundId"))) << "the coin shower has ended the cash spins' music";
    PlayUntil([] { return !View()->IsSpinning(); });
    EXPECT_EQ(std::ranges::count(Held(), '|'), 3) << "all cells have turned";
    WaitIdle();
    EXPECT_EQ(Counts(), "6 5 5");
    EXPECT_EQ(ReportedSpins("PalmIsle_RESPIN"), replies.Count([](const Reply& reply) { return reply.won > 0; }));
    EXPECT_TRUE(IsInSync());
}

TEST_F(PalmIsleTest, AutoSpinsGoThroughTheCashSpinsAndComeBack) {
    Ask("lose cashSpinsX2 lose lose");
    StartAutoSpins(4);
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_EQ(TextOf("respinCompleteSequence/number"), FormatCount(replies.Last().record["AccumulatedWinnings"].AsInt64()));
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 4);
    EXPECT_TRUE(IsInSync());
}

TEST_F(PalmIsleTest, StopGivesTheCashSpinsToThePlayer) {
    Ask("cashSpinsX2");
    Spin();
    AwaitCashSpin("CASH SPIN 2 OF 5");
    Tap("spinButton");
    PlayUntil([] { return View()->IsAtRest(); });
    const int played = replies.Count();
    StepSeconds(5);
    EXPECT_EQ(replies.Count(), played);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(PalmIsleTest, TheReelsWaitBehindTheLastMessage) {
    Ask("cashSpinsX2");
    Spin();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    StepSeconds(1);
    EXPECT_TRUE(IsShown("respinCompleteSequence/message") && IsShown("reelWindow/reelsContainer"));
    EXPECT_EQ(Child("baseMachine")->Get<CanvasGroup>()->Alpha(), 1);
    WaitIdle();
}

TEST_F(PalmIsleTest, SellsNothingBetweenTwoAutoSpinsAfterTheWheel) {
    SetTurbo(false);
    Ask("multiplier lose lose");
    StartAutoSpins(3);
    bool wasForSale = false;
    PlayUntil([&] {
        wasForSale |= IsShown("hyperBonusButton") && IsOn("hyperBonusButton");
        return replies.Count() == 2;
    });
    EXPECT_FALSE(wasForSale);
    WaitIdle();
    EXPECT_TRUE(IsOn("hyperBonusButton"));
}

TEST_F(PalmIsleTest, OffersNoAutoSpinsThatTheEndOfTheCashSpinsWouldForget) {
    Ask("cashSpinsX2");
    Spin();
    PlayUntil([&] { return replies.Count() == 6; });
    ASSERT_EQ(replies.Last().record["NumberOfRespins"], 0);
    Play("hold spinButton 1s");
    EXPECT_FALSE(View()->AutoSpinSelector()->IsVisible());
    WaitIdle();
    View()->ToggleAutoSpinSelector(true);
    EXPECT_TRUE(View()->AutoSpinSelector()->IsVisible());
}

TEST_F(PalmIsleTest, BoughtCashSpinsHaveTheSpinsAndTheLevelOfTheirOffer) {
    Buy(1);
    AwaitCashSpin("CASH SPIN 1 OF 12");
    EXPECT_EQ(TextOf("orbMeterView/meterContainer/board/times"), "×5");
    WaitIdle();
    EXPECT_EQ(Counts(), "5 5 5") << "the meters keep theirs";
    EXPECT_TRUE(IsInSync());
}

TEST_F(PalmIsleTest, AWedgeThatNoRowDescribesEndsTheWheelAndLosesNothing) {
    meddler.spoil = [](JsonValue& answer) {
        if (answer.Contains("SlotData") && answer["SlotData"].Contains("WheelWedgeVoId"))
            answer.Ensure("SlotData").Set("WheelWedgeVoId", "PalmIsleWheelInfo_99");
    };
    meddler.StepIn();
    PlayOutcome("multiplier");
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), 10500);
    EXPECT_TRUE(IsInSync());
}

TEST_F(PalmIsleTest, StillShowsAfterARestartWhatAFullGridHasWon) {
    Ask("fullGrid");
    Spin();
    PlayUntil([&] { return replies.Count() == 3; });
    const std::int64_t won = replies.Last().won;
    EXPECT_GT(won, 0);
    RestartAndResume();
    PlayUntil([] { return IsShown("respinCounterContainer/label"); });
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), won);
    EXPECT_EQ(Fill("orbMeterView/meterContainer"), 0) << "all cells turn again";
}

TEST_F(PalmIsleTest, ComesBackFromEachStageOfItsFeatures) {
    for (const auto& [outcome, afterReplies] :
         {std::pair{"cashSpinsX2", 1}, {"cashSpinsX5", 3}, {"fullGrid", 3}, {"fullGrid", 4}, {"freeGames", 1}, {"lastSpin", 2}})
        ExpectResume(outcome, afterReplies);
}

}
}
