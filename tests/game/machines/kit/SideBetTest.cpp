/*
 * Checks the side bet, which raises the stake by levels, and the controls that set it: ladders of
 * buttons, a stepper and rungs that name a total bet. A press on a control changes the level of
 * the active controller, and the tests then compare the lit buttons, the bet on show and the cost
 * in the reply. Some controls are added to a machine that does not have them, so that they can be
 * tried with four levels.
 */
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/kit/sidebet/BoughtWindows.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SideBetTest : MachineFixture {
    static Ref<BoughtWindowsMachineView> View() { return Cast<BoughtWindowsMachineView>(Machine()); }
    static int Level() { return Machine()->ActiveController()->AdditionalBetIndex(); }

    // "+" for each lit button, "-" for the others.
    static std::string Lit(const SideBetLadder& ladder) {
        std::string lit;
        for (const auto& button : ladder.Buttons()) lit += button->IsOn() ? '+' : '-';
        return lit;
    }
    static Ref<SideBetLadder> Ladder() { return Machine()->OwnerSceneObject().GetInChildren<SideBetLadder>(); }
    static bool IsUnlocked() { return Ladder()->Buttons().First()->BetButton()->Interactable(); }

    // Adds another kind of control for the side bet to a machine whose side bet has four levels.
    template <class Selector> Ref<Selector> Add(std::string_view base) {
        Enter("GlintTowerFour");
        const auto selector =
            Instantiate(
                Format(R"({{ "base": "{0}", "name": "added", "Canvas": {{ "overrideSorting": true, "sortingOrder": 60 }} }})", base),
                &Machine()->OwnerSceneObject())
                ->template Get<Selector>();
        // The control joins a machine that has already been entered, so it is populated by hand
        // and gets a frame before its first use.
        selector->Populate(Machine());
        Step();
        return selector;
    }
};

TEST_F(SideBetTest, EachLevelHasItsStakeAndItsWindows) {
    Enter("GlintTowerMax");
    // An unlit button buys up to its own window, a lit one gives that window back with those above
    // it: button 1 leads from 0 to 2 and then to 1, and button 0 leads from 2 straight to 0.
    for (const auto& [button, level] : {std::pair{1, 2}, {1, 1}, {0, 0}, {0, 1}, {1, 2}, {0, 0}}) {
        SCOPED_TRACE(Format("button {0} to level {1}", button, level));
        Tap(Format("betSelectorsButtons{0}", button));
        StepSeconds(0.5);
        // Cuts two characters out of "++--": level 2 gives "++", level 1 "+-" and level 0 "--".
        EXPECT_EQ(Lit(*Ladder()), std::string("++--").substr(2 - level, 2));
        EXPECT_EQ(TextOf(Format("betSelectorsButtons{0}/giftText", button)), Format("WINDOW {0}", button + 2));
        EXPECT_EQ(TextOf(Format("betSelectorsButtons{0}/betText", button)), "+1,000");
        EXPECT_EQ(Machine()->BettingView()->CurrentBet(), 1000 * (level + 1));
        // Index 0 stands for window 2, the first that can be bought. A bought window has no dimmer
        // over it.
        for (int window = 0; window < 2; ++window) {
            const auto dimmer = Machine()->OwnerSceneObject().Find(Format("window{0}", window + 2))->Find("dimmer");
            EXPECT_EQ(dimmer->Get<CanvasGroup>()->Alpha(), window < level ? 0 : 1);
        }

        Ask("win");
        Spin();
        // Has to be checked before WaitIdle(), while the reels of the bought windows still turn.
        for (int window = 0; window < 2; ++window) EXPECT_EQ(View()->ReelsOf(window).Last()->IsSpinning(), window < level);
        WaitIdle();
        EXPECT_EQ(replies.Last().cost, 1000 * (level + 1));
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(SideBetTest, AWinOfAsManyBetsCountsUpForAsLongAtEachLevel) {
    Enter("CauldronCoins");
    SetTurbo(false);
    PlayOutcome("niceWin");
    const float plain = Machine()->ResultsRenderer()->CurrentRackingDuration();
    Tap("betSelectorsButtons2/betButton");
    PlayOutcome("niceWin");
    // Had the tap failed to change the level, the two durations would be equal for no good reason.
    ASSERT_EQ(Level(), 2);
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentRackingDuration(), plain);
}

// In the lobby's team room, a machine offers only the bets that its tournament lists. This tournament is over, so there is no list. If the
// player then changes the side bet, he must pay the bet that the machine shows.
TEST_F(SideBetTest, ABetThatIsOnNoListFollowsTheLevelToo) {
    Start();
    // The mode has to be set after the start and before the machine is entered, so that the
    // machine opens in it.
    CorvaneEngine::SetGameMode(GameMode::TeamMiniTournaments);
    Enter("CauldronCoins");
    Tap("betSelectorsButtons2/betButton");
    Tap("betDownButton");
    EXPECT_EQ(Machine()->BettingView()->CurrentBet(), 2000);
    Ask("lose"), Spin(), WaitIdle();
    EXPECT_EQ(replies.Last().cost, 2000);
    EXPECT_TRUE(IsInSync());
}

TEST_F(SideBetTest, TheChosenLevelIsTickedAgainAfterAResumedFreeGame) {
    EnterAndSpin("CauldronCoins", "freeGames");
    // The second reply is a free spin, so the restart falls into the middle of the free game.
    PlayUntil([&] { return replies.Count() == 2; });
    RestartAndResume();
    WaitIdle();
    StepSeconds(0.5);
    EXPECT_TRUE(Child("betSelectorsButtons0/betButton/tick")->IsActive());
}

TEST_F(SideBetTest, TheHelpSaysWhatEachLevelCosts) {
    for (const char* title : {"ReefCaptain", "IslandMyth"}) {
        SCOPED_TRACE(title);
        Enter(title);
        Tap("helpButton");
        StepSeconds(0.5);
        // Read once while the help is open; the same text must be right for all three levels
        // tested below.
        const std::string help = TextOf("helpPopupContainer/message");
        Tap("helpButton");
        // A double, so that a bet of 1,500 against 1,000 gives 1.5 and not 1.
        const double plain = double(Machine()->BettingView()->CurrentBet());
        for (const auto& [level, times] : {std::pair{1, 2}, {2, 3}, {3, 5}}) {
            SetSideBet(level);
            EXPECT_THAT(help, testing::HasSubstr(Format("×{0} for {1} times", times, Machine()->BettingView()->CurrentBet() / plain)));
        }
    }
}

TEST_F(SideBetTest, ARungSaysTheTotalBetThatAPressLeadsTo) {
    for (const char* title : {"CauldronCoins", "MooseMaxTrove"}) {
        SCOPED_TRACE(title);
        Enter(title);
        // Moves away from the bet that the machine opened with, so the rungs must have followed
        // the change.
        ChangeBet(1);
        const auto rungs = Machine()->OwnerSceneObject().GetAllInChildren<SideBetButton>();
        for (const int number : {1, 2, 0, 2, 1}) {
            StepSeconds(0.5);
            // The text is read before the press, since it tells what the press will lead to and
            // may change with it.
            const std::string path = rungs[number]->OwnerSceneObject().Name(), told = TextOf(path + "/betText");
            Tap(path + "/betButton");
            EXPECT_EQ(told, Format("BET {0:n0}", Machine()->BettingView()->CurrentBet())) << number;
        }
        const int ticks = rungs.Count([](const Ref<SideBetButton>& rung) { return IsShown(rung->OwnerSceneObject().Name() + "/tick"); });
        EXPECT_LE(ticks, 1);
    }
}

TEST_F(SideBetTest, IsLockedUntilTheLastResultHasBeenShown) {
    Enter("GlintTowerMax");
    Ask("win win win");
    StartAutoSpins(3);
    Step();
    // The condition also does the checking: each time it is asked before the machine is at rest,
    // the ladder must be locked.
    PlayUntil([&] {
        if (Machine()->IsAtRest()) return true;
        EXPECT_FALSE(IsUnlocked());
        return false;
    });
    // The ladder gets one more frame to unlock after the machine has come to rest.
    Step();
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_TRUE(IsUnlocked());

    Ladder()->ToggleAllButtonsInteraction(false);
    Step();
    EXPECT_FALSE(IsUnlocked());
}

TEST_F(SideBetTest, ALevelBeyondTheListIsLoggedAndCostsThePlainBet) {
    Enter("GlintTowerMax");
    // The ladder of this machine ends at level 2, so level 3 has no entry and falls back to the
    // plain bet of 100.
    EXPECT_EQ(SideBet::MinBet(*Machine()->ActiveSlotsConfigVO(), 3), 100);
    ExpectError("has no minimum bet for level 3");
}

TEST_F(SideBetTest, ALadderGoesToThePressedLevelAndStepsDownFromItsTop) {
    const auto ladder = Add<SideBetLadder>("sideBetLadder");
    // Button 3 lights all four, and pressed again at the top it steps down to three. Button 0
    // stands for level 0 here, so a second press on it changes nothing.
    for (const auto& [button, lit] : {std::pair{3, "++++"}, {3, "+++-"}, {1, "++--"}, {0, "+---"}, {0, "+---"}}) {
        Tap(Format("added/betSelectorsButtons{0}", button));
        EXPECT_EQ(Lit(*ladder), lit);
        // One button is lit even at level 0, hence the level is one less than the number of lit
        // buttons.
        EXPECT_EQ(Level(), std::ranges::count(Lit(*ladder), '+') - 1);
    }
}

TEST_F(SideBetTest, AStepperStopsAtBothEnds) {
    Add<SideBetStepper>("sideBetStepper");
    EXPECT_FALSE(IsOn("added/downButton"));
    // Three steps up lead from level 0 to level 3, the last, where the up button goes off.
    Play("repeat 3 \n tap added/upButton \n end \n expect added/levelImages3");
    EXPECT_FALSE(IsOn("added/upButton"));
    Play("tap added/downButton \n expect added/levelImages2");
    EXPECT_FALSE(ScriptPlayer::FindShown("added/levelImages3"));
    EXPECT_EQ(Level(), 2);
}

TEST_F(SideBetTest, TheHelpClosesAtTheNextTapAnywhere) {
    Add<SideBetLadder>("sideBetLadder");
    // One tap lands on another control, the other on the help button itself, which must close the
    // help and not open it again.
    for (const char* next : {"turboButton", "added/helpButton"}) {
        Play("tap added/helpButton \n wait 1s \n expect helpPopupContainer");
        Tap(next);
        EXPECT_FALSE(ScriptPlayer::FindShown("helpPopupContainer")) << next;
    }
}

}
}
