#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/WheelSlotDataSTO.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SnapBlazeTest : MachineFixture {
    static constexpr std::int64_t Bet = 1000;

    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SnapBlaze");
    }

    static Wheel& TheWheel() { return *Child("wheelView")->Get<Wheel>(); }
    static std::string UnderPointer(const char* label) {
        return TheWheel().Wedges()[TheWheel().UnderPointer()]->OwnerSceneObject().Find(label)->Get<Label>()->Text();
    }
    static void AwaitWheelsEnd() {
        ASSERT_TRUE(StepUntil([] { return TheWheel().IsMoving(); }));
        ASSERT_TRUE(StepUntil([] { return !TheWheel().IsMoving(); }));
    }
};

TEST_F(SnapBlazeTest, DuringAutoSpinTheWheelStartsItselfPaysItsWedgeOnceAndTheSpinsGoOn) {
    Ask("wheelCoins lose");
    StartAutoSpins(11);
    AwaitWheelsEnd();
    const Reply wheel = replies.Last();
    const std::int64_t pay = wheel.record["TotalAdditionalPay"].AsInt64();
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 10);
    EXPECT_EQ(UnderPointer("label"), Format("{0}X", pay / Bet));
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), Format("{0}X = {1}", pay / Bet, pay));

    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_EQ(Child("wheelOutroView/number")->Get<Label>()->Text(), FormatCount(pay));
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - Bet + wheel.won);
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 10);
    EXPECT_TRUE(StepUntil([&] { return replies.Count() == 2; }));
}

TEST_F(SnapBlazeTest, WonOnTheLastAutoSpinTheWheelWaitsAndItsFreeSpinsAreThoseOfItsWedge) {
    Ask("lose freeGames");
    StartAutoSpins(2);
    StepSeconds(100);
    ASSERT_TRUE(Machine()->IsHeld());
    Tap("wheelSpinButton");
    AwaitWheelsEnd();
    const std::string spins = UnderPointer("freeSpinValueText");
    EXPECT_EQ(Machine()->BaseGameLogicController()->ExtraAnalyticsParam(), spins + " FREE SPINS");

    ASSERT_TRUE(StepUntil([] { return Machine()->IsInFreeGame(); }));
    EXPECT_EQ(ToText(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins()), spins);
    const auto inView = [] {
        return Format("{0} {1}", Child("jackpots/high0")->IsActive() ? "high" : "", Child("jackpots/low3")->IsActive() ? "low" : "");
    };
    StepSeconds(2.5);
    for (const char* expected : {"high ", " low", "high ", " low"}) {
        EXPECT_EQ(inView(), expected);
        StepSeconds(5);
    }
    WaitIdle();
    StepSeconds(6);
    EXPECT_EQ(inView(), "high ");
}

TEST_F(SnapBlazeTest, APressBeforeTheAutomaticStartTurnsTheWheelOnlyOnce) {
    Ask("wheelCoins");
    StartAutoSpins(5);
    ASSERT_TRUE(StepUntil([] { return Child("wheelSpinButton")->Get<Button>()->CanBeUsed(); }));
    Play("wait 700ms \n tap wheelSpinButton");
    const double start = Clock::Time();
    AwaitWheelsEnd();
    EXPECT_NEAR(Clock::Time() - start, 7, 0.2);
}

TEST_F(SnapBlazeTest, TheSpinButtonTurnsTheWheelWhileThatWaitsAndTakesNoBet) {
    Ask("wheelCoins");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Child("wheelSpinButton")->Get<Button>()->CanBeUsed(); }));
    Play("wait 700ms \n hold spinButton 1s");
    EXPECT_FALSE(IsShown("buttonsArr0")) << "the auto-spin selector";
    ASSERT_TRUE(StepUntil([] { return TheWheel().IsMoving(); }, 1));
    EXPECT_FALSE(Machine()->SpinButton()->Interactable());
    WaitIdle();
    EXPECT_EQ(replies.Count(), 1);
    EXPECT_TRUE(Machine()->SpinButton()->Interactable());
}

TEST_F(SnapBlazeTest, AWedgeThatTheWheelLacksIsLoggedAndItsPrizeCounted) {
    Ask("wheelCoins");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived(); }));
    Forge(Machine()->Data<WheelSlotDataSTO>()).WheelWedgeVoId = "lost";
    WaitIdle();
    ExpectError("has no wedge [lost]", 1);
    EXPECT_EQ(highestWinShown, replies.Last().won);
    EXPECT_TRUE(IsInSync());
}

TEST_F(SnapBlazeTest, TheLineShownAfterTheWheelDoesNotStayOnTheReels) {
    const auto caption = [] { return Child("lineWinText")->Get<Label>()->Text(); };
    SetTurbo(false);
    Ask("wheelCoins");
    Spin();
    PlayUntil([&] { return !caption().empty(); });
    WaitIdle();
    EXPECT_EQ(caption(), "");
}

TEST_F(SnapBlazeTest, AGrowingJackpotBringsACoinShowerAndALowOneTheBannerForItsSize) {
    for (const auto& [outcome, showers] : {std::pair{"jackpot8", false}, {"jackpot9", true}}) {
        bool hasShowered = false, hadBanner = false;
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil(
            [&] {
                hasShowered |= Machine()->ResultsRenderer()->CoinShowerController()->IsCoinShowerDisplayed();
                hadBanner |= !Machine()->IsSpinning() && Machine()->WinMessageView()->IsVisible();
                return Machine()->IsAtRest();
            },
            60));
        EXPECT_EQ(hasShowered, showers) << outcome;
        EXPECT_EQ(hadBanner, !showers) << outcome;
    }
}

TEST_F(SnapBlazeTest, APressDuringAJackpotOnlyHurriesIt) {
    for (const bool isBeforeItsName : {true, false}) {
        replies.Clear();
        Ask("jackpot8");
        Spin();
        ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }, 20));
        StepSeconds(isBeforeItsName ? 0.4 : 3);
        Tap("spinButton");
        bool wasNamed = false;
        ASSERT_TRUE(StepUntil(
            [&] {
                wasNamed |= Child("callOut/sign")->IsActive();
                return Machine()->IsAtRest();
            },
            2));
        EXPECT_EQ(wasNamed, isBeforeItsName);
        EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), replies.First().won);
        EXPECT_EQ(replies.Count(), 1);
    }
}

TEST_F(SnapBlazeTest, AWonJackpotsMeterIsLitAndSaysWhatItPaidUntilTheNextSpin) {
    const auto row = Child("jackpots")->Get<JackpotRow>();
    const auto amount = Child("jackpots/high0/progressiveValueText4")->Get<Label>();
    PlayOutcome("lose lose lose jackpot9");
    StepSeconds(10);
    EXPECT_EQ(row->LitSlot(), row->SlotOf(JackpotTypeEnum::JP5));
    EXPECT_GT(replies.Last().won, 50 * Bet);
    EXPECT_EQ(amount->Text(), FormatCount(replies.Last().won));

    Spin();
    EXPECT_EQ(row->LitSlot(), -1);
    EXPECT_EQ(amount->Text(), FormatCount(50 * Bet));
}

TEST_F(SnapBlazeTest, ALowJackpotIsCalledOutAndItsMeterComesIntoViewUntilTheNextSpin) {
    Ask("jackpot6 lose");
    Spin();
    PlayUntil([] { return Child("callOut/sign")->IsActive(); });
    WaitIdle();
    EXPECT_TRUE(Child("jackpots/low1")->IsActive());
    EXPECT_TRUE(Child("jackpots/low1/progressiveParents1/light")->IsActive());
    Spin();
    EXPECT_TRUE(Child("jackpots/high1")->IsActive());
    EXPECT_FALSE(Child("jackpots/low1")->IsActive());
}

}
}
