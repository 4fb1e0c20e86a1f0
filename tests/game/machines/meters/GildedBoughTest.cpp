#include "engine/animation/Skeleton.h"
#include "engine/core/text/Format.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct GildedBoughTest : MachineFixture {
    static std::string Apples() { return Child("accumulationMeterView/main/apples")->Get<Skeleton>()->AnimationName(); }
    static List<bool> LitApples() {
        List<bool> lit;
        for (const char* apple : {"first", "second", "third"})
            lit.Add(Child(Format("accumulationMeterView/main/apples/{0}", apple))->IsActive());
        return lit;
    }
    static bool IsLongFace() { return Child("longWindow")->IsActive() && Machine()->Reels()[0]->NumberOfDisplayedSymbols() == 5; }
    std::string Face() const { return replies.Last().record["SlotFace"].AsText(); }
    void PlayUntilResult(int reply) {
        PlayUntil([&] { return replies.Count() == reply && Machine()->IsShowingWinnings(); });
    }
};

TEST_F(GildedBoughTest, TheFrameTurnsToLongReelsWhoseWildReelsGrowWithTheApples) {
    Enter("GildedBough");
    Ask("twoLevels");
    Spin();
    PlayUntil([] { return Machine()->IsHeld() && Machine()->IsInFreeGame(); });
    StepSeconds(0.9);
    EXPECT_FALSE(IsLongFace());
    StepSeconds(0.3);
    EXPECT_TRUE(IsLongFace());
    EXPECT_EQ(replies.Count(), 1);

    PlayUntilResult(2);
    EXPECT_THAT(Face(), testing::HasSubstr("&GIB_W5X~GIB_W5X~GIB_W5X~GIB_W5X~GIB_W5X&"));
    EXPECT_EQ(ShownFace(), Face());
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), Face());
    EXPECT_EQ(Apples(), "2Alive");

    ASSERT_TRUE(StepUntil([] { return Child("additionalFreeSpinsSequenceView")->IsActive(); }));
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_EQ(Child("additionalFreeSpinsSequenceView/message/number")->Get<Label>()->Text(), "+3");
    EXPECT_EQ(Child("wildReels")->Get<Skeleton>()->Skin(), "2_wild_reels");
    EXPECT_EQ(Apples(), "3Alive");
    EXPECT_FALSE(Child("additionalFreeSpinsSequenceView/message/window")->IsActive()) << "would hide the third apple";
    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_THAT(LitApples(), testing::ElementsAre(true, false, false)) << "the fourth apple is the first of the next level";
    PlayUntilResult(4);
    RestartAndResume();
    EXPECT_TRUE(IsLongFace());
    EXPECT_TRUE(Child("accumulationMeterView/main/dragons/three")->IsActive());

    WaitIdle();
    EXPECT_FALSE(Child("longWindow")->IsActive());
    EXPECT_EQ(Machine()->Reels()[0]->NumberOfDisplayedSymbols(), 3);
    EXPECT_FALSE(Child("accumulationMeterView/main")->IsActive());
}

TEST_F(GildedBoughTest, AGameResumedBeforeItsFirstSpinHasOneDragonAwake) {
    Enter("GildedBough");
    Ask("freeGames");
    Spin();
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    RestartAndResume();
    EXPECT_TRUE(IsLongFace());
    EXPECT_FALSE(Child("accumulationMeterView/main/dragons/three")->IsActive());
    WaitIdle();
}

TEST_F(GildedBoughTest, TheShortReelsComeBackWithoutTheLightsOfTheWinThatTurnedThemAway) {
    Enter("GildedBough");
    PlayOutcome("freeGames");
    for (const auto& reel : Machine()->Reels())
        EXPECT_FALSE(reel->CurrentResultSymbols().Any([](const auto& view) { return view->IsWinning() || view->IsAnimating(); }));
}

TEST_F(GildedBoughTest, AnAppleIsShownForTwoSecondsBeforeTheWins) {
    Enter("GildedBough");
    Ask("nearMiss");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsShowingWinnings(); }));
    StepSeconds(1.8);
    EXPECT_FALSE(Machine()->SpinButton()->Interactable());
    StepSeconds(0.4);
    EXPECT_TRUE(Machine()->SpinButton()->Interactable());
}

}
}
