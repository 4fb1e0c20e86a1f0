/*
 * Plays the LotusNights machine and checks the order in which its meters, announcements and
 * prompts appear. Lotuses fill a meter with a number, moons one whose animation name tells how
 * many are lit, and a bonus game is started and spun by hand. Most tests stop at a certain moment
 * of a sequence, check what is and is not shown, and step on by fractions of a second.
 */
#include "engine/animation/Skeleton.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct LotusNightsTest : WildMachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("LotusNights");
    }

    static std::string Moons() { return AnimationOf(Child("accumulationMeterSkeleton")); }
};

TEST_F(LotusNightsTest, EachLotusFliesToTheMeterBeforeTheWinIsShown) {
    Ask("silver");
    Spin();
    PlayUntilHeld();
    const Ref<Label> number = Child("numberText")->Get<Label>();
    const std::string before = number->Text();
    // At 0.6 seconds the lotus is still on its way and the number is unchanged. At 0.8 seconds it
    // has arrived, and the number changes with it.
    StepSeconds(0.6);
    EXPECT_TRUE(Child("flyItem")->IsActive());
    EXPECT_EQ(number->Text(), before);
    StepSeconds(0.2);
    EXPECT_NE(number->Text(), before);
    EXPECT_FALSE(Child("flyItem")->IsActive());
    EXPECT_TRUE(Machine()->IsShowingWinnings());
}

TEST_F(LotusNightsTest, TheBonusGameIsPlayedByHandUntilTheSpinButtonIsHeld) {
    const Ref<Label> spins = Child("bonusNumberOfSpinsText")->Get<Label>();
    Ask("poorBonus");
    Spin();
    ASSERT_TRUE(StepUntil([] { return CanTap("playNowButton"); }));
    StepSeconds(1);
    Tap("playNowButton");
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }));
    EXPECT_EQ(spins->Text(), "3 SPINS LEFT");
    Spin();
    EXPECT_EQ(spins->Text(), "2 SPINS LEFT");
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }));
    // Left alone for 5 seconds, the bonus game must not spin by itself: the 2 replies are the spin
    // that won it and the one spin made by hand.
    StepSeconds(5);
    EXPECT_EQ(replies.Count(), 2);

    // Holding the button plays the 2 spins that are left, which brings the replies from 2 to 4.
    // Here it must not open the auto spin selector, as the next line checks.
    ScriptPlayer().Hold(Machine()->SpinButton()->OwnerSceneObject().Name(), 1);
    EXPECT_FALSE(Machine()->AutoSpinSelector()->OwnerSceneObject().IsActive());
    EXPECT_EQ(spins->Text(), "1 SPIN LEFT");
    ASSERT_TRUE(StepUntil([] { return Child("bonusOutroSequenceView")->IsActive(); }));
    EXPECT_EQ(replies.Count(), 4);
}

TEST_F(LotusNightsTest, WhoTapsAsTheThirdMoonLightsUpStillSeesTheSpinsThatItAdds) {
    Ask("moons");
    Spin();
    PlayUntil([] { return Moons() == "3Alive"; });
    // The tap comes at the very moment when the third moon lights up. It must neither skip the
    // announcement nor start the next spin.
    Tap("spinButton");
    StepSeconds(1.2);
    EXPECT_TRUE(Child("additionalFreeSpinsSequenceView")->IsActive());
    EXPECT_FALSE(Machine()->IsSpinning());
}

TEST_F(LotusNightsTest, EachThirdMoonOfTheFreeGameAddsSpinsAndAResumeFindsTheOthers) {
    Ask("moons");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Moons(), "2Alive");
    RestartAndResume();
    EXPECT_EQ(Moons(), "2Alive");
    PlayUntil([] { return Moons() == "3Alive"; });
    // The third moon has to be seen lit first, so the announcement must not be open in the same
    // step.
    EXPECT_FALSE(Child("additionalFreeSpinsSequenceView")->IsActive()) << "would hide the third moon";
    PlayUntil([&] { return Child("additionalFreeSpinsSequenceView")->IsActive(); });
    PlayUntil([&] { return !Child("additionalFreeSpinsSequenceView")->IsActive(); });
    EXPECT_EQ(Moons(), "1Alive");
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 4);
}

TEST_F(LotusNightsTest, ATierThatIsReachedWithFreeSpinsIsOfferedWhenTheirCoinsHaveLanded) {
    const auto& doobers = *GameEngine::GetService<DooberManager>();
    Ask("moonAndLotus");
    Spin();
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    PlayUntil([] { return Machine()->IsInStandardGame(); });
    // Back in the base game, coins are still in flight for more than a second. The prompt has to
    // wait for them, so less than 0.1 seconds may be left when its window opens.
    EXPECT_GT(doobers.SecondsToLastLanding(), 1);
    ASSERT_TRUE(StepUntil([] { return Child("bonusPromptAnimator/window")->IsActive(); }));
    EXPECT_LT(doobers.SecondsToLastLanding(), 0.1);
    EXPECT_EQ(replies.Count(), 3);
}

}
}
