#include "framework/ui/wheel/Wheel.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/reels/ResultSymbols.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/machines/picks/PickMachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct NeonBayDialTest : PickMachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("NeonBayDial");
    }

    static std::string Meters(const char* view) {
        const auto count = [&](int i) { return Child(Format("{0}/meters{1}/count", view, i))->Get<Label>()->Text(); };
        return Format("{0} {1} {2}", count(0), count(1), count(2));
    }
    static Wheel& TheWheel() { return *Child("wheelView/wheel")->Get<Wheel>(); }
    static bool HasReels() { return Child("baseMachine")->Get<Animator>()->GetBool("IsVisible"); }
};

TEST_F(NeonBayDialTest, TheWheelRaisesTheMetersOfItsBetAndAWonMeterGivesItsSpinsWithWildsThatStick) {
    PlayOutcome("wheelCoins");
    EXPECT_EQ(Meters("baseFSMeter"), "6 6 6");
    ChangeBet(1);
    EXPECT_EQ(Meters("baseFSMeter"), "5 5 5");
    ChangeBet(-1);

    Ask("lastSpin");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    EXPECT_TRUE(ResultScatters(Machine()->Reels()).All([](const auto& wheel) { return wheel->IsAnimating(); })) << "what has won the dial";
    EXPECT_FALSE(IsShown("wheelView"));
    ASSERT_TRUE(StepUntil([] { return TheWheel().IsMoving(); }));
    EXPECT_FALSE(Machine()->SpinButtonSubText()->OwnerSceneObject().IsActive()) << "as before a prize of coins";
    EXPECT_EQ(Meters("fsMeterView"), "6 6 6");
    StepSeconds(0.6);
    EXPECT_EQ(Meters("fsMeterView"), "7 7 7");
    ASSERT_TRUE(StepUntil(HasReels));
    EXPECT_EQ(Meters("baseFSMeter"), "7 7 7");
    PlayUntil([] { return IsShown("freeGamesSequenceView/message/window"); });
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 7);
    EXPECT_TRUE(Child("freeFSMeter/meters2")->IsActiveInHierarchy());

    PlayUntil([] { return StickyMap(Machine()->Reels()).Cells().Count() == 2; });
    const auto stuck = StickyMap(Machine()->Reels()).Cells();
    PlayUntil([] { return Machine()->Data()->CurrentSpin == 3; });
    RestartAndResume();
    ASSERT_TRUE(StepUntil([] { return Machine() && Machine()->IsInFreeGame(); }));
    EXPECT_THAT(StickyMap(Machine()->Reels()).Cells(), testing::IsSupersetOf(stuck));
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "FG_3x");
    WaitIdle();
    EXPECT_TRUE(StickyMap(Machine()->Reels()).Cells().IsEmpty());
    EXPECT_EQ(Meters("baseFSMeter"), "7 7 5");
}

TEST_F(NeonBayDialTest, OnlyAReelWithWheelsKeepsThePlayerWaitingForTheThird) {
    Ask("wheelCoins");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
    EXPECT_THAT(Machine()->ExtendedReelSpinTimesArr(), testing::ElementsAre(0, 0, 0, 0, testing::Gt(0)));
    WaitIdle();
}

TEST_F(NeonBayDialTest, AFullMeterStaysAtFifteen) {
    for (int turn = 0; turn < 11; ++turn) PlayOutcome("wheelCoins");
    EXPECT_EQ(Meters("baseFSMeter"), "15 15 15");
    EXPECT_EQ(replies.Last().record["StateMap"]["NBDState"][0]["X2NumOfSpins"].AsInt(), 15);
}

TEST_F(NeonBayDialTest, ABoughtWheelPaysItsWedgeOnlyWhenItHasStopped) {
    const auto events = Create<RawEvents>();
    GameEngine::GameServicesManager()->UnregisterService<IAnalyticsManager>(true);
    GameEngine::RegisterService<IAnalyticsManager>(events);
    LiveSession().seed = 2;
    Buy(0);
    ASSERT_TRUE(StepUntil([] { return TheWheel().IsMoving(); }));
    const Reply bought = replies.Last();
    ASSERT_GT(bought.won, 0) << "this seed buys free spins";
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - bought.cost);
    WaitIdle();
    const auto label = TheWheel().Wedges()[TheWheel().UnderPointer()]->OwnerSceneObject().Find("label")->Get<Label>();
    EXPECT_EQ(label->Text(), Format("{0}X", bought.won / 1000));
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - bought.cost + bought.won);
    EXPECT_THAT(events->Take(), testing::HasSubstr(Format("NeonBayDial_{0}_{1}", label->Text(), bought.won)));
}

TEST_F(NeonBayDialTest, TheReelsComeBackForTheFreeSpinsOfABoughtWheel) {
    LiveSession().seed = 1;
    Buy(0);
    ASSERT_TRUE(StepUntil([] { return TheWheel().IsMoving(); }));
    ASSERT_GT(replies.Last().record["NumberOfFreeSpins"].AsInt(), 0) << "this seed buys coins";
    EXPECT_FALSE(HasReels());
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_TRUE(HasReels());
    WaitIdle();
    EXPECT_TRUE(HasReels());
}

}
}
