#include "engine/animation/Skeleton.h"
#include "game/slots/blocks/Lights.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct ScorchPepperTest : GameTest {
    void SetUp() override {
        GameTest::SetUp();
        Play("enter ScorchPepper \n wait machine \n wait idle");
        machine = Scene::Root().GetInChildren<LitMachineView>();
    }

    // The animations of the mascot, the marquee, a reel and the frame.
    std::string Shows() const {
        std::string names;
        for (const char* part : {"mascotSkeleton", "topFrameLightSkeleton", "reelSkeletons2", "frameRGBLightSkeleton"})
            names += machine->OwnerSceneObject().Find(part)->Get<Skeleton>()->AnimationName() + " ";
        return names;
    }

    Ref<LitMachineView> machine;
};

TEST_F(ScorchPepperTest, TheCabinetFollowsEachSpin) {
    constexpr const char* idle = "GameTile Idle IdleReel FrameLight_IdleSpin ";
    EXPECT_EQ(Shows(), idle);
    for (const auto& [outcome, shows] : {std::pair{"sevens", "GameTile Win winReel FrameLight_Win "},
                                         {"lose", idle},
                                         {"jackpot", "JackpotWin Win winReel FrameLight_Win "}}) {
        SCOPED_TRACE(outcome);
        Play(Format("wait idle within 120s \n backend next {0} \n tap spinButton", outcome));
        ASSERT_TRUE(StepUntil([&] { return machine->IsSpinning(); }));
        EXPECT_EQ(Shows(), "GameTile Spin SpinReel FrameLight_IdleSpin ");
        ASSERT_TRUE(StepUntil([&] { return !machine->IsSpinning(); }));
        EXPECT_EQ(Shows(), shows);
    }
}

TEST_F(ScorchPepperTest, AHundredSpinsEachEndOnTheServersFaceAndBalance) {
    for (int spin = 0; spin < 100; ++spin) {
        SCOPED_TRACE(spin);
        Play("wait for spinButton \n tap spinButton \n wait 5 frames \n wait idle within 120s");
        ASSERT_TRUE(IsInSync());
        const auto shown = machine->Reels().Select(
            [](const auto& reel) { return reel->CurrentResultSymbols().Select([](const auto& view) { return view->SymbolId(); }); });
        ASSERT_EQ(shown, machine->ActiveController()->SlotFace());
    }
}

TEST_F(ScorchPepperTest, BlanksNeverAnimate) {
    int blanks = 0;
    machine->ToggleAllSymbolsAnimations(true);
    for (const auto& reel : machine->Reels())
        for (const auto& view : reel->CurrentResultSymbols()) {
            const bool isBlank = view->SymbolId() == "SP_Blank";
            blanks += isBlank;
            EXPECT_NE(view->IsAnimating(), isBlank);
        }
    EXPECT_GE(blanks, 3);
}

}
}
