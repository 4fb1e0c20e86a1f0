/*
 * Follows the chips of NeonStrip from the page that introduces them to the jackpots they win. The
 * free game has a frame of its own, and the reels move into it and back, so the tests check which
 * frame is shown and also which one holds the reels. Other tests step through the hold in which
 * the chips fly, and compare the counter, the marks and the meters with the replies.
 */
#include "engine/core/text/Parse.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct NeonStripTest : MachineFixture {
    static std::string Chips() { return Child("goldenSymbolCounterText")->Get<Label>()->Text(); }
    static bool AreReelsIn(const char* path) { return Machine()->Reels()[0]->Transform()->Parent() == Child(path); }

    void Start(const char* outcome) { EnterAndSpin("NeonStrip", outcome); }
};

TEST_F(NeonStripTest, APageOnTheChipsLeadsToTheFreeGamesOwnFrameAndAResumeSkipsIt) {
    Start("twoChips");
    PlayUntil([] { return Child("featureInfoSequence")->IsActive(); });
    EXPECT_TRUE(IsShown("freeMachine") && !IsShown("baseMachine"));
    EXPECT_TRUE(AreReelsIn("freeMachine/window/reelParent"));
    // The change of frame has already happened while the page is up, before the first free spin is
    // asked for.
    EXPECT_EQ(replies.Count(), 1);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_TRUE(IsShown("freeMachine") && AreReelsIn("freeMachine/window/reelParent"));

    RestartAndResume();
    EXPECT_TRUE(IsShown("freeMachine") && AreReelsIn("freeMachine/window/reelParent"));
    EXPECT_FALSE(Child("featureInfoSequence")->IsActive() || IsShown("baseMachine"));
    EXPECT_EQ(Chips(), replies[1].record["NumberOfChips"].ToText());
    WaitIdle();
    EXPECT_TRUE(IsShown("baseMachine") && AreReelsIn("baseMachine/reelWindow/reelsContainer"));
    EXPECT_FALSE(IsShown("freeMachine"));
}

TEST_F(NeonStripTest, EachChipFliesForASecondAndAHalfBeforeTheWins) {
    Start("twoChips");
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsHeld(); });
    const int chips = replies[1].record["NumberOfChips"].AsInt();
    EXPECT_EQ(chips, 2);
    // The reels have landed on their result before the first chip flies.
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), ShownFace());
    for (int landed = 0; landed < chips; ++landed) {
        // The first chip must land between 0.9 and 1.1 seconds after the hold was seen, and the
        // second between 1.4 and 1.6 seconds after the first. The counter must still show the old
        // number just before.
        StepSeconds(landed ? 1.4 : 0.9);
        EXPECT_EQ(Chips(), ToText(landed));
        ASSERT_TRUE(StepUntil([&] { return Chips() == ToText(landed + 1); }, 0.2));
    }
    EXPECT_TRUE(Machine()->IsHeld());
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }, 0.6));
    // The base game's controller has no chips to report, while the free game's own controller
    // reports them once the game is over.
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "chips:N/A; HB_Multiplier:0");
    WaitIdle();
    EXPECT_EQ(Machine()->FreeGameLogicController()->ExtraAnalyticsParam(), "chips:2; HB_Multiplier:0");
}

TEST_F(NeonStripTest, TheChipsWinTheJackpotsThatTheirMarksPromise) {
    Start("allJackpots");
    WaitIdle();
    int chips = 0;
    // The marks run from the fewest chips to the most, and each must need more than the one
    // before.
    for (const auto& [mark, jackpot] : {std::pair{"mark2", "Mini"}, {"mark1", "Major"}, {"mark0", "Grand"}}) {
        const int needed = Parse::Int(Child(Format("marks/{0}/count", mark))->Get<Label>()->Text()).value();
        // Finds the first reply that reaches the mark. Contains comes first because a record may
        // have no number of chips.
        const auto won = replies.Find(
            [&](const Reply& reply) { return reply.record.Contains("NumberOfChips") && reply.record["NumberOfChips"].AsInt() >= needed; });
        EXPECT_EQ(won.record["ProgressiveVoId"].AsText(), Format("NeonStrip{0}", jackpot));
        EXPECT_GT(needed, chips);
        chips = needed;
    }
}

TEST_F(NeonStripTest, AJackpotsMeterLightsUpWithItsLastChip) {
    Start("allJackpots");
    const auto meters = Child("jackpots")->Get<JackpotRow>();
    PlayUntil([&] { return replies.Count() == 6 && Machine()->IsHeld(); });
    StepSeconds(3.5);
    // After 3.5 seconds of the hold no meter is lit yet, and one is lit when the hold ends. The
    // meter then shows the amount that the record has paid.
    EXPECT_EQ(meters->LitSlot(), -1);
    PlayUntil([] { return !Machine()->IsHeld(); });
    EXPECT_EQ(meters->LitSlot(), 0);
    EXPECT_EQ(Child("progressiveParents4/progressiveValueText4")->Get<Label>()->Text(),
              FormatCount(replies[5].record["ProgressivesWins"].AsInt64()));
}

}
}
