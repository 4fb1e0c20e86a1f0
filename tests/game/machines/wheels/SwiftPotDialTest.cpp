// Tests of SwiftPotDial, and of what is different on SwiftPotMax.
#include "game/hud/doobers/DooberManager.h"
#include "game/machines/wheels/SwiftPotDial/SwiftPotDialSlotDataSTO.h"
#include "game/machines/wheels/potWheel/PotWheelMachineView.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/game/machines/picks/PickMachineFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct SwiftPotDialTest : PickMachineFixture {
    static constexpr std::int64_t Bet = 1000;

    static Wheel& Ring(const char* name) { return *Child(name)->Get<Wheel>(); }
    static SceneObject& UnderPointer(const char* ring) { return Ring(ring).Wedges()[Ring(ring).UnderPointer()]->OwnerSceneObject(); }
    static std::int64_t InnerValue() { return std::stoll(UnderPointer("innerRing").Find("label")->Get<Label>()->Text()); }
    static std::string Analytics() { return Machine()->ActiveController()->ExtraAnalyticsParam(); }
    static int StuckPots() { return StickyMap(Machine()->Reels()).Cells().Count(); }
    static float AlphaAt(int reel) { return Machine()->Reels()[reel]->CurrentDisplayedSymbolsList()[1]->SymbolImage()->GetColor().a; }

    void AwaitInnerRing() {
        PlayUntil([] { return Ring("innerRing").IsMoving(); });
        ASSERT_TRUE(StepUntil([] { return !Ring("innerRing").IsMoving(); }));
    }
    // Buys a wheel that doubles all that it brings, again and again until it stops on this feature. Returns the balance after the last
    // purchase was paid, and before its win.
    std::int64_t BuyUntil(const char* feature) {
        for (int bought = 0; bought < 20; ++bought, WaitIdle()) {
            const std::int64_t left = Stats()->RegularCurrency() - Plan().buy[1].price * Plan().multipliers.First();
            Buy(1);
            AwaitInnerRing();
            if (replies.Last().record["FeatureType"] == feature) return left;
        }
        throw ScriptFailure(Format("no wheel has stopped on {0}", feature));
    }
    std::int64_t Last(const char* field) const { return replies.Last().record[field].AsInt64(); }
};

TEST_F(SwiftPotDialTest, CashIsPaidOnceBeforeItsWheelAndTheAutoSpinsGoOn) {
    Enter("SwiftPotMax");
    Ask("cash lose");
    StartAutoSpins(8);
    PlayUntil([] { return Ring("outerRing").IsMoving(); });
    const std::int64_t balance = StartCoins - Bet + replies.Last().won;
    EXPECT_EQ(Stats()->RegularCurrency(), balance);
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 7);
    AwaitInnerRing();
    EXPECT_EQ(InnerValue() * Bet, Last("TotalAdditionalPay"));
    EXPECT_EQ(Analytics(), Format("Cash:{0}", InnerValue()));

    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_EQ(GameEngine::GetService<DooberManager>()->SecondsToLastLanding(), 0) << "the next spin waits for the coins";
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 7);
    EXPECT_EQ(Stats()->RegularCurrency(), balance);
    EXPECT_TRUE(StepUntil([&] { return replies.Count() == 2; }));
}

TEST_F(SwiftPotDialTest, BoughtCashIsMultipliedAndPaidOnlyAtTheEndOfItsWheel) {
    Enter("SwiftPotDial");
    PlayOutcome("win");
    const std::int64_t paidFor = BuyUntil("Cash");
    const int bought = replies.Count([](const Reply& reply) { return reply.cost > Bet; });
    EXPECT_EQ(Stats()->RegularCurrency(), paidFor);
    EXPECT_EQ(TextOf("boughtSign/label"), "WINS ×2");
    EXPECT_EQ(Analytics(), Format("Cash:{0}; HB:2x", InnerValue()));
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), paidFor + 2 * InnerValue() * Bet);
    PlayOutcome("cash");
    EXPECT_TRUE(IsInSync()) << "the wheel of a paid spin is paid once more, as if it were bought";

    Buy(1);
    AwaitInnerRing();
    WaitIdle();
    EXPECT_EQ(replies.Count([](const Reply& reply) { return reply.cost > Bet; }), bought + 1) << "the same purchase again is a new one";
    EXPECT_TRUE(IsInSync());
}

TEST_F(SwiftPotDialTest, ABoughtFreeGameFollowsItsWheelAndWinsWithAWildTakeBothMultipliers) {
    Enter("SwiftPotDial");
    BuyUntil("WildX");
    const std::int64_t spins = InnerValue();
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), spins);
    do AwaitInnerRing();
    while (!Text::Contains(replies.Last().record["SlotPayResultInfos"].ToText(), "SPD_Wild"));
    for (const auto& win : Machine()->Data()->SlotPayResultInfos)
        EXPECT_EQ(win->Multiplier, win->WinningSymbolsIds.Contains("SPD_Wild") ? 2 * InnerValue() : 2);
    EXPECT_EQ(Analytics(), Format("WildX:{0}; HB:2x", InnerValue()));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(SwiftPotDialTest, TheReelsWaitForTheInnerRingWhoseValueEachWheelPays) {
    Enter("SwiftPotDial");
    Ask("superWheel");
    Spin();
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    AwaitInnerRing();
    EXPECT_TRUE(Machine()->Reels().All([](const auto& reel) { return reel->IsSpinning(); }));
    EXPECT_EQ(Last("TotalAdditionalPay"), 4 * InnerValue() * Bet);
    EXPECT_EQ(TextOf("maxWheelInfo/valueText"), FormatCount(InnerValue() * Bet));
    EXPECT_EQ(Analytics(), Format("SuperWheel:{0}", InnerValue() * Bet));
    const std::string before = TextOf("maxWheelInfo/bonusWinText");
    PlayUntil([&] { return TextOf("maxWheelInfo/bonusWinText") != before; });
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::MatchesWin) << "the panel tells of a win too early";
    StepSeconds(1.1);
    EXPECT_EQ(TextOf("maxWheelInfo/bonusWinText"), FormatCount(Last("AccumulatedWinnings")));
}

TEST_F(SwiftPotDialTest, MoreSpinsAreCountedOnceTheirMessageHasToldOfThem) {
    const auto left = [] { return TextOf("wildXInfo/valueText"); };
    Enter("SwiftPotDial");
    Ask("lastSpin");
    Spin();
    PlayUntil([] { return Machine()->IsExtraSpinsAwarded() && !Machine()->IsSpinning(); });
    EXPECT_EQ(left(), "0");
    PlayUntil([&] { return left() != "0"; });
    EXPECT_EQ(left(), "3");
}

TEST_F(SwiftPotDialTest, AllPotsAreBackAfterAResumeAndAFullGridEndsTheirGameEarly) {
    Enter("SwiftPotMax");
    Ask("allPots");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && !Machine()->IsSpinning(); });
    const int stuck = StuckPots();
    EXPECT_GE(stuck, 3);
    RestartAndResume();
    ASSERT_TRUE(StepUntil([] { return Machine() && Machine()->IsInFreeGame(); }));
    EXPECT_EQ(StuckPots(), stuck);
    EXPECT_TRUE(UnderPointer("outerRing").Find("swiftPotImage")->IsActive());
    EXPECT_THAT(Machine()->Reels().Select([](const auto& reel) { return AlphaAt(reel->ReelNumber()); }), testing::Contains(0.25f));

    AwaitResultsOf(3);
    EXPECT_EQ(StuckPots(), 15);
    EXPECT_EQ(Analytics(), "Pots:15");
    EXPECT_EQ(Last("TotalAdditionalPay"), 100 * Bet);
    ASSERT_TRUE(StepUntil([] { return IsShown("callOut/sign"); }));
    EXPECT_EQ(TextOf("callOut/timesText"), "ALL 15 POTS!");
    PlayUntil([] {
        EXPECT_EQ(CountOfShower(), 0) << "the message tells the same sum";
        return IsShown("featureCompleteSequenceView/message");
    });
    EXPECT_FALSE(TextOf("featureCompleteSequenceView/message/spoils/verdict").empty());
    WaitIdle();
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_EQ(StuckPots(), 0);
    EXPECT_TRUE(IsInSync());
}

TEST_F(SwiftPotDialTest, TheTotalOfThePotsGameIsWhatItsPotsPay) {
    Enter("SwiftPotDial");
    Ask("pots");
    Spin();
    PlayUntil([] { return IsShown("featureCompleteSequenceView/message"); });
    EXPECT_EQ(Last("AccumulatedWinnings"), StuckPots() * Plan().numbers["PotPays"].AsInt64() * Bet);
}

TEST_F(SwiftPotDialTest, AWedgeThatTheRingsLackIsLoggedAndItsPrizeCounted) {
    Enter("SwiftPotDial");
    Ask("cash");
    Spin();
    Forge(AwaitReply<SwiftPotDialSlotDataSTO>()).InnerWheelWedgeVoId = "SwiftPotDialWildX0";
    WaitIdle();
    ExpectError("has no wedges", 1);
    EXPECT_EQ(highestWinShown, replies.Last().won);
    EXPECT_TRUE(IsInSync());
}

}
}
