#include "tests/game/machines/holdspins/HoldSpinFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct HoldSpinTest : HoldSpinFixture {};

// The spin that wins these respins also wins on its lines.
TEST_F(HoldSpinTest, TheWinMeterCountsTheRespinsFromNothingAndAgreesWithTheirMessage) {
    for (const auto& [title, outcome] : {std::pair{"SerpentMight", "noNewOrb"}, {"PrismPot", "noNewPrize"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        SpinToGrid(outcome);
        EXPECT_GT(replies.Last().record["AccumulatedWinnings"].AsInt64(), 0);
        EXPECT_EQ(View()->WinNumberText()->Text(), "");
        PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
        EXPECT_EQ(View()->WinNumberText()->Text(), TextOf("respinCompleteSequence/number"));
        WaitIdle();
        EXPECT_TRUE(IsInSync());
        Play("leave");
    }
}

}
}
