#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/features/inbox/InboxContract.h"
#include "game/features/piggybank/PiggyBankContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/ResumedCoins.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

using State = BaseSlotsMachineView::MachineState;

// A player at SavannaHunt, with the smallest bet.
struct MachineViewTest : GameTest {
    static constexpr std::int64_t Bet = 1000, Purse = 1'000'000;

    void SetUp() override {
        GameTest::SetUp();
        SetCoins(Purse);
        Play("enter SavannaHunt \n wait idle");
        Attach();
    }
    void Attach() {
        machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
        GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &MachineViewTest::CountSpin});
    }
    void CountSpin() { ++(machine->IsInStandardGame() ? baseSpins : freeSpins); }

    void Next(std::string_view outcome, int times = 1) {
        while (times-- > 0) backend.Command(Format("next {0}", outcome));
    }
    void Spin(std::string_view outcome) {
        Next(outcome);
        Step(5); // otherwise the button would still mean STOP
        Tap("spinButton");
    }
    static void ChooseAutoSpins(int button) { Play(Format("hold spinButton 1s \n wait for buttonsArr{0} \n tap buttonsArr{0}", button)); }
    int FramesUntilReelsStop() {
        int frames = 0;
        for (; machine->IsSpinning() && frames < 1000; ++frames) Step();
        return frames;
    }
    std::string SubCaption() const { return machine->SpinButtonSubText()->Text(); }

    // Expects the machine at rest, with the backend's balance on the counter, and all controls enabled.
    void ExpectRest() {
        ASSERT_TRUE(StepUntil([&] { return machine->IsAtRest(); }, 900)) << "waits for " << machine->WaitsFor();
        StepSeconds(6);
        EXPECT_TRUE(machine->IsAtRest());
        EXPECT_TRUE(IsInSync());
        EXPECT_EQ(machine->StatsView()->GetCurrentDisplayedRegularCurrency(), ServerStats().RegularCurrency);
        EXPECT_TRUE(machine->SpinButton()->Interactable());
        EXPECT_TRUE(machine->InfoButton()->Interactable());
        EXPECT_TRUE(machine->HyperBonusButton()->Interactable());
        EXPECT_TRUE(machine->BettingView()->IsBettingControlsActive());
    }

    Ref<BaseSlotsMachineView> machine;
    int baseSpins = 0, freeSpins = 0;
};

TEST_F(MachineViewTest, ATapTakesTheBetAndLocksTheControlsUntilTheReelsStop) {
    Spin("lose");
    EXPECT_EQ(machine->CurrentMachineState(), State::Spinning);
    EXPECT_EQ(Stats()->RegularCurrency(), Purse - Bet);
    EXPECT_FALSE(machine->InfoButton()->Interactable());
    EXPECT_FALSE(machine->HyperBonusButton()->Interactable());
    EXPECT_FALSE(machine->BettingView()->IsBettingControlsActive());
    ExpectRest();
    EXPECT_EQ(baseSpins, 1);
}

TEST_F(MachineViewTest, ASecondTapAndTurboStopTheReelsEarlyButScattersAreWaitedFor) {
    // Even a loss may show a scatter, which makes the reels turn longer.
    const auto awaitLossWithoutScatters = [&] {
        for (int tries = 0; tries < 50; ++tries, FramesUntilReelsStop()) {
            Spin("lose");
            if (StepUntil([&] { return machine->IsResultReceived(); }) && machine->ActiveController()->NumberOfScattersInAllReels() == 0)
                return;
        }
        FAIL() << "every loss has a scatter";
    };
    Spin("nearMiss");
    const int withScatters = FramesUntilReelsStop();
    awaitLossWithoutScatters();
    const int inTurbo = FramesUntilReelsStop();
    Tap("turboButton");
    awaitLossWithoutScatters();
    const int plain = FramesUntilReelsStop();
    awaitLossWithoutScatters();
    EXPECT_EQ(machine->SpinButtonText()->Text(), "STOP");
    Tap("spinButton");
    EXPECT_LT(FramesUntilReelsStop(), plain - 15);
    EXPECT_LT(inTurbo, plain - 15);
    EXPECT_GE(withScatters, plain);
    ExpectRest();
}

TEST_F(MachineViewTest, TheSpinButtonKeepsAWonFreeGameSecretUntilTheReelsStop) {
    const auto isHintShown = [&] {
        return machine->SpinButtonSubText()->OwnerSceneObject().IsActiveInHierarchy() && SubCaption() == "HOLD FOR AUTO";
    };
    Spin("freeGames");
    ASSERT_TRUE(StepUntil([&] { return machine->IsResultReceived(); }));
    for (; machine->IsSpinning(); Step()) ASSERT_TRUE(isHintShown());
    EXPECT_FALSE(isHintShown());
}

TEST_F(MachineViewTest, TwoScattersKeepEachLaterReelTurningLonger) {
    Tap("turboButton");
    // Tries until the second scatter is not on the last reel, as no reel would turn longer after that.
    do {
        ExpectRest();
        Spin("nearMiss");
        ASSERT_TRUE(StepUntil([&] { return machine->IsResultReceived(); }));
    } while (machine->ActiveController()->NumberOfScattersInLastSpin(4) > 0);
    for (int reel = 0, extra = 0; reel < 5; ++reel) {
        if (machine->ActiveController()->NumberOfScattersInPreceedingReels(reel, false) == 2) extra += 1800;
        EXPECT_EQ(machine->ExtendedReelSpinTimesArr()[reel], extra) << reel;
    }
    ExpectRest();
}

TEST_F(MachineViewTest, ATapOnAWinSkipsItAndSpinsAgain) {
    Spin("niceWin");
    ASSERT_TRUE(StepUntil([&] { return machine->IsShowingWinnings(); }));
    Spin("lose");
    EXPECT_TRUE(machine->IsSpinning());
    ExpectRest();
    EXPECT_EQ(baseSpins, 2);
}

TEST_F(MachineViewTest, ATapLeadsToAGreatWinsShowerAndNotPastIt) {
    Spin("megaWin");
    ASSERT_TRUE(StepUntil([&] { return machine->IsShowingWinnings(); }));
    Spin("lose");
    ASSERT_TRUE(StepUntil([] { return ScriptPlayer::CanTap("skipButton"); }, 3));
    EXPECT_EQ(machine->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::MatchesWin);
    ExpectRest();
    EXPECT_EQ(baseSpins, 1);
}

TEST_F(MachineViewTest, AStopThatTheReelsForestallStartsNoSpin) {
    Next("lose", 10);
    const Vec2 place = ScriptPlayer::PlaceOf("spinButton");
    for (const bool isAuto : {false, true}) {
        SCOPED_TRACE(isAuto);
        baseSpins = 0;
        isAuto ? ChooseAutoSpins(0) : Tap("spinButton");
        ASSERT_TRUE(StepUntil([&] { return machine->IsResultReceived() && machine->Reels()[4]->RemainingSpinFrames() < 4; }));
        Input::PressPointer(place);
        FramesUntilReelsStop();
        Input::ReleasePointer(place);
        ExpectRest();
        EXPECT_EQ(baseSpins, 1);
    }
    Tap("spinButton"), FramesUntilReelsStop(), ScriptPlayer().TapAgain();
    EXPECT_FALSE(machine->IsSpinning()) << "nobody sees so soon that STOP has become SPIN";
    Step(3), ScriptPlayer().TapAgain();
    EXPECT_TRUE(machine->IsSpinning());
    ExpectRest();
}

TEST_F(MachineViewTest, WhoTapsTheFreeSpinsOnPaysForNoOther) {
    Spin("freeGames");
    const auto tapOn = [] { ScriptPlayer().TapAgain(), Step(3); };
    for (int taps = 0; taps < 1000 && (freeSpins == 0 || !machine->IsInStandardGame() || !machine->IsAtRest()); ++taps) tapOn();
    tapOn(); // this tap doesn't count, as he can't have seen SPIN yet
    EXPECT_GT(freeSpins, 0);
    EXPECT_EQ(baseSpins, 1);
    for (int taps = 0; taps < 4; ++taps) tapOn();
    EXPECT_EQ(baseSpins, 2) << "once he has had the time to see that they are over";
}

TEST_F(MachineViewTest, ABigWinEndsWithItsWholeAmountWhetherSkippedOrNot) {
    for (const bool skips : {false, true}) {
        Spin("megaWin");
        ASSERT_TRUE(StepUntil([&] { return machine->IsShowingWinnings() && !machine->SpinButton()->Interactable(); }));
        if (skips) Play("wait for skipButton \n tap skipButton");
        ExpectRest();
        EXPECT_EQ(machine->WinNumberText()->Text(), IntegerExtensions::FormatWithCommas(machine->Data()->AccumulatedWinnings));
    }
    EXPECT_EQ(baseSpins, 2);
}

TEST_F(MachineViewTest, TwentyFiveAutoSpinsAreTwentyFiveAlsoAcrossAFreeGame) {
    Next("lose", 2);
    Next("freeGames");
    ChooseAutoSpins(1);
    EXPECT_TRUE(machine->IsInTurboMode());
    EXPECT_EQ(SubCaption(), "24 SPINS");
    ASSERT_TRUE(StepUntil([&] { return machine->IsInFreeGame(); }));
    EXPECT_EQ(machine->NumberOfAutoSpins(), 22);
    const auto& doobers = *GameEngine::GetService<DooberManager>();
    ASSERT_TRUE(StepUntil([&] { return doobers.HasDoobers(); }));
    ASSERT_TRUE(StepUntil([&] { return machine->IsSpinning(); }));
    EXPECT_EQ(doobers.SecondsToLastLanding(), 0) << "the next spin waits for the coins";
    ExpectRest();
    EXPECT_EQ(baseSpins, 25);
    EXPECT_GE(freeSpins, 7);
    EXPECT_EQ(SubCaption(), "HOLD FOR AUTO");
}

TEST_F(MachineViewTest, EndlessAutoSpinGoesOnUntilATap) {
    for (const State state : {State::Spinning, State::ShowingResults, State::Idle}) {
        SCOPED_TRACE(int(state));
        baseSpins = 0;
        Next("lose", 11), Next("niceWin");
        Play("hold spinButton 1s \n wait for infiniteSpinsButton \n tap infiniteSpinsButton");
        ASSERT_TRUE(StepUntil([&] { return baseSpins == 12 && machine->IsResultReceived() && machine->CurrentMachineState() == state; }));
        EXPECT_EQ(machine->NumberOfAutoSpins(), BaseSlotsMachineView::EndlessSpins);
        EXPECT_TRUE(ScriptPlayer::FindShown("endlessSign"));
        EXPECT_EQ(machine->SpinButtonText()->Text(), "STOP");
        Tap("spinButton");
        EXPECT_FALSE(ScriptPlayer::FindShown("endlessSign"));
        ExpectRest();
        EXPECT_EQ(baseSpins, 12);
        EXPECT_EQ(machine->WinNumberText()->Text(), IntegerExtensions::FormatWithCommas(machine->Data()->AllWinnings()));
    }
}

TEST_F(MachineViewTest, OneTapEndsAutoSpinsWheneverItComesAndASecondPaysForNoMore) {
    for (const char* outcome : {"lose", "niceWin"})
        for (int phase = 0; phase < 160; phase += 20) {
            SCOPED_TRACE(Format("{0} {1}", outcome, phase));
            Next(outcome, 6);
            Play("hold spinButton 1s \n wait for infiniteSpinsButton \n tap infiniteSpinsButton");
            baseSpins = 0;
            ASSERT_TRUE(StepUntil([&] { return baseSpins == 2; }));
            Step(phase);
            Tap("spinButton");
            const int spins = baseSpins;
            Step(15), ScriptPlayer().TapAgain();
            ExpectRest();
            EXPECT_EQ(baseSpins, spins);
        }
}

TEST_F(MachineViewTest, WhoTapsWhereStopWasEndsAutoSpinsThoughAGreatWinHasJustCoveredIt) {
    const Vec2 stop = ScriptPlayer::PlaceOf("spinButton"), middle = Screen::Size() / 2;
    for (const auto& [place, seconds, ends] : {std::tuple(stop, 0.0, true), {stop, 0.5, true}, {stop, 4.0, true}, {middle, 4.0, false}}) {
        SCOPED_TRACE(Format("{0} {1}", seconds, ends));
        Next("megaWin"), Next("lose", ends ? 0 : 9);
        baseSpins = 0;
        ChooseAutoSpins(0);
        ASSERT_TRUE(StepUntil([] { return IsShown("skipButton"); }));
        StepSeconds(seconds);
        for (int taps = 0; taps < 3; ++taps) Input::PressPointer(place), Step(2), Input::ReleasePointer(place), Step(10);
        ExpectRest();
        EXPECT_EQ(baseSpins, ends ? 1 : 10);
    }
}

TEST_F(MachineViewTest, ALongPressOnStopEndsAutoSpinsAtOnceAndOffersNoOthers) {
    const Vec2 place = ScriptPlayer::PlaceOf("spinButton");
    Next("lose", 30);
    for (int phase = 0; phase < 90; phase += 15) {
        SCOPED_TRACE(phase);
        baseSpins = 0;
        ChooseAutoSpins(0);
        ASSERT_TRUE(StepUntil([&] { return baseSpins == 2; }));
        Step(phase);
        Input::PressPointer(place), Step();
        const int spins = baseSpins;
        StepSeconds(4);
        EXPECT_FALSE(IsShown("infiniteSpinsButton"));
        Input::ReleasePointer(place);
        ExpectRest();
        EXPECT_EQ(baseSpins, spins);
    }
}

TEST_F(MachineViewTest, WhoTurnsAWheelWithTheSpinButtonKeepsHisAutoSpins) {
    Play("leave \n wait lobby \n enter LuckDial \n wait idle");
    Attach();
    Next("wheel"), Next("lose", 10);
    ChooseAutoSpins(0);
    ASSERT_TRUE(StepUntil([] { return CanTap("wheelSpinButton") && IsOn("wheelSpinButton"); }));
    Tap("spinButton");
    EXPECT_TRUE(StepUntil([&] { return baseSpins == 10 && machine->IsAtRest(); }, 200));
}

TEST_F(MachineViewTest, AfterAutoSpinsWhoAlwaysHurriesSpinsOnWithoutAPause) {
    Next("lose", 6);
    Play("hold spinButton 1s \n wait for infiniteSpinsButton \n tap infiniteSpinsButton");
    baseSpins = 0;
    ASSERT_TRUE(StepUntil([&] { return baseSpins == 2; }));
    Tap("spinButton");
    for (int taps = 0; taps < 14; ++taps) Step(15), ScriptPlayer().TapAgain();
    EXPECT_GT(baseSpins, 2);
}

TEST_F(MachineViewTest, AStopThatComesAHairAfterTheLastAutoSpinPaysForNoOther) {
    const Vec2 place = ScriptPlayer::PlaceOf("spinButton");
    for (const int frames : {1, 7, 25}) {
        Next("lose", 11);
        baseSpins = 0;
        ChooseAutoSpins(0);
        ASSERT_TRUE(StepUntil([&] { return baseSpins == 10 && !machine->IsSpinning(); }));
        Step(frames);
        Input::PressPointer(place), Step(), Input::ReleasePointer(place);
        ExpectRest();
        EXPECT_EQ(baseSpins, frames < 10 ? 10 : 11) << frames;
    }
}

TEST_F(MachineViewTest, AFingerThatSlidesOffTheSpinButtonOrIsCalledAwayTakesNoBet) {
    const Vec2 place = ScriptPlayer::PlaceOf("spinButton"), away = place + Vec2{-300, 200} * Screen::Scale();
    StepSeconds(1);
    for (const double seconds : {0.1, 2.0}) { // after a second, a finger that stays on the button is offered auto spins
        Input::PressPointer(place), Step(3);
        Input::MovePointer(away), StepSeconds(seconds);
        EXPECT_FALSE(IsShown("autoSpinSelector"));
        Input::ReleasePointer(away), StepSeconds(1);
    }
    Input::PressPointer(place), Step(3), Input::LosePointer(), StepSeconds(1);
    EXPECT_EQ(baseSpins, 0);
}

TEST_F(MachineViewTest, WhatSpinsByItselfWaitsBehindAWindow) {
    Next("lose", 10);
    ChooseAutoSpins(0);
    const auto lookAtSettings = [&](const int& spins) {
        const int before = spins;
        ASSERT_TRUE(StepUntil([&] { return spins == before + 2; }));
        Play("tap settingsButton \n wait 15s");
        EXPECT_LE(spins, before + 3);
        Play("tap settingsView/closeButton \n wait 5s");
        EXPECT_GT(spins, before + 3);
    };
    lookAtSettings(baseSpins);
    ExpectRest();
    EXPECT_EQ(baseSpins, 10);
    Spin("freeGames");
    Play("tap settingsButton \n wait 20s");
    EXPECT_FALSE(IsShown("freeGamesSequenceView/message")) << "it would cover the window";
    Tap("settingsView/closeButton");
    EXPECT_TRUE(StepUntil([] { return IsShown("freeGamesSequenceView/message"); }, 3));
    lookAtSettings(freeSpins);
    ExpectRest();
}

TEST_F(MachineViewTest, AGreatWinIsToldOnceTheWindowOverTheMachineIsClosed) {
    Spin("megaWin");
    Play("tap settingsButton \n wait 90s");
    EXPECT_TRUE(machine->IsShowingWinnings());
    EXPECT_FALSE(IsShown("skipButton")) << "it would cover the window";
    Tap("settingsView/closeButton");
    EXPECT_TRUE(StepUntil([] { return IsShown("skipButton"); }, 3));
    ExpectRest();
}

TEST_F(MachineViewTest, AGreyWayOutDoesNothingAndStopOpensIt) {
    Next("lose", 10);
    ChooseAutoSpins(0);
    ASSERT_TRUE(StepUntil([&] { return baseSpins == 2 && machine->IsSpinning(); }));
    EXPECT_FALSE(IsOn("homeButton"));
    Tap("homeButton");
    EXPECT_TRUE(machine->IsAutoSpin());
    Tap("spinButton");
    ExpectRest();
    EXPECT_EQ(baseSpins, 2);
    Play("tap homeButton \n wait lobby");
}

TEST_F(MachineViewTest, AutoSpinsThatWaitForAFeaturesEndCanBeEndedToo) {
    Next("freeGames");
    ChooseAutoSpins(0);
    ASSERT_TRUE(StepUntil([&] { return machine->IsShowingWinnings(); }));
    Tap("spinButton");
    ExpectRest();
    EXPECT_EQ(baseSpins, 1);

    Next("freeGames");
    ChooseAutoSpins(0);
    ASSERT_TRUE(StepUntil([&] { return machine->IsInFreeGame() && machine->IsSpinning(); }));
    Tap("spinButton");
    ExpectRest();
    EXPECT_EQ(baseSpins, 2);

    Play("tap homeButton \n wait lobby \n enter LuckDial \n wait idle");
    Attach();
    Next("wheel");
    ChooseAutoSpins(0);
    ASSERT_TRUE(StepUntil([&] { return machine->IsHeld(); }));
    Tap("spinButton");
    ASSERT_TRUE(StepUntil([] { return CanTap("wheelSpinButton") && IsOn("wheelSpinButton"); })) << "no longer turns by itself";
    Play("tap wheelSpinButton \n wait idle");
    EXPECT_EQ(machine->NumberOfAutoSpins(), 0);
}

TEST_F(MachineViewTest, ALowBalanceEndsAutoSpinWithOnePopup) {
    SetSetting("LowCoinsThreashold", 0); // otherwise the piggy bank's offer would come first
    SetCoins(2 * Bet + 1);
    Next("lose", 2);
    ChooseAutoSpins(0);
    ASSERT_TRUE(StepUntil([&] { return machine->IsModalPopupDisplayed(); }));
    EXPECT_FALSE(machine->IsReadyToSpin());
    Play("wait 1s \n tap LowCoinsPopup/closeButton \n wait gone LowCoinsPopup");
    EXPECT_FALSE(machine->IsModalPopupDisplayed());

    Play("tap spinButton \n wait 1s \n tap LowCoinsPopup/primaryButton \n wait 2s");
    EXPECT_FALSE(machine->IsReadyToSpin()) << "the store is open";
    Play("tap MainStoreView/closeButton \n wait gone MainStoreView");
    ExpectRest();
    EXPECT_EQ(baseSpins, 2);
    EXPECT_EQ(Stats()->RegularCurrency(), 1);
}

TEST_F(MachineViewTest, WhoRunsOutOfCoinsIsLedToThoseThatWaitInTheLobby) {
    SetSetting("LowCoinsThreashold", 0);
    SetCoins(1);
    GameEngine::GetService<IInbox>()->SetCurrentInboxType(InboxMessageCategoryEnum::Reward); // he last used a tab without coins
    Play("tap spinButton \n wait 1s \n expect LowCoinsPopup/LobbyBarInbox/amountText 250,000 \n "
         "tap LowCoinsPopup/LobbyBarInbox \n wait for message0/actionButton \n wait 1s \n tap InboxView/closeButton \n wait 500ms");
    const Ref<SceneObject> inbox = ScriptPlayer::FindShown("inboxButton/face");
    const float place = inbox->AnchoredPosition().y;
    EXPECT_TRUE(StepUntil([&] { return std::abs(inbox->AnchoredPosition().y - place) > 10; }, 3)) << "it hops";
    EXPECT_EQ(Stats()->RegularCurrency(), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(MachineViewTest, WhoHasCoinsForALowerBetIsOfferedIt) {
    SetSetting("LowCoinsThreashold", 0);
    Play("tap betUpButton");
    SetCoins(Bet);
    Play("tap spinButton \n wait 1s");
    EXPECT_EQ(TextOf("LowCoinsPopup/popupDescText"), GameEngine::GetLocalizedString("LowerBetOrGetFreeCoins"));
    Play("expect LowCoinsPopup/secondaryButton/label BET 1,000 \n tap LowCoinsPopup/secondaryButton \n wait gone LowCoinsPopup");
    Spin("lose");
    EXPECT_EQ(Stats()->RegularCurrency(), 0);

    SetLevel(60);
    SetCoins(24'000);
    Play("wait idle \n repeat 4 \n tap betUpButton \n end \n expect betNumberText 25,000");
    EXPECT_EQ(machine->BettingView()->LowerBet().bet, 2500) << "for at least five spins";
}

TEST_F(MachineViewTest, AHighRollerWithTooFewCoinsForThatRoomIsOfferedABetOfTheMainLobby) {
    SetSetting("LowCoinsThreashold", 0);
    SetLevel(60);
    const Ptr<SlotsConfigVO> config = machine->ActiveSlotsConfigVO();
    Play("leave \n wait lobby");
    CorvaneEngine::SetIsHighRoller(true);
    GameEngine::GetService<CorvaneGameModulesManger>()->LoadCasinoGame(config->CasinoGamesEnum(), config->MinBet,
                                                                       config->HighRollerMultipliersList().First());
    Play("wait for spinButton \n wait idle \n expect betNumberText 50,000");
    SetCoins(45'000);
    Play("tap spinButton \n wait 1s \n expect LowCoinsPopup/secondaryButton/label BET 5,000 \n tap LowCoinsPopup/secondaryButton");
    Play("wait gone LowCoinsPopup \n wait 1s \n wait for spinButton \n wait idle \n expect betNumberText 5,000");
    EXPECT_TRUE(CorvaneEngine::IsStandard());
    Attach();
    Spin("lose");
    ExpectRest();
    EXPECT_EQ(Stats()->RegularCurrency(), 40'000);
    Play("leave \n wait idle \n expect LobbyBottomBar");

    CorvaneEngine::SetIsHighRoller(true);
    GameEngine::GetService<CorvaneGameModulesManger>()->LoadCasinoGame(config->CasinoGamesEnum(), config->MinBet,
                                                                       config->HighRollerMultipliersList().First());
    Play("wait for spinButton \n wait idle \n tap spinButton \n wait 1s \n tap LowCoinsPopup/LobbyBarInbox");
    Play("wait for InboxView");
    EXPECT_TRUE(CorvaneEngine::IsStandard()) << "the high rollers' lobby has no free coins";
}

TEST_F(MachineViewTest, TheEndOfAnInvitationalEndsTheVisit) {
    CorvaneEngine::SetGameMode(GameMode::Invitational);
    GameEngine::DispatchEvent(TournamentEvents::OnInvitationalOutOfChips);
    GameEngine::DispatchEvent(TournamentEvents::OnInvitationalEnded);
    EXPECT_FALSE(machine->IsReadyToSpin());
    Play("wait 1s \n tap primaryButton \n wait lobby");
    EXPECT_TRUE(CorvaneEngine::IsStandard());
}

TEST_F(MachineViewTest, AFreeGamePlaysItselfAndTakesNoBets) {
    Spin("lastSpin");
    ASSERT_TRUE(StepUntil([&] { return machine->IsNextButtonMode(); }));
    EXPECT_EQ(machine->SpinButtonText()->Text(), "NEXT");
    EXPECT_FALSE(machine->SpinButton()->Interactable()) << "A press on it would do nothing.";
    EXPECT_FALSE(machine->HyperBonusButton()->IsActiveAndEnabled());
    ASSERT_TRUE(StepUntil([&] { return freeSpins > 0 && machine->IsNextButtonMode(); }, 600));
    const std::int64_t won = machine->Data()->AccumulatedWinnings;
    EXPECT_GE(freeSpins, 15);
    EXPECT_EQ(machine->TotalSpinsText()->Text(), ToText(freeSpins));
    EXPECT_EQ(machine->WinNumberText()->Text(), IntegerExtensions::FormatWithCommas(won));
    ExpectRest();
    EXPECT_EQ(Stats()->RegularCurrency(), Purse - Bet + won);
}

TEST_F(MachineViewTest, AKilledFreeGameGoesOnWhereItWas) {
    Spin("freeGames");
    ASSERT_TRUE(StepUntil([&] { return freeSpins == 4 && machine->IsResultReceived(); }, 300));
    Restart();
    Play("resume");
    Attach();
    EXPECT_TRUE(machine->IsInFreeGame());
    EXPECT_FALSE(machine->IsNextButtonMode());
    EXPECT_TRUE(StepUntil([&] { return machine->CurrentSpinText()->Text() == "5"; }, 3));
    ExpectRest();
}

TEST_F(MachineViewTest, WhatAResumedFeatureHasWonComesToTheCounterAtItsEnd) {
    const auto shownCoins = [&] { return machine->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    WithholdResumedCoins(*machine, 1);
    Step();
    EXPECT_EQ(shownCoins(), Purse - 1);
    WithholdResumedCoins(*machine, 500);
    Step();
    EXPECT_EQ(shownCoins(), Purse - 501);
    machine->StatsView()->AnimateCurrencyById("Coins", 0);
    Step();
    EXPECT_EQ(shownCoins(), Purse);
}

TEST_F(MachineViewTest, ThePopupOffersWhatThePlayerCanPayAndThePurchaseStartsTheFreeGame) {
    const auto options = GameSettings().Get<SettingKind::BonusPairs>("SavannaHuntHyperSpinInfoDic");
    const std::int64_t price = options[0].second * 10;
    SetLevel(60); // so that no level-up changes his balance
    SetCoins(price - 1);
    Play(Format("tap hyperBonusButton \n wait 1s \n expect bets/betText YOU NEED {0:n0}+", price));
    EXPECT_FALSE(Scene::Root().Find("confirmButton")->Get<Button>()->Interactable());
    Play("tap coinsButton \n wait 1s \n tap LowCoinsPopup/closeButton \n wait gone LowCoinsPopup");

    SetCoins(price + 5);
    Play(Format("tap hyperBonusButton \n wait for confirmButton \n expect finalCostText {0:n0} \n tap confirmButton", price));
    ASSERT_TRUE(StepUntil([&] { return machine->IsInFreeGame(); }));
    EXPECT_TRUE(machine->IsHyperBonusActive());
    EXPECT_EQ(Stats()->RegularCurrency(), 5);
    ExpectRest();
    EXPECT_GE(freeSpins, options[0].first);
    EXPECT_EQ(baseSpins, 0);
    EXPECT_FALSE(machine->IsHyperBonusActive());
}

TEST_F(MachineViewTest, ARefusedPurchaseUnlocksPopupAndMachine) {
    backend.Command("fail 1 purchaseFreeGameV2");
    Play("tap hyperBonusButton \n wait for confirmButton \n tap confirmButton");
    ExpectRest();
    EXPECT_EQ(Stats()->RegularCurrency(), Purse);
    EXPECT_TRUE(Scene::Root().Find("confirmButton")->Get<Button>()->Interactable());
    ForgetErrors();
}

TEST_F(MachineViewTest, AHoldKeepsEveryControlButStopOffAndRepeatsTheAutoSpinItRefused) {
    Next("lose", 10);
    ChooseAutoSpins(0);
    ASSERT_TRUE(StepUntil([&] { return !machine->IsSpinning(); }));
    const auto answer = machine->Hold("show", {});
    machine->NoteProgress();
    StepSeconds(5);
    EXPECT_EQ(baseSpins, 1);
    EXPECT_TRUE(machine->SpinButton()->Interactable());
    EXPECT_FALSE(IsShown("spinButton/hasteHint")) << "it would ask for a tap on STOP";
    EXPECT_FALSE(machine->InfoButton()->Interactable());
    EXPECT_FALSE(Scene::Root().Find("SlotsTopBar/homeButton")->Get<Button>()->Interactable());
    answer(), Step();
    EXPECT_EQ(baseSpins, 2);
    ExpectRest();
    EXPECT_EQ(baseSpins, 10);
}

TEST_F(MachineViewTest, TheItemsOfATriggeringSpinAreStoredOnce) {
    const std::int64_t gems = Stats()->PremiumCurrency();
    Spin("freeGames");
    ASSERT_TRUE(StepUntil([&] { return machine->IsShowingWinnings(); }));
    machine->ActiveController()->SetRewards({Create<StorageItemSTO>(StorageItemSTO{"Gems", 3})});
    ASSERT_TRUE(StepUntil([&] { return machine->IsAtRest(); }, 600));
    EXPECT_EQ(Stats()->PremiumCurrency(), gems + 3);
}

TEST_F(MachineViewTest, OnlyItemsThatCanBeKeptAreShownAndReported) {
    const auto events = Create<RawEvents>();
    GameEngine::GameServicesManager()->UnregisterService<IAnalyticsManager>(true);
    GameEngine::RegisterService<IAnalyticsManager>(events);
    const auto item = [](const char* id, int amount) { return Create<StorageItemSTO>(StorageItemSTO{id, amount}); };
    const auto season = Create<CollectionRewardsSTO>();
    season->SeasonId = "forgotten";
    season->Rewards = {item("Gems", 2)};
    machine->ActiveController()->SetRewards({item("Gems", 3), item("Unheard", 1)});
    machine->ActiveController()->SetCollectionsRewards({season});
    machine->EvaluateRewards();
    ForgetErrors(); // the unknown item is logged as an error
    EXPECT_THAT(
        Text::Split(events->Take(), '\n'),
        testing::ElementsAre(testing::ContainsRegex("spin_loot_drop .*'Gems' reward_amount=3L .* event_id=null"),
                             testing::ContainsRegex("spin_loot_drop .*'Gems' reward_amount=2L .* event_id='forgotten' is_prestige=False")));
}

TEST_F(MachineViewTest, ARankIsAnnouncedOnceItIsATenthBetter) {
    SetSetting("TournamentRankNotificationMinRank", 1000);
    SpinRewards rewards;
    for (const auto& [rank, announced] : {std::pair{500, 0}, {451, 0}, {449, 449}, {449, 0}, {405, 0}, {404, 404}}) {
        rewards.OnTournamentRankUp(rank);
        EXPECT_EQ(rewards.TakeRankToAnnounce(), announced) << rank;
    }
}

TEST_F(MachineViewTest, AFatalErrorFreezesTheReels) {
    ChooseAutoSpins(0);
    machine->ActiveController()->OnGameError();
    StepSeconds(10);
    EXPECT_TRUE(machine->IsSpinning());
    EXPECT_FALSE(machine->IsAutoSpin());
    EXPECT_FALSE(machine->SpinButton()->Interactable());
}

TEST_F(MachineViewTest, SingleFieldsOfTheSpinsAnalyticsRecordCanBeChanged) {
    machine->OrderSpins(1);
    ASSERT_TRUE(StepUntil([&] { return machine->IsAtRest(); }, 600));
    const auto events = Create<RawEvents>();
    GameEngine::GameServicesManager()->UnregisterService<IAnalyticsManager>(true);
    GameEngine::RegisterService<IAnalyticsManager>(events);
    machine->RecordSpinResultWith([](FinishedSpin& spin) { spin.gameId += "_BONUS", spin.win = 77; });
    events->FireSpinResultEvent();
    EXPECT_THAT(events->Take(), testing::ContainsRegex("game_id='SavannaHunt_BONUS'.* bet_amount=1000L.* win_amount=77L"));
}

TEST_F(MachineViewTest, ThePiggyBankNeedsNoBottomBar) {
    machine->BottomBarView()->OwnerSceneObject().Destroy();
    FrameLoop::Run(FramePhase::Cleanup);
    GameEngine::DispatchEvent(PiggyBankEvents::OnPiggyBankPurchaseComplete);
}

}
}
