#include "engine/ui/graphics/CanvasGroup.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/machines/wheels/EmberHawk/EmberHawkSlotDataSTO.h"
#include "game/machines/wheels/KnightCrest/KnightCrestRecords.h"
#include "game/machines/wheels/dials/DialMachineView.h"
#include "game/notifications/FindsNotificationView.h"
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/game/machines/picks/PickMachineFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct DialMachinesTest : PickMachineFixture {
    static constexpr std::int64_t Bet = 1000;

    // The machine's own wheel is the last one. Another may be part of the scenery.
    static Wheel& TheWheel() { return *Machine()->OwnerSceneObject().GetAllInChildren<Wheel>(Search::IncludeInactive).Last(); }
    static std::string UnderPointer() {
        return TheWheel().Wedges()[TheWheel().UnderPointer()]->OwnerSceneObject().Find("label")->Get<Label>()->Text();
    }
    static std::int64_t Meter() { return Machine()->ResultsRenderer()->WinMeter().Shown(); }
    std::int64_t WheelPay() const { return replies.Last().record["TotalAdditionalPay"].AsInt64(); }

    // Waits until the wheel has turned, and returns for how many seconds it did.
    double AwaitTurn() {
        PlayUntil([] { return TheWheel().IsMoving(); });
        return SecondsUntil([] { return !TheWheel().IsMoving(); });
    }

    static double SecondsUntil(const std::function<bool()>& holds) {
        const double start = Clock::Time();
        EXPECT_TRUE(StepUntil(holds));
        return Clock::Time() - start;
    }
};

TEST_F(DialMachinesTest, LuckDialsWheelStartsItselfInAutoSpinPaysOnceAndTheSpinsGoOn) {
    Enter("LuckDial");
    Ask("wheel lose");
    StartAutoSpins(11);
    ASSERT_TRUE(StepUntil([] { return TheWheel().IsMoving(); }));
    EXPECT_FALSE(Child("doubleBetOnButton")->Get<Button>()->CanBeUsed());
    AwaitTurn();
    EXPECT_EQ(UnderPointer(), ToText(WheelPay() / Bet));
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), Format("CREDIT 2 >> {0}X = {1}", WheelPay() / Bet, WheelPay()));

    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - Bet + replies.Last().won);
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 10);
    EXPECT_TRUE(StepUntil([&] { return replies.Count() == 2; }));
}

TEST_F(DialMachinesTest, TheNextAutoSpinWaitsForThePrizesCoins) {
    Enter("HarlequinDial");
    Ask("wheel lose");
    StartAutoSpins(11);
    const auto& doobers = *GameEngine::GetService<DooberManager>();
    ASSERT_TRUE(StepUntil([&] { return doobers.HasDoobers(); }));
    const std::int64_t won = replies.Last().won;
    ASSERT_TRUE(StepUntil([] { return Machine()->IsSpinning(); }));
    EXPECT_EQ(doobers.SecondsToLastLanding(), 0);
    EXPECT_EQ(Meter(), won);
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 9);
    Tap("spinButton");
    WaitIdle();
}

TEST_F(DialMachinesTest, AGreatPrizeOfHarlequinDialsWheelIsPraisedOnceAsItCounts) {
    Enter("HarlequinDial");
    Ask("greatWheel");
    Spin();
    PlayUntil([] { return TheWheel().IsMoving(); });
    ASSERT_TRUE(StepUntil([] { return Meter() > 0; }));
    EXPECT_THAT(TextOf("prizeSpoils/tiers1/verdict"), testing::EndsWith(" WIN!"));
    while (Machine()->IsHeld()) {
        Step();
        EXPECT_FALSE(Machine()->WinMessageView()->IsVisible());
    }
}

TEST_F(DialMachinesTest, LuckDialTakesTheBetThatItsLauncherNames) {
    Play("wait lobby \n wait idle");
    Scene::Root().GetInChildren<BaseGamesListView>()->OpenGameLauncher(GameOf("LuckDial"));
    Play("wait for betButton0");
    const std::string bet = Velquor::TextOf("betButton0/button/betText");
    Play("tap betButton0/button \n wait machine \n wait idle");
    EXPECT_EQ(FormatCount(Machine()->ActiveController()->PendingPlayerBet()), bet);
}

TEST_F(DialMachinesTest, WhoCannotPayLuckDialsDoubleBetIsOfferedTheSingleOne) {
    Enter("LuckDial");
    SetSetting("LowCoinsThreashold", 0);
    SetCoins(700);
    Play("tap spinButton \n wait 1s \n expect LowCoinsPopup/secondaryButton/label BET 500 \n tap LowCoinsPopup/secondaryButton \n "
         "wait gone LowCoinsPopup \n expect betNumberText 500");
    Ask("lose");
    Spin();
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), 200);
}

TEST_F(DialMachinesTest, LuckDialsSingleBetCostsHalfAndHasNeitherWheelNorFurtherWilds) {
    Enter("LuckDial");
    for (const bool isDouble : {false, true}) {
        Tap(isDouble ? "doubleBetOffButton" : "doubleBetOnButton");
        PlayOutcome("win");
        EXPECT_EQ(replies.Last().cost, isDouble ? Bet : Bet / 2);
        EXPECT_NE(Child("wheelOverlay")->IsActive(), isDouble);
        EXPECT_EQ(Machine()->ActiveController()->IsWildSymbol(GameEngine::GetVO<SlotSymbolVO>("LUD_DD"), 0, 0), isDouble);
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(DialMachinesTest, LuckDialCountsItsGreatestWinsAsLongAsOtherMachines) {
    Enter("LuckDial");
    SetTurbo(false);
    for (const auto& [outcome, seconds] : {std::pair{"win", 1.5}, {"megaWin", 6.0}, {"jackpot", 6.0}}) {
        PlayOutcome(outcome);
        EXPECT_NEAR(Machine()->ResultsRenderer()->CurrentRackingDuration(), seconds, 0.3) << outcome;
    }
}

TEST_F(DialMachinesTest, LuckDialsLadybirdRunsOneLapForTheDoubleBetHoweverFastTheReelsStop) {
    Enter("LuckDial");
    const float home = Child("wheelView/lap")->Rotation();
    for (const bool isTurbo : {false, true}) {
        SCOPED_TRACE(isTurbo);
        SetTurbo(isTurbo);
        Ask("lose");
        Spin();
        float farthest = 0;
        for (int frame = 0; frame < 120; ++frame) {
            Step();
            farthest = std::min(farthest, Child("wheelView/lap")->Rotation());
        }
        EXPECT_LE(farthest, home - 360);
        EXPECT_EQ(Child("wheelView/lap")->Rotation(), home);
        EXPECT_FALSE(TheWheel().IsMoving());
    }
    Tap("doubleBetOnButton");
    EXPECT_EQ(Child("wheelView/lap/runner")->Get<CanvasGroup>()->Alpha(), 0);
}

TEST_F(DialMachinesTest, CorvaneWheelsSceneryWhirlsWhileAThirdWheelMayComeAndThenDriftsOn) {
    Enter("CorvaneWheel");
    const auto turned = [](double seconds) {
        const Wheel& orrery = *Child("orrery")->Get<Wheel>();
        float sum = 0;
        for (const double end = Clock::Time() + seconds; Clock::Time() < end;) {
            const float before = orrery.Angle();
            Step();
            sum += std::remainder(orrery.Angle() - before, 360.f);
        }
        return sum;
    };
    for (const auto& [outcome, least, most] : {std::tuple{"lose", 60, 400}, {"nearMiss", 720, 1440}}) {
        SCOPED_TRACE(outcome);
        Ask(outcome);
        Spin();
        const float degrees = turned(5);
        EXPECT_TRUE(degrees > float(least) && degrees < float(most)) << degrees;
        EXPECT_FALSE(Machine()->IsSpinning());
        EXPECT_NEAR(turned(2), 18, 1);
    }
}

TEST_F(DialMachinesTest, CorvaneWheelsScenerySaysWhatItsWheelPaysAtTheChosenBet) {
    Enter("CorvaneWheel");
    for (int level = 0; level < 3; ++level) {
        const auto wedge = Child("orrery")->Get<Wheel>()->Wedges()[1];
        EXPECT_EQ(wedge->OwnerSceneObject().Find("label")->Get<Label>()->Text(),
                  FormatCount(4 * Machine()->ActiveController()->PendingPlayerBet(), {CountForm::Short}));
        ChangeBet(1);
    }
}

TEST_F(DialMachinesTest, AWedgeStaysInViewAndAJackpotIsCelebratedSooner) {
    constexpr double JackpotSeconds = 1.5;
    const std::tuple<const char*, const char*, double> rests[] = {{"HarlequinDial", "wheel", 3.5},
                                                                  {"HarlequinDial", "wheelJackpot", JackpotSeconds},
                                                                  {"CorvaneWheel", "wheel", 2},
                                                                  {"CorvaneWheel", "wheelJackpot", JackpotSeconds}};
    for (const auto& [title, outcome, seconds] : rests) {
        SCOPED_TRACE(Format("{0} {1}", title, outcome));
        Enter(title);
        ChangeBet(1);
        Ask(outcome);
        Spin();
        PlayUntil([] {
            EXPECT_FALSE(Child("callOut/sign")->IsActive()) << "calls the jackpot before the wheel has won it";
            return TheWheel().IsMoving();
        });
        const auto meters = Cast<JackpotRow>(Machine()->ProgressivesView());
        EXPECT_TRUE(!meters || meters->LitSlot() < 0) << "and so does its meter";
        AwaitTurn();
        EXPECT_TRUE(!meters || (meters->LitSlot() >= 0) == (seconds == JackpotSeconds));
        EXPECT_EQ(UnderPointer(), seconds != JackpotSeconds ? FormatCount(WheelPay(), {CountForm::Short}) : "");
        EXPECT_NEAR(SecondsUntil([] { return !Machine()->IsHeld(); }), seconds, 0.1);
        WaitIdle();
        EXPECT_EQ(Meter(), replies.Last().won);
        Play("leave");
    }
}

TEST_F(DialMachinesTest, AToastOfWhatTheSpinHasBroughtWaitsForTheWheel) {
    for (const auto& [title, outcome] : {std::pair{"HarlequinDial", "wheelJackpot"}, {"SwiftPotDial", "pots"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        Ask(outcome);
        Spin();
        PlayUntil([] { return Machine()->IsHeld(); });
        GameEngine::Dispatch<FindsEvent>(List<Find>{{"coin", 1, "QUESTS"}});
        PlayUntil([] {
            EXPECT_FALSE(NotificationView::Latest());
            return !Machine()->IsHeld();
        });
        WaitIdle();
        EXPECT_TRUE(StepUntil([] { return bool(NotificationView::Latest()); }, 5)) << "once the coins have landed";
        StepSeconds(60); // after such a toast, no other one is shown for a minute
        Play("leave");
    }
}

TEST_F(DialMachinesTest, AWedgeThatNoWheelHasIsLoggedAndItsPrizeCounted) {
    static const auto spoil = [](BaseSlotDataSTO& record) {
        if (const auto dial = dynamic_cast<DialSlotDataSTO*>(&record)) dial->WedgeInfoVOId = "lost";
        else dynamic_cast<EmberHawkSlotDataSTO&>(record).WedgeInfoVOIdList[0] = "lost";
    };
    const GameEventListener onResult{this, [] { spoil(Forge(Machine()->Data())); }};
    GameEngine::AddEventListener(SlotsControllerEvent::OnSpinResultReady, onResult, Priority::High);
    for (const auto& [title, outcome] : {std::pair{"HarlequinDial", "wheel"}, {"EmberHawk", "gold"}}) {
        Enter(title);
        PlayOutcome(outcome);
        EXPECT_EQ(Meter(), replies.Last().won);
        EXPECT_TRUE(IsInSync());
        Play("leave");
    }
    ExpectError("[lost]", 2);
}

TEST_F(DialMachinesTest, AMysteryJackpotWaitsForASpinThatCanCelebrateIt) {
    for (const auto& [title, outcome] : {std::pair{"HarlequinDial", "wheel"}, {"GrandCoin", "offers"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        ChangeBet(1);
        backend.Command("jackpot next MysteryLobby");
        PlayOutcome(outcome);
        EXPECT_EQ(Machine()->MysteryJackpotWinnings(), 0);
        Ask("lose");
        Spin();
        EXPECT_TRUE(StepUntil([] { return bool(Scene::Root().GetInChildren<BaseCoinShowerViewComponent>()); }));
        WaitIdle();
        EXPECT_TRUE(IsInSync());
        Play("leave");
    }
}

TEST_F(DialMachinesTest, EmberHawkTurnsThreeTimesWaitsForItsJackpotsShowerAndSaysTheSum) {
    Enter("EmberHawk");
    Ask("middleJackpot");
    Spin();
    for (int spin = 0; spin < 3; ++spin) {
        AwaitTurn();
        const std::int64_t win = replies.Last().record["WheelWinsList"][spin].AsInt64();
        EXPECT_EQ(TextOf("remainingSpinsText"), Format("SPIN {0} OF 3", spin + 1));
        StepSeconds(spin == 1 ? 2 : 1.2); // a jackpot's wedge is shown for a moment before its coin shower
        const auto shower = Scene::Root().GetInChildren<BaseCoinShowerViewComponent>();
        ASSERT_EQ(bool(shower), spin == 1);
        EXPECT_EQ(shower ? FormatCount(shower->TotalWins()) : TextOf("rewardText"), FormatCount(win));
        EXPECT_FALSE(TheWheel().IsMoving());
    }
    WaitIdle();
    EXPECT_EQ(TextOf("wheelOutroView/number"), FormatCount(replies.Last().won));
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - Bet + replies.Last().won);
    EXPECT_TRUE(IsInSync());
}

TEST_F(DialMachinesTest, EmberHawkCelebratesALargeWinWithoutCoinsAndTheHawkComesHome) {
    Enter("EmberHawk");
    Ask("bigWin");
    Spin();
    ASSERT_TRUE(StepUntil([] { return IsShown("blaze/hawk"); }));
    EXPECT_FALSE(IsShown("hero"));
    EXPECT_TRUE(IsShown("blaze/flames"));
    EXPECT_FALSE(Scene::Root().GetInChildren<BaseCoinShowerViewComponent>());
    WaitIdle();
    StepSeconds(5);
    EXPECT_TRUE(IsShown("hero") && !IsShown("blaze/hawk"));
}

TEST_F(DialMachinesTest, EmberHawkPaysABoughtWheelAtItsEnd) {
    Enter("EmberHawk");
    Buy(2);
    for (int spin = 0; spin < 3; ++spin) AwaitTurn();
    EXPECT_TRUE(Child("wheelView/platinum")->IsActive());
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - replies.Last().cost);
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - replies.Last().cost + replies.Last().won);
}

TEST_F(DialMachinesTest, EmberHawkPraisesABoughtWheelAlsoRightAfterAGreaterWin) {
    Enter("EmberHawk");
    PlayOutcome("middleJackpot");
    Buy(2);
    PlayUntil([] { return IsShown("wheelOutroView/number"); });
    EXPECT_THAT(TextOf("wheelOutroView/spoils/verdict"), testing::EndsWith(" WIN!"));
}

TEST_F(DialMachinesTest, KnightCrestsDoubleWildsAreThoseThatTheLastBaseSpinNamedAlsoAfterAFreeGame) {
    Enter("KnightCrest");
    int doubles = 0;
    for (const char* outcome : {"niceWin", "freeGames", "bigWin", "bigWin", "megaWin", "bigWin"}) {
        const auto named = GameEngine::GetVO<KnightCrestWildMultiplierWeightVO>(Machine()->Data<KnightCrestSlotDataSTO>()->DoubleWildVOId);
        PlayOutcome(outcome);
        EXPECT_EQ(ShownFace(), Machine()->Data()->SlotFace);
        for (const auto& reel : Machine()->Reels())
            for (const auto& symbol : reel->CurrentResultSymbols()) {
                if (symbol->SymbolId() != "KCR_DoubleWild") continue;
                ++doubles;
                EXPECT_TRUE(named->Reels[reel->ReelNumber()]);
            }
    }
    EXPECT_GT(doubles, 0);
}

TEST_F(DialMachinesTest, ASkipLeadsToKnightCrestsShieldWhichTurnsASecondForEachTurnAndSaysTheWinOnce) {
    Enter("KnightCrest");
    Ask("freeGames gold");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Machine()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::HighlightAll; });
    Machine()->SkipWinnings();
    EXPECT_TRUE(Child("awardedAnimator")->IsActiveInHierarchy());
    EXPECT_EQ(TextOf("awardedAnimator/caption"), "GOLD SHIELD");

    const double seconds = AwaitTurn();
    EXPECT_NEAR(seconds, -TheWheel().Angle() / 360, 0.25);
    EXPECT_EQ(UnderPointer(), Format("×{0}", replies.Last().record["SpinMultiplier"].AsInt()));
    EXPECT_NEAR(SecondsUntil([] { return Child("resultsAnimator")->IsActive(); }), 1.5, 0.1);
    StepSeconds(1.5);
    EXPECT_EQ(TextOf("resultsAnimator/number"), FormatCount(replies.Last().won));
    const int times = replies.Last().record["SpinMultiplier"].AsInt();
    EXPECT_EQ(TextOf("resultsAnimator/sumText"), Format("{0} × {1}", FormatCount(replies.Last().won / times), times));

    PlayUntil([&] {
        EXPECT_EQ(CountOfShower(), 0);
        return replies.Count() == 3;
    });
    EXPECT_LT(Machine()->ResultsRenderer()->CurrentRackingDuration(), 1);
}

}
}
