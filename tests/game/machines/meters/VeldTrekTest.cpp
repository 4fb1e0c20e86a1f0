/*
 * Follows the free game of the VeldTrek machine, in which collected suns fill a bar whose marks
 * turn animals into the best symbol. The scripted outcomes lead to one mark, two marks at once or
 * a full meter, and the tests then step through the hold to check the order of the effects. The
 * screen, the last reply and the controller have to agree on the symbols once the animals have
 * changed. The last test checks the bar's fill for given counts without spinning.
 */
#include "game/machines/meters/VeldTrek/VeldTrek.h"

#include "engine/animation/Skeleton.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct VeldTrekTest : MachineFixture {
    static float Bar() { return Child("accumulationBar")->Get<Meter>()->Fill(); }
    static std::string Collected() { return Child("collectedText")->Get<Label>()->Text(); }
    static std::string Analytics() { return Machine()->FreeGameLogicController()->ExtraAnalyticsParam(); }
    // In the free game, animals turn into the best symbol. Returns the animal that does so on screen now; empty if there is none. If two do
    // so at once, `which` is "1" or "2".
    static std::string Transforms(const std::string& which) {
        // An animal that transforms alone uses the figure without a suffix. When two transform
        // together, the figures "1" and "2" are used and the one without a suffix stays hidden.
        const Ref<SceneObject> figure = Child("transformSkeletonController" + which);
        return figure->IsActiveInHierarchy() ? figure->Get<Skeleton>()->Skin() : "";
    }
    // Takes the first letter of the animation that each of the four animals plays. "TIII"
    // therefore means that the first one has changed its animation and the other three still play
    // one that starts with "I".
    static std::string Row() {
        std::string row;
        for (int i = 0; i < 4; ++i) row += Child("transformableSymbolsSkeletons" + ToText(i))->Get<Skeleton>()->AnimationName()[0];
        return row;
    }

    void Start(const char* outcome) { EnterAndSpin("VeldTrek", outcome); }
};

TEST_F(VeldTrekTest, SunsFlyThenTheBarMovesThenAnAnimalTransformsAndPaysAsTheRhino) {
    Start("twoMarks");
    PlayUntilHeld(2);
    EXPECT_TRUE(Machine()->Reels()[0]->OwnerSceneObject().IsInside(*Child("freeMachineFit")));
    EXPECT_TRUE(Machine()->ResultsRenderer()->OwnerSceneObject().IsInside(*Child("freeMachineFit")));
    EXPECT_FALSE(Child("reelWindow")->IsActive());
    // The number changes before the bar does. After 0.9 seconds it says 3 while the bar is still
    // empty, and the bar stands at 0.15 when the hold ends, between 1.9 and 2.2 seconds.
    StepSeconds(0.9);
    EXPECT_EQ(Collected(), "3");
    EXPECT_EQ(Bar(), 0);
    StepSeconds(1);
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.3);
    EXPECT_FALSE(Machine()->IsHeld());
    EXPECT_FLOAT_EQ(Bar(), 0.15f);

    PlayUntilHeld(3);
    StepSeconds(1.9);
    EXPECT_EQ(Row(), "IIII");
    StepSeconds(1);
    EXPECT_EQ(Row(), "TIII");
    EXPECT_TRUE(Machine()->IsHeld());
    EXPECT_EQ(Analytics(), "VT_M2");
    ASSERT_TRUE(StepUntil([] { return Transforms("") == "m2"; }));
    const auto message = Child("additionalFreeSpinsSequenceView")->Get<BaseSlotGameUISequenceView>();
    // The button of the message must stay locked at first, so that a quick tap can't skip the
    // message. It opens between 1.8 and 2.1 seconds after the animal has appeared.
    StepSeconds(1.8);
    EXPECT_FALSE(message->IsNextButtonInteractionEnabled());
    StepSeconds(0.3);
    EXPECT_TRUE(message->IsNextButtonInteractionEnabled());

    // This spin fills the bar up to its second mark, which turns another animal into the best symbol. The reels stop with the animal, and
    // it changes only afterwards.
    PlayUntilHeld(4);
    EXPECT_THAT(ShownFace(), testing::HasSubstr("VT_M3"));
    PlayUntil([&] { return replies.Count() == 5 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Row(), "TTII");
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    // The controller keeps a face of its own, so it must have taken over the changed symbols too,
    // not just the views on the reels.
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), ShownFace());
    for (const auto& reel : Machine()->Reels())
        for (const auto& view : reel->CurrentDisplayedSymbolsList())
            EXPECT_THAT(view->SymbolId(), testing::Not(testing::AnyOf("VT_M2", "VT_M3")));
    EXPECT_EQ(Analytics(), "");

    // While an animal transforms, the analytics text names it. It is empty again when the wins are
    // shown, and after the free game it holds the total of the suns.
    WaitIdle();
    EXPECT_EQ(Analytics(), "TotalAccumulation:9");
    EXPECT_TRUE(Machine()->Reels()[0]->OwnerSceneObject().IsInside(*Child("reelWindow")));
    EXPECT_FALSE(Child("freeMachineFit")->IsActive());
}

TEST_F(VeldTrekTest, TwoMarksAtOnceTransformTwoAnimalsAndAResumeFindsThemSo) {
    Start("doubleMark");
    PlayUntil([] { return Transforms("1") == "m2"; });
    EXPECT_EQ(Transforms("2"), "m3");
    EXPECT_EQ(Transforms(""), "");
    RestartAndResume();
    EXPECT_EQ(Row(), "TTII");
    EXPECT_EQ(Collected(), "9");
    // Nine suns give 9 * 0.05 = 0.45, and the bar runs 0.02 ahead there, as the last test lists.
    EXPECT_FLOAT_EQ(Bar(), 0.47f);
}

TEST_F(VeldTrekTest, TheLastAnimalIsCalledOutAndFromThenOnTheMeterSaysWhereTheNextSpinsAre) {
    Start("fullMeter");
    PlayUntil([] { return IsShown("callOut/sign"); });
    EXPECT_EQ(TextOf("callOut/timesText"), "ALL RHINOS!");
    EXPECT_EQ(Collected(), "20");
    EXPECT_FALSE(IsShown("laterMark"));
    // The texts are awaited one after the other, so the second must appear after the first. Each
    // next mark lies 6 suns further on.
    for (const char* words : {"+2 SPINS AT 26 SUNS", "+2 SPINS AT 32 SUNS"})
        PlayUntil([&] { return IsShown("laterMark") && TextOf("laterMark/label") == words; });
}

TEST_F(VeldTrekTest, AMarkBeyondTheLastAnimalOnlyAddsSpinsWhichTheMeterAloneSays) {
    Start("fullMeter");
    PlayUntilHeld(7);
    StepSeconds(2.5);
    EXPECT_EQ(Child("accumulationBarEFSSkeleton")->Get<Skeleton>()->AnimationName(), "WinSpins");
    EXPECT_EQ(Analytics(), "");
    // Stops at whichever comes first, the message or the eighth reply. The check below then proves
    // that the next spin came without a message.
    ASSERT_TRUE(StepUntil([&] { return Child("additionalFreeSpinsSequenceView")->IsActive() || replies.Count() == 8; }));
    EXPECT_FALSE(Child("additionalFreeSpinsSequenceView")->IsActive());
}

TEST_F(VeldTrekTest, TheBarRunsAheadBetweenTheMarks) {
    Enter("VeldTrek");
    const auto view = Cast<VeldTrek::VeldTrekMachineView>(Machine());
    // A sun is worth 0.05, and from the fifth on the bar adds a lead: 5 suns give 0.25 + 0.02, 10
    // give 0.5 + 0.04 and 15 give 0.75 + 0.02. At 20 the bar is full, and more suns leave it so.
    for (const auto& [collected, fill] :
         {std::pair{4, 0.2f}, {5, 0.27f}, {9, 0.47f}, {10, 0.54f}, {14, 0.74f}, {15, 0.77f}, {20, 1.f}, {31, 1.f}})
        EXPECT_FLOAT_EQ(view->GetAccProgress(collected), fill) << collected;
}

}
}
