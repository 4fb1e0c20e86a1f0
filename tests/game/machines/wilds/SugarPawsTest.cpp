#include "engine/ui/graphics/CanvasGroup.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using SugarPawsTest = WildMachineFixture;

TEST_F(SugarPawsTest, SevenWildsComeInFourThrowsWhileTheReelsTurn) {
    Enter("SugarPaws");
    Ask("fourThrows");
    Spin();
    PlayUntilHeld();
    const std::tuple<const char*, const char*, int> throws[] = {{"leftCat", "SugarPawsMew", 2},
                                                                {"rightCat", "SugarPawsMrow", 4},
                                                                {"leftCat", "SugarPawsYowl", 6},
                                                                {"rightCat", "SugarPawsYowl", 7}};
    int number = 0;
    for (const auto& [cat, voice, wilds] : throws) {
        StepSeconds(number++ == 0 ? 0.2 : 1.3);
        EXPECT_TRUE(IsHeard(voice)) << number;
        EXPECT_EQ(Child(Format("{0}/speech/message", cat))->Get<Label>()->Text(),
                  GameEngine::GetLocalizedString("SugarPawsAndCashAvalanche" + ToText(number)));
        StepSeconds(1.2);
        EXPECT_EQ(Covered().Count(), wilds);
        EXPECT_EQ(TurningReels(), 5);
    }
    WaitIdle();
    EXPECT_EQ(Covered(), Listed("WildMap"));
    Spin();
    EXPECT_TRUE(Covered().IsEmpty());
}

TEST_F(SugarPawsTest, AScatterUnderAWildStillCountsAndShowsThrough) {
    Enter("SugarPaws");
    Ask("hiddenBonus");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::PlayFeatureSound; }))
        << "the bell rings for it";
    const Cell hidden = Rules::CellText::Read(LastRecord()["WildMap"].AsText()).First();
    const auto reel = Machine()->Reels()[hidden.col];
    EXPECT_EQ(Machine()->ActiveController()->NumberOfScattersInAllReels(), 3);
    EXPECT_EQ(Machine()->ActiveController()->GetCurrentResultSymbol(hidden.col, hidden.row)->Id(), "SUP_Wild");
    EXPECT_TRUE(reel->CurrentResultSymbols()[hidden.row]->IsAnimating());
    StepSeconds(0.9);
    EXPECT_LT(reel->GetSymbolView(hidden.row)->OwnerSceneObject().Get<CanvasGroup>()->Alpha(), 0.1);
}

}
}
