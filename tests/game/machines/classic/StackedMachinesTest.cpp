#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/classic/EmberTripleMax/EmberTripleMaxSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct StackedMachinesTest : MachineFixture {
    static std::string Plays(std::string_view path) { return Child(path)->Get<Skeleton>()->AnimationName(); }
    static bool IsLit(const std::string& lamp) { return Child(lamp + "/halo")->Get<CanvasGroup>()->Alpha() > 0.4f; }

    void SpinUntilPaid(const char* outcome) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld() || !Machine()->IsSpinning(); }));
    }
};

TEST_F(StackedMachinesTest, AJackpotPopupHoldsTheSpinForFourSecondsOrUntilATap) {
    Enter("ScorchPepperStack");
    SpinUntilPaid("jackpot4");
    EXPECT_TRUE(Child("jackpotSequence4x4")->IsActive());
    EXPECT_FALSE(Child("jackpotSequence3x3")->IsActive() || Child("jackpotSequence5x5")->IsActive());
    // In two windows, three peppers on a line are lit.
    const auto lit = Machine()->OwnerSceneObject().GetAllInChildren<BaseReelSymbolComponent>().Where(
        [](const auto& symbol) { return symbol->IsWinning(); });
    EXPECT_GE(lit.Count(), 6);
    EXPECT_TRUE(lit.All([](const auto& symbol) { return symbol->SymbolId() == "SPS_Pepper"; }));
    StepSeconds(2);
    Play("tap jackpotSequence4x4/nextButton");
    EXPECT_FALSE(Machine()->IsSpinning());
    Machine()->SkipWinnings();
    WaitIdle();

    // The first popup was closed early. Its timer must not close the second.
    SpinUntilPaid("jackpot4");
    StepSeconds(3.8);
    EXPECT_TRUE(Machine()->IsSpinning());
    StepSeconds(0.4);
    EXPECT_FALSE(Machine()->IsSpinning());
    StepSeconds(1.6);
    EXPECT_FALSE(Child("jackpotSequence4x4")->IsActive());
}

TEST_F(StackedMachinesTest, TheLogicSeesTheSpinsSevenButNotForScatters) {
    Enter("ScorchPepperStack");
    PlayOutcome("greenSevens");
    const auto logic = Machine()->ActiveController();
    const List<Cell> sevens = logic->CellsShowing("SPS_GreenSeven");
    ASSERT_GE(sevens.Count(), 3);
    for (const Cell cell : sevens)
        EXPECT_THAT(logic->GetCurrentResultSymbol(cell.col, cell.row, true)->Id(), testing::AnyOf("SPS_RedSeven", "SPS_YellowSeven"));
}

TEST_F(StackedMachinesTest, EachWindowOfTheStackLightsUpForItsOwnWins) {
    Enter("ScorchPepperStackMax");
    SpinUntilPaid("bottomWindow");
    StepSeconds(1);
    EXPECT_EQ(Plays("spinAnimation"), "Win");
    for (const std::string machine : {"top", "middle", "bottom"})
        for (const char* lamp : {"Left0", "Right2", "Upper0", "Lower1"})
            EXPECT_EQ(IsLit(machine + lamp), machine == "bottom") << machine << lamp;
}

TEST_F(StackedMachinesTest, TheStacksMeterSaysWhatItsJackpotHasPaidUntilTheNextSpin) {
    Enter("ScorchPepperStackMax");
    SpinUntilPaid("jackpot");
    const auto meter = Cast<JackpotRow>(Machine()->ProgressivesView());
    const std::string paid = FormatCount(Machine()->JackpotWinnings());
    EXPECT_EQ(TextOf("jackpots/progressiveValueText4"), paid);
    WaitIdle();
    StepSeconds(2);
    EXPECT_EQ(TextOf("jackpots/progressiveValueText4"), paid);
    EXPECT_EQ(meter->LitSlot(), 0);
    Spin();
    EXPECT_LT(meter->LitSlot(), 0);
}

TEST_F(StackedMachinesTest, TheTopMachineHasFiresOfItsOwnAndThreeWildsAreReported) {
    Enter("EmberTripleMax");
    for (const auto& [outcome, fire] : {std::pair{"topMachine", "Win"}, {"lose", "Idle"}}) {
        PlayOutcome(outcome);
        EXPECT_EQ(Plays("topMachineFireSkeletons/left0"), fire);
        EXPECT_EQ(Plays("bottomMachineFireSkeletons/left0"), "Idle") << outcome;
        EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "");
    }
    GameEngine::SetIsSdPerformance(true);
    PlayOutcome("threeWilds topMachine threeWilds");
    EXPECT_EQ(Plays("topMachineFireSkeletons/left0"), "Idle");
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "Wilds:3,WildsPay:2000");
    EXPECT_EQ(Child("wildPrize/label")->Get<Label>()->Text(), "3 WILDS PAY 2,000");
    const auto symbols = Machine()->OwnerSceneObject().GetAllInChildren<BaseReelSymbolComponent>();
    EXPECT_EQ(symbols.Count([](const auto& symbol) { return symbol->IsWinning() && symbol->SymbolVO()->Id == "ETM_Wild"; }), 3);
}

TEST_F(StackedMachinesTest, TheJackpotsEventFollowsItsPopup) {
    Enter("ScorchPepperStack");
    List<bool> popupWasThere;
    GameEngine::AddEventListener(SlotsViewEvent::OnJackpotHit, {this, [&] { popupWasThere.Add(Child("jackpotSequence4x4")->IsActive()); }});
    PlayOutcome("jackpot4");
    EXPECT_EQ(popupWasThere, List<bool>{true});
}

struct EmberTripleMaxSettingsTest : FrameworkTest {};

TEST_F(EmberTripleMaxSettingsTest, OnlyExactNamesLeaveJackpotsOutOfTheLauncher) {
    SetSetting("EmberTripleMaxExcludeProgressiveFromLauncherStr", "Gold&silver&&Gold");
    EXPECT_THAT(EmberTripleMax::GameSettings().EmberTripleMaxExcludeProgressiveFromLauncherList(),
                testing::ElementsAre(JackpotTypeEnum::Gold, JackpotTypeEnum::Gold));
}

}
}
