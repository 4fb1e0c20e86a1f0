/*
 * Follows the cups of the PrizeRush machine from the turning reels to the lit meter and the next
 * spin, and checks when smaller cup wins ring and how a meter is found by its id.
 */
#include "game/machines/picks/PrizeRush/PrizeRushMeters.h"
#include "tests/game/machines/picks/JackpotSymbolFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using PrizeRushTest = JackpotSymbolFixture;

TEST_F(PrizeRushTest, CupsJumpOntoTurningReelsLightTheirMeterAndLeaveWithTheNextSpin) {
    Enter("PrizeRush");
    Ask("sevenCups");
    Spin();
    ASSERT_TRUE(StepUntil([] { return !Stuck().IsEmpty(); }));
    // The cups stick while the reels still turn and before any meter is lit, so these checks must
    // come before the next wait.
    EXPECT_TRUE(Machine()->IsSpinning());
    EXPECT_THAT(Stuck(), testing::UnorderedElementsAreArray(Listed("JackpotPlacementMap")));
    EXPECT_EQ(LitMeter(), -1);

    ASSERT_TRUE(StepUntil([] { return LitMeter() >= 0; }));
    EXPECT_TRUE(IsHeard("PRR_JackpotMeterWin_3") && IsHeard("PRR_JackpotMeterWin_Vo_J3_a"));
    ASSERT_TRUE(StepUntil([] { return Lit("PRR_Cup") == 7; }));
    WaitIdle();
    // The meter is read at rest, so it must have stayed lit after the win was played.
    const Ref<SceneObject> meter = Machine()->ProgressivesView()->Slot(LitMeter());
    EXPECT_EQ(meter->Find("progressiveTypeText2")->Get<Label>()->Text(), "7 CUPS");
    EXPECT_EQ(meter->Find("progressiveValueText2")->Get<Label>()->Text(), FormatCount(replies.Last().record["ProgressivesWins"].AsInt64()));

    SpinToStop("lose");
    EXPECT_TRUE(Stuck().IsEmpty());
    EXPECT_EQ(LitMeter(), -1);
}

TEST_F(PrizeRushTest, CupsThatPayCoinsRingOnlyInTheStandardGame) {
    Enter("PrizeRush");
    SpinToStop("fourCups");
    EXPECT_TRUE(IsHeard("PRR_Symbols_BN"));
    EXPECT_TRUE(StepUntil([] { return Lit("PRR_Cup") == 4; }));
    WaitIdle();
    SpinToStop("freeGames freeFourCups");
    // Reply 1 was the four cups above and reply 2 starts the free games, so reply 3 is the free
    // spin with four cups.
    PlayUntil([&] { return replies.Count() == 3 && !Machine()->IsSpinning(); });
    EXPECT_FALSE(IsHeard("PRR_Symbols_BN"));
}

TEST(PrizeRushMeters, AreFoundByTheThirdPartOfAnId) {
    // The parts are separated by underscores, and the first number in the third part less one is
    // the meter: "x12y4" gives 11. "A_B_JP_3" has no digit in that part and "A_JP3" has no third
    // part, so both give -1.
    const std::pair<const char*, int> cases[] = {{"A_B_JP3", 2}, {"A1_B2_x12y4_5_6", 11}, {"A_B_JP_3", -1}, {"A_JP3", -1}, {"", -1}};
    for (const auto& [id, meter] : cases) EXPECT_EQ(PrizeRush::PrizeRushProgressivesValuesDisplayView::GetJackpotIndex(id), meter) << id;
}

}
}
