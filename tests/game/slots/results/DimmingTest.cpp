/*
 * Checks when the symbols that lost are darkened while a win is shown. WinWith builds a machine
 * around CollectingRenderer and starts a winning spin. IsAnyDimmedIn then steps the game to a
 * given result step and compares the colours of symbols and drums with plain white. The calls must
 * follow the order of the result steps, because stepping only goes forward.
 */
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

class CollectingRenderer : public BaseSlotSymbolsResultRenderer {
public:
    Delegate<void()> endCollection;

protected:
    // Keeping the continuation holds the collection step open until the test calls endCollection.
    void ExecuteCollectionSequence() override { endCollection = Continuation(); }

    FIELDS(CollectingRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(CollectingRenderer)

struct DimmingTest : MachineFixture {
    void WinWith(const char* rendererFields) {
        // Format fills {0} with the renderer's JSON fields, so the doubled braces stand for single
        // ones.
        AddTemplate("SavannaHuntScreen", Format(R"({{"base": "machineWithPurchase", "title": "SavannaHunt", "options": 2,
            "renderer": "CollectingRenderer", "children": {{"baseMachine/reelWindow/symbolsResultsRenderer": {0}}}}})",
                                                rendererFields));
        Enter("SavannaHunt");
        SetTurbo(false);
        Ask("win");
        Spin();
    }
    static bool IsAnyDimmedIn(ResultStepEnum step) {
        // ASSERT_TRUE cannot be used here, as it needs a function that returns void.
        if (!StepUntil([&] { return Machine()->ResultsRenderer()->CurrentResultStep() == step; })) Throw("The step did not come");
        return Machine()->Reels().Any([](const auto& reel) {
            const bool isAnyDimmed =
                reel->CurrentResultSymbols().Any([](const auto& view) { return view->SymbolImage()->GetColor() != Color::White(); });
            // The drum behind the symbols must be darkened exactly when a symbol on its reel is.
            EXPECT_EQ(reel->OwnerSceneObject().FindChild("drum")->template Get<Image>()->GetColor() != Color::White(), isAnyDimmed);
            return isAnyDimmed;
        });
    }
};

TEST_F(DimmingTest, LosingSymbolsAreBrightWhileAMachineCollects) {
    WinWith("{}");
    EXPECT_TRUE(IsAnyDimmedIn(ResultStepEnum::HighlightAll));
    EXPECT_FALSE(IsAnyDimmedIn(ResultStepEnum::CollectionSequence));
    Cast<CollectingRenderer>(Machine()->ResultsRenderer())->endCollection();
    EXPECT_TRUE(IsAnyDimmedIn(ResultStepEnum::MatchesWin));
}

TEST_F(DimmingTest, WinnersWithoutABoxStandInAHaloUntilTheNextSpin) {
    Enter("ScorchPepperStack");
    Ask("niceWin lose");
    Spin();
    EXPECT_TRUE(StepUntil([] { return bool(ScriptPlayer::FindShown("winHalo")); }));
    WaitIdle();
    Spin();
    Step(10);
    EXPECT_FALSE(ScriptPlayer::FindShown("winHalo"));
}

TEST_F(DimmingTest, ItCanBeSwitchedOff) {
    WinWith(R"({"dimsLosingSymbols": false})");
    EXPECT_FALSE(IsAnyDimmedIn(ResultStepEnum::HighlightAll));
}

}
}
