/*
 * Checks the BigTopRing machine's two ways of making wilds, its respins with their jackpot, and a
 * resume in the middle of them. The wild tests first run to the stop of the reels and count
 * seconds from there, so their steps build on each other. The respin tests compare the win meter,
 * the coin counter and the values of the respin symbols with the last reply.
 */
#include "engine/core/text/Text.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/respins/BigTopRing/BigTopRingSlotDataSTO.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/respins/RespinMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct BigTopRingTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("BigTopRing");
    }

    static Ref<BaseRespinMachineView> View() { return Cast<BaseRespinMachineView>(Machine()); }
    // Looks at the wild overlay, not at symbol ids, so it also counts symbols that keep their own
    // face.
    static int WildsShown() {
        int count = 0;
        for (const auto& reel : Machine()->Reels())
            for (const auto& symbol : reel->CurrentResultSymbols())
                count += symbol->OwnerSceneObject().FindChild("wildContainer")->IsActive();
        return count;
    }
    // Spins until the last reel has stopped and the machine begins to make wilds.
    void SpinToStop(const char* outcome) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil([] { return Text::Contains(View()->WaitsFor(), "the wilds"); }, 600));
    }
};

TEST_F(BigTopRingTest, TheCannonMakesWildsTwoSecondsAfterTheStopAndTheResultsFollowTwoSecondsLater) {
    SpinToStop("cannon");
    const auto blasts = Rules::CellText::Read(View()->Data<BigTopRingSlotDataSTO>()->CannonBlastMap);
    EXPECT_GE(blasts.Count(), 3);
    // Looks at 1.9, 2.1, 3.9 and 4.1 seconds after the stop: a tenth of a second on either side of
    // both limits.
    StepSeconds(1.9);
    EXPECT_EQ(WildsShown(), 0);
    StepSeconds(0.2);
    EXPECT_EQ(WildsShown(), blasts.Count());
    // A blast replaces the symbol itself, unlike the hoops, whose symbols keep their id under the
    // wild.
    for (const Rules::Cell cell : blasts) EXPECT_EQ(View()->Reels()[cell.col]->CurrentResultSymbols()[cell.row]->SymbolId(), "BTR_Blast");
    StepSeconds(1.8);
    EXPECT_EQ(View()->WaitsFor(), "the wilds");
    StepSeconds(0.2);
    EXPECT_NE(View()->WaitsFor(), "the wilds");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(BigTopRingTest, SymbolsThatJumpThroughTheHoopsAreWildAndKeepTheirFaces) {
    SpinToStop("hoop");
    const std::string kind = View()->Data<BigTopRingSlotDataSTO>()->HoopSymbolId;
    StepSeconds(1.4);
    EXPECT_EQ(WildsShown(), 0);
    StepSeconds(0.2);
    // The symbols are still found by their own id after the jump, which is what shows that the
    // faces were kept.
    const int jumped = View()->GetSymbolViewsInResult(kind).Count();
    EXPECT_GT(jumped, 0);
    EXPECT_EQ(WildsShown(), jumped);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    PlayOutcome("lose");
    EXPECT_EQ(WildsShown(), 0);
}

TEST_F(BigTopRingTest, TheBallsAddUpInTheWinMeterToWhatIsPaid) {
    Ask("prizes");
    Spin();
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    EXPECT_FALSE(IsShown("fireRingContainer"));
    const std::int64_t coins = View()->StatsView()->GetCurrentDisplayedRegularCurrency();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_EQ(View()->StatsView()->GetCurrentDisplayedRegularCurrency(), coins) << "they fly there at the end";
    const JsonValue& last = replies.Last().record;
    const auto shown = [] { return View()->ResultsRenderer()->WinMeter().Shown(); };
    const std::int64_t total = last["AccumulatedWinnings"].AsInt64();
    EXPECT_EQ(shown(), total);
    std::int64_t sum = 0;
    for (const auto& info : View()->CurrentRespinSTO()->RespinSymbolsInfo) sum += View()->CurrentRespinSTO()->ValueOf(*info);
    // TotalAdditionalPay is the sum of the respin symbols alone; the win meter is compared with
    // AccumulatedWinnings instead.
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), sum);
    WaitIdle();
    EXPECT_EQ(shown(), total) << "it stays there until the next spin";
    EXPECT_TRUE(IsShown("fireRingContainer"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(BigTopRingTest, AFullGridsJackpotIsCalledOutBeforeItsCelebrationCoversIt) {
    Ask("fullGrid");
    Spin();
    PlayUntil([] { return IsShown("callOut/sign"); });
    // The counter has run out, but the machine may not rest before the jackpot has been told.
    EXPECT_EQ(TextOf("respinCounterContainer/number"), "0");
    EXPECT_FALSE(View()->IsAtRest());
    ASSERT_TRUE(StepUntil([] { return View()->ResultsRenderer()->CoinShowerController()->IsCoinShowerDisplayed(); }, 2));
    EXPECT_FALSE(IsShown("callOut/sign"));
    WaitIdle();
}

TEST_F(BigTopRingTest, AResumeInTheRespinsPlaysOnToTheSameEnd) {
    Ask("prizes");
    Spin();
    // The second reply belongs to the first respin; once its reels have stopped, the restart falls
    // between two respins.
    PlayUntil([&] { return replies.Count() == 2 && !View()->IsSpinning(); });
    RestartAndResume();
    EXPECT_TRUE(IsShown("respinCounterContainer"));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    // Respins and the resume must not be charged as spins.
    EXPECT_EQ(PaidSpins(), 1);
}

}
}
