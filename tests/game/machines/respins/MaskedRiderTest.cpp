/*
 * Checks how the MaskedRider machine counts its coins into a total, brings its two bonuses before
 * the grid and calls out great prizes, partly by listening to count events and partly by watching
 * the screen as it plays.
 */
#include "engine/core/text/Parse.h"
#include "tests/game/slots/respins/RespinFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct MaskedRiderTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("MaskedRider");
    }

    static std::int64_t Total() { return Parse::Count(View()->CollectionTotalText()->Text()); }
};

TEST_F(MaskedRiderTest, ItsCoinsAreCountedFromTheSmallestAndTheBonusesPayBeforeTheGrid) {
    List<std::int64_t> totals;
    const auto isBeforeGrid = [](const char* bonus) {
        return std::abs(ScriptPlayer::FindShown(bonus)->WorldPosition().x - ScriptPlayer::FindShown("reelWindow")->WorldPosition().x) <
               0.1f;
    };
    const auto note = [&] {
        // Runs once per counted prize. The 16th call finds the mini bonus before the grid and the
        // 17th the major one.
        totals.Add(Total());
        EXPECT_EQ(isBeforeGrid("miniBonusTarget"), totals.Count() == 16);
        EXPECT_EQ(isBeforeGrid("majorBonusTarget"), totals.Count() == 17);
    };
    GameEngine::AddEventListener(BaseRespinCompletedSequenceView::OnPrizeCounted, {this, note});
    Ask("fullGrid");
    Spin();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    ASSERT_EQ(totals.Count(), 17);
    // Each coin adds no less than the one before. The loop ends at index 15, since the step to
    // index 16 is the mini bonus of 20,000, and the last 250,000 follow after the final event.
    for (int i = 2; i < 16; ++i) EXPECT_GE(totals[i] - totals[i - 1], totals[i - 1] - totals[i - 2]) << "coin " << i;
    EXPECT_EQ(totals[16] - totals[15], 20000);
    EXPECT_EQ(Total() - totals[16], 250000);
    WaitIdle();
}

TEST_F(MaskedRiderTest, OnlyAGreatPrizeIsCalledOutAsItIsCollected) {
    SpinToRespins("jackpots");
    List<std::string> calls;
    PlayUntil([&] {
        if (IsShown("callOut/sign") && !calls.Contains(TextOf("callOut/timesText"))) calls.Add(TextOf("callOut/timesText"));
        return IsShown("respinCompleteSequence/message");
    });
    EXPECT_THAT(calls, testing::IsSupersetOf({"GOLD!", "PLATINUM!"}));
    EXPECT_FALSE(calls.Contains("BRONZE!"));
    WaitIdle();
}

TEST_F(MaskedRiderTest, TheMiniIsCalledAsItsLastCoinLands) {
    Ask("mini");
    Spin();
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    EXPECT_EQ(TextOf("miniBonusTarget/rule"), "6 OF 12 COINS");
    PlayUntil([] { return IsShown("callOut/sign"); });
    EXPECT_EQ(TextOf("callOut/timesText"), "MINI!");
    EXPECT_EQ(TextOf("miniBonusTarget/rule"), "12 OF 12 COINS");
    // Respins are left, so the call comes with the twelfth coin and not at the end of the round.
    EXPECT_TRUE(View()->HasRespins());
    WaitIdle();
    EXPECT_EQ(TextOf("miniBonusTarget/rule"), "12 COINS");
}

}
}
