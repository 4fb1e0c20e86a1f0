#pragma once
#include "game/slots/respins/RespinMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

struct RespinFixture : MachineFixture {
    static Ref<BaseRespinMachineView> View() { return Cast<BaseRespinMachineView>(Machine()); }

    void SpinToRespins(std::string_view outcome) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    }
    void Respin() {
        Spin();
        ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }, 300));
    }
    static std::string HeldValues() {
        std::string values;
        for (const auto& cell : View()->IndependentReelsList())
            if (cell->IsRespinSymbol()) values += cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue() + " ";
        return values;
    }

    // Kills the client after this number of replies, and resumes the game. It must then end as usual.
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
