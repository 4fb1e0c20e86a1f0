#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SpellHallTest : WildMachineFixture {
    // The numbers of the reels whose gargoyles are awake.
    static std::string Awake() {
        std::string reels;
        for (const auto& reel : Machine()->Reels())
            if (AnimationOf(reel->OwnerSceneObject().Find("gargoylAnimationController")) == "Activate") reels += ToText(reel->ReelNumber());
        return reels;
    }
};

TEST_F(SpellHallTest, GargoylesWakeFromTheLeftAndTheOtherReelsWaitForTheirFlicker) {
    Enter("SpellHall");
    Ask("lastSpin");
    Spin();
    PlayUntilHeld();
    StepSeconds(1.2);
    EXPECT_EQ(Awake(), "1");
    EXPECT_FALSE(IsHeard("SpellHallChant")) << "only in the base game";
    StepSeconds(1.5);
    EXPECT_EQ(Awake(), "13");
    StepSeconds(1.2);
    EXPECT_FALSE(Machine()->GetSymbolViewsInResult("SH_Owl").Any([](const auto& owl) { return owl->OwnerReelView()->ReelNumber() == 3; }))
        << "the flicker gives nothing away";
    EXPECT_EQ(TurningReels(), 0);
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_EQ(TurningReels(), 3);
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsSpinning(); }));
    EXPECT_EQ(ShownFace(), LastRecord()["SlotFace"].AsText());
    EXPECT_EQ(Awake(), "");
}

TEST_F(SpellHallTest, AutoSpinsGoOnWithTheirCountAfterTheFeature) {
    Enter("SpellHall");
    Ask("twoReels");
    StartAutoSpins(10);
    PlayUntilHeld();
    EXPECT_TRUE(StepUntil([] { return IsHeard("SpellHallChant"); }));
    EXPECT_TRUE(StepUntil([] { return IsHeard("SpellHallEcho"); }));
    EXPECT_EQ(PaidSpins(), 1);
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }));
    EXPECT_TRUE(Machine()->IsAutoSpin());
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 9);
}

TEST_F(SpellHallTest, StopEndsTheAutoSpinsAlsoDuringTheFeature) {
    Enter("SpellHall");
    for (const bool isWhileHeld : {true, false}) {
        SCOPED_TRACE(isWhileHeld ? "as the gargoyles wake" : "as the other reels turn");
        replies.Clear();
        Ask("twoReels");
        StartAutoSpins(10);
        PlayUntilHeld();
        StepSeconds(1);
        ASSERT_TRUE(StepUntil([&] { return Machine()->IsHeld() == isWhileHeld; }));
        Tap("spinButton");
        WaitIdle();
        EXPECT_FALSE(Machine()->IsAutoSpin());
        EXPECT_EQ(PaidSpins(), 1);
        LiveSession().asked.Clear();
    }
}

TEST_F(SpellHallTest, TheLastWinIsGoneFromTheMeterWhenTheOtherReelsSpin) {
    Enter("SpellHall");
    PlayOutcome("win");
    Ask("twoReels");
    Spin();
    EXPECT_NE(Machine()->WinNumberText()->Text(), "");
    PlayUntilHeld();
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    EXPECT_EQ(Machine()->WinNumberText()->Text(), "");
}

// He leaves the machine while the gargoyles above the reels fall asleep. In the long frame in which the lobby loads, their next animation
// is due, but its pictures are already unloaded. So it must not start.
TEST_F(SpellHallTest, GargoylesStayAsTheyAreInTheFrameInWhichHeLeaves) {
    EnterAndSpin("SpellHall", "twoReels");
    PlayUntilHeld();
    ASSERT_TRUE(StepUntil([] { return !Awake().empty(); }));
    ASSERT_TRUE(StepUntil([] { return Awake().empty(); }));
    GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome();
    FrameLoop::Step(1);
    Play("wait lobby");
}

TEST_F(SpellHallTest, ACelebrationSaysWhichJackpotItIs) {
    EnterAndSpin("SpellHall", "bronze");
    ASSERT_TRUE(StepUntil([] { return Child("callOut/sign")->IsActive(); })) << "it is called out, though no line has won it";
    const auto ribbon = [] { return Machine()->OwnerHomeView()->OwnerSceneObject().Find("jackpotText"); };
    ASSERT_TRUE(StepUntil([&] { return bool(ribbon()); }));
    EXPECT_EQ(ribbon()->Get<Label>()->Text(), "BRONZE JACKPOT");
}

}
}
