#pragma once
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

struct HoldSpinFixture : MachineFixture {
    static Ref<HoldSpinMachineView> View() { return Cast<HoldSpinMachineView>(Machine()); }
    static bool Shows(const char* path) { return bool(ScriptPlayer::FindShown(path)); }
    static std::string TextOf(const char* path) {
        const auto shown = ScriptPlayer::FindShown(path);
        return shown ? shown->Get<Label>()->Text() : "(hidden)";
    }

    void SpinToGrid(const char* outcome) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    }
    // Until its result has been shown.
    void Respin() {
        Spin();
        PlayUntil([] { return View()->IsAtRest() || !View()->IsRespinSequenceIntroCompleted(); });
    }

    // "BlueOrb 5 | GoldOrb Major": the held cells in their order, without the prefix of the symbols' ids.
    static std::string Held() {
        std::string held;
        for (const auto& cell : View()->IndependentReelsList()) {
            if (!cell->IsRespinSymbol()) continue;
            const std::string& id = cell->DisplayedSymbolId();
            held +=
                (held.empty() ? "" : " | ") + id.substr(id.find('_') + 1) + " " + cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue();
        }
        return held;
    }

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
        EXPECT_EQ(replies.Count([](const Reply& reply) { return reply.cost > 0; }), 1);
        EXPECT_EQ(View()->Reels().Count(), 5);
        PlayOutcome("lose");
        EXPECT_GT(replies.Last().cost, 0);
    }
};

}
