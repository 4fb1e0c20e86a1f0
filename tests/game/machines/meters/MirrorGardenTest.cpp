#include "game/machines/meters/MirrorGarden/MirrorGardenSlotDataSTO.h"

#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/MirrorGarden/MirrorGardenSettings.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct MirrorGardenTest : MachineFixture {
    static Ref<Meter> Tally() { return Child("tally")->Get<Meter>(); }
    static std::string Analytics() { return Machine()->FreeGameLogicController()->ExtraAnalyticsParam(); }
    static int AnimatedScatters() {
        int count = 0;
        for (const auto& reel : Machine()->Reels())
            for (const auto& view : reel->CurrentResultSymbols()) count += view->IsScatterSymbol() && view->IsAnimating();
        return count;
    }

    void Start(const char* outcome) { EnterAndSpin("MirrorGarden", outcome); }
};

TEST_F(MirrorGardenTest, TheGardenOpensInTwoMessagesAndThenMirrorsFlyBeforeTheScattersDance) {
    Start("reflections");
    PlayUntil([] { return Child("featureInfoSequence")->IsActive(); });
    PlayUntilHeld(2);
    EXPECT_TRUE(Child("counterContainer")->IsActive());
    PlayUntilHeld(3);
    EXPECT_EQ(Tally()->Value(), 5);
    StepSeconds(0.9);
    EXPECT_EQ(Tally()->Value(), 5);
    StepSeconds(0.2);
    EXPECT_EQ(Tally()->Value(), 6);
    StepSeconds(1.5);
    EXPECT_EQ(Tally()->Value(), 7);
    EXPECT_EQ(AnimatedScatters(), 0);
    StepSeconds(0.5);
    EXPECT_EQ(AnimatedScatters(), 3);
    EXPECT_FALSE(Machine()->IsHeld());
    EXPECT_EQ(Analytics(), "");

    WaitIdle();
    EXPECT_EQ(Analytics(), "collections=7;multiplier=0");
    EXPECT_FALSE(Child("counterContainer")->IsActive());
}

TEST_F(MirrorGardenTest, FlowersAreReflectedInTheFreeGameOnly) {
    Start("reflections");
    PlayUntil([this] { return replies.Count() == 4 && Machine()->IsShowingWinnings(); });
    EXPECT_THAT(ShownFace(), testing::HasSubstr("MIG_M1X"));
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), ShownFace());
    EXPECT_GT(replies.Last().record["MatchesWins"].AsInt64(), 0);
    WaitIdle();
    Ask("win");
    Spin();
    WaitIdle();
    EXPECT_THAT(ShownFace(), testing::Not(testing::ContainsRegex("M[1-4]X")));
}

TEST_F(MirrorGardenTest, EachMarkWinsItsJackpotAndAResumeGoesOnCounting) {
    Start("allJackpots");
    PlayUntil([this] { return replies.Count() == 3 && Machine()->IsShowingWinnings(); });
    EXPECT_GT(replies.Last().record["ProgressivesWins"].AsInt64(), 0);
    EXPECT_EQ(Tally()->LitLamps(), 1);
    RestartAndResume();
    EXPECT_FALSE(Child("featureInfoSequence")->IsActive());
    EXPECT_EQ(Tally()->Value(), 10);
    PlayUntil([this] { return replies.Count() == 5 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Tally()->LitLamps(), 3);
}

TEST_F(MirrorGardenTest, ACountWithoutMirrorsInViewIsTakenAtOnce) {
    Start("reflections");
    PlayUntil([this] { return replies.Count() == 4 && Machine()->IsSpinning() && Machine()->IsResultReceived(); });
    Forge(Machine()->Data<MirrorGardenSlotDataSTO>()).NumberOfCollections = 9;
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Tally()->Value(), 9);
}

struct MirrorGardenSettingsTest : FrameworkTest {};

TEST_F(MirrorGardenSettingsTest, ASymbolWithoutADoubleIsItsOwn) {
    SetSetting("MirrorGardenDoubleSymbols", "Rose~Roses");
    const auto settings = MirrorGarden::GameSettings();
    EXPECT_EQ(settings.GetMirrorGardenDoubleSymbolsId("Rose") + settings.GetMirrorGardenDoubleSymbolsId("Lily"), "RosesLily");
}

}
}
