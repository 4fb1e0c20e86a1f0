/*
 * Plays the bottom bar as a player would, first alone and then inside a whole machine. The tests
 * of the bar alone build it from a small scene, fill the part they need through `Bet` or
 * `Populate`, tap its buttons and compare what its listeners were told. The machine tests follow
 * the same controls through real spins, auto spins and lost replies.
 */
#include "game/slots/bottombar/BottomBarView.h"

#include "engine/render/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/bottombar/TurboButtonView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/support/GameTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

// The bottom bar without a machine. The player can bet with the multipliers 1, 2, 5 and 10.
class BottomBarViewTest : public GameTest {
protected:
    // One entry for each multiplier, in the same order: 1 and 2 are open from level 1, 5 from
    // level 5 and 10 from level 9.
    BottomBarViewTest() { SetSetting("BetLevelUnlockLevels", "1&1&5&9"); }

    void SetUp() override {
        GameTest::SetUp();
        bar = Instantiate(R"({"base": "screen", "sortingOrder": 20000, "children": {"bar": {"base": "SlotsBottomBar"}}})")
                  ->GetInChildren<BottomBarView>();
        Step();
    }

    // Fills the bet meter and switches it on. The callback is added after `Populate`, so the
    // starting bet is not in `bets`. The price is read through a lambda, which lets a test change
    // `minBet` afterwards. Tests that compare `bets` call this once.
    void Bet(std::int64_t multiplier, bool checksLevel) {
        const auto game = Create<SlotsConfigVO>();
        game->AudioConfigId = GameEngine::GetVO<SlotsConfigVO>("ScorchPepper")->AudioConfigId;
        game->Multipliers = "1&2&5&10";
        bar->BetMeter()->Populate({}, game, multiplier, {this, [this] { return minBet; }}, 0, 0, checksLevel);
        bar->BetMeter()->AddBettingChangeCallback({this, [this] { bets.Add(bar->BetMeter()->CurrentBet()); }});
        bar->BetMeter()->ToggleActive(true);
    }
    bool IsOn(std::string_view button) const { return bar->OwnerSceneObject().Find(button)->Get<Button>()->Interactable(); }

    Ref<BottomBarView> bar;
    std::int64_t minBet = 100;
    List<std::int64_t> bets;
};

}

TEST_F(BottomBarViewTest, TheBetStepsAsFarAsTheListAndThePlayersLevelAllow) {
    struct Case {
        int level;
        std::int64_t multiplier;
        bool checksLevel, down, up;
    };
    // At level 4 the step from 2 to 5 is shut if the level is checked and open if it is not. At
    // level 20 only the end of the list stops the player. The multiplier 3 is not in the list, and
    // then both buttons stay on, even at level 1.
    for (const Case& c : {Case{1, 1, true, false, true},
                          {4, 2, true, true, false},
                          {4, 2, false, true, true},
                          {5, 2, true, true, true},
                          {20, 10, false, true, false},
                          {1, 3, true, true, true}}) {
        SCOPED_TRACE(Format("level {0}, multiplier {1}", c.level, c.multiplier));
        SetLevel(c.level);
        Bet(c.multiplier, c.checksLevel);
        EXPECT_EQ(IsOn("betDownButton"), c.down);
        EXPECT_EQ(IsOn("betUpButton"), c.up);
    }
}

TEST_F(BottomBarViewTest, TheGreyPlusTellsWhichLevelOpensTheNextBetOrThatThereIsNone) {
    SetLevel(4);
    Bet(2, true);
    // The button is grey, yet a tap on it must still bring up the message. The 500 is the next
    // multiplier, 5, times the minimum bet of 100.
    Tap("betUpButton");
    EXPECT_EQ(TextOf("higherBet/label"), "REACH LEVEL 5 TO BET 500");
    SetLevel(20);
    Bet(10, true);
    Tap("betUpButton");
    EXPECT_EQ(TextOf("higherBet/label"), "THIS IS THE HIGHEST BET HERE");
}

TEST_F(BottomBarViewTest, EveryStepAndEveryNewPriceIsShownAndTold) {
    Bet(2, false);
    Play("tap betUpButton \n expect betNumberText 500");
    minBet = 2'000'000'000;
    // The multiplier stays at 5 while the price changes, so the bet becomes 5 x 2,000,000,000,
    // which needs more than 32 bits. Listeners hear of this too, although no button was tapped.
    // The step down to 2 then gives 4,000,000,000.
    GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnAdditionalBetIndexChanged, 1);
    Play("expect betNumberText 10,000,000,000 \n tap betDownButton");
    EXPECT_EQ(bets, (List<std::int64_t>{500, 10'000'000'000, 4'000'000'000}));

    // The bet now stands at multiplier 2, where both buttons would be on, so only the switch can
    // turn them off.
    bar->BetMeter()->ToggleActive(false);
    EXPECT_FALSE(IsOn("betUpButton") || IsOn("betDownButton"));
}

TEST_F(BottomBarViewTest, AnInvitationalAllowsOnlyItsBetLevels) {
    // These levels count from one: 2 and 4 mean the multipliers 2 and 10, while 0 and 9 match
    // nothing. From 200 the step down finds no level, the step up passes over 500 to 1,000, the
    // next one up finds none and the last returns to 200.
    ScriptedTournaments::Register()->invitationalLevels = {0, 2, 4, 9};
    CorvaneEngine::SetGameMode(GameMode::Invitational);
    Bet(2, true);
    for (const int direction : {-1, 1, 1, -1}) bar->BetMeter()->ChangeBet(direction);
    EXPECT_EQ(bets, (List<std::int64_t>{1000, 200}));
}

TEST_F(BottomBarViewTest, TurboIsStoredOnlyWhenThePlayerMaySwitchItAndDoes) {
    const auto stored = [] { return GameEngine::LocalPlayerDataManager()->GetBool(TurboButtonView::IsTurboModeKey); };
    List<bool> told;
    const Delegate<void(bool)> tell{this, [&](bool isOn) { told.Add(isOn); }};
    // Turbo starts switched on but locked. The tap must neither store it nor call `tell`, which is
    // why `told` holds just the two later taps.
    bar->TurboButton()->Populate(tell, true, false);
    Tap("turboButton/button");
    EXPECT_FALSE(stored());

    bar->TurboButton()->Populate(tell, false, true);
    Tap("turboButton/button");
    EXPECT_TRUE(stored());
    Tap("turboButton/button");
    EXPECT_FALSE(stored());
    EXPECT_EQ(told, (List<bool>{true, false}));
}

TEST_F(BottomBarViewTest, TheSelectorHidesTheButtonsThatItHasNoCountFor) {
    SetSetting("AutoSpinNumberOfSpins", "7&8");
    List<int> picked;
    GameEngine::AddEventListener(
        SlotsViewEvent::OnAutoSpinSeleced,
        {this, [&](const Ptr<IGameEvent>& event) { picked.Add(Cast<SlotsViewEvent>(event)->AutoSpinSelector->NumberOfSpins()); }});
    bar->AutoSpinSelector()->Populate();
    bar->AutoSpinSelector()->Show();
    StepSeconds(0.5);
    // The two counts fill buttonsArr0 with 7 and buttonsArr1 with 8, which leaves nothing for
    // buttonsArr2. The endless choice is reported as INT32_MAX.
    EXPECT_FALSE(CanTap("buttonsArr2"));
    Play("expect buttonsArr1/label 8 \n tap buttonsArr1 \n tap infiniteSpinsButton");
    EXPECT_EQ(picked, (List<int>{8, INT32_MAX}));
}

using MachineHudTest = GameTest;

TEST_F(MachineHudTest, AHoldOpensTheSelectorAndATapPicksACountThatKeepsThePlayerInTheMachine) {
    Play("enter ScorchPepper \n wait machine \n wait idle");
    const auto machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
    const auto home = ScriptPlayer::FindShown("homeButton")->Get<Button>();
    Play("hold spinButton 1s \n wait 1s");
    EXPECT_TRUE(CanTap("buttonsArr0"));
    Play("tap winBox \n wait gone autoSpinSelector");
    EXPECT_FALSE(machine->IsAutoSpin());

    int spins = 0;
    GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, [&] { ++spins; }});
    Play("hold spinButton 1s \n wait for buttonsArr0 \n tap buttonsArr0");
    // Also stops as soon as the home button works after the first spin. If the player could leave
    // between two auto spins, the count would still be below 10 and the next check would fail.
    EXPECT_TRUE(StepUntil([&] { return spins == 10 || (spins > 0 && home->Interactable()); }, 300));
    EXPECT_EQ(spins, 10);

    Play("wait idle \n tap homeButton \n wait lobby");
    EXPECT_TRUE(IsInSync());
}

TEST_F(MachineHudTest, TheSpinButtonIsRedJustWhileItSaysStop) {
    Play("enter ScorchPepper \n wait machine \n wait idle");
    const auto machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
    const auto isFace = [](const char* id) {
        return ScriptPlayer::FindShown("spinButton/face")->Get<Image>()->ShownSprite() == Sprite::Load(id);
    };
    Play("tap spinButton");
    ASSERT_TRUE(StepUntil([&] { return machine->SpinButtonText()->Text() == "STOP"; }));
    // The face is compared one frame after the text has changed.
    Step();
    EXPECT_TRUE(isFace("spinButtonRed"));
    Play("wait idle \n wait for spinButton \n expect spinText SPIN");
    EXPECT_TRUE(isFace("spinButtonGreen"));
}

TEST_F(MachineHudTest, ALostReplyIsBlamedOnTheConnectionUntilTheNextTryBringsIt) {
    // One reply is lost. The notice must still be absent after 4 seconds, be there after 6, and go
    // once a later try has brought the result.
    Play("enter ScorchPepper \n wait machine \n wait idle \n backend fail silence spinV2 \n tap spinButton \n wait 4s");
    EXPECT_FALSE(IsShown("spinWait/notice"));
    Play("wait 2s");
    EXPECT_TRUE(IsShown("spinWait/notice"));
    Play("wait idle");
    EXPECT_FALSE(IsShown("spinWait/notice"));

    // With four replies lost the tries run out, so the notice has to make way for the popup.
    Play("backend fail silence spinV2 4 \n tap spinButton \n wait 60s");
    EXPECT_TRUE(IsShown("spinWait/notice"));
    Play("wait 80s");
    EXPECT_FALSE(IsShown("spinWait/notice")) << "the popup says that nothing is tried any more";
    ForgetErrors();
}

}
