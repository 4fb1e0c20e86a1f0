#pragma once
#include "game/slots/respins/RespinMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

struct RespinFixture : MachineFixture {
    static Ref<BaseRespinMachineView> View() { return Cast<BaseRespinMachineView>(Machine()); }

    // Stops the client after so many replies, and plays on to the same end.
    void ExpectResume(const char* outcome, int afterReplies) {
        SCOPED_TRACE(Format("{0} after {1}", outcome, afterReplies));
        replies.Clear();
        Ask(outcome);
        Spin();
        PlayUntil([&] { return replies.Count() >= afterReplies; });
        RestartAndResume();
        WaitIdle();
        EXPECT_TRUE(IsInSync());
        EXPECT_EQ(PaidSpins(), 1);
        EXPECT_EQ(View()->Reels().Count(), 5);
        PlayOutcome("lose");
        EXPECT_GT(replies.Last().cost, 0);
        EXPECT_TRUE(IsInSync());
    }
};

}
