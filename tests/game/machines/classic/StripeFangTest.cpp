#include "game/machines/classic/StripeFang/DoubleSymbols.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct StripeFangTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("StripeFang");
    }
    static Ptr<SlotSymbolVO> Row(const std::string& name) { return GameEngine::GetVO<SlotSymbolVO>("SF_" + name); }
};

TEST_F(StripeFangTest, ADoubleMatchesCountsAndPaysAsTwoOfItsSingle) {
    const auto logic = Cast<StripeFang::StripeFangBaseGameLogicController>(Machine()->BaseGameLogicController());
    for (const auto& [one, other, matches] :
         {std::tuple{"Tiger_2", "Tiger_1", true}, {"Tiger_2", "Tiger_2", true}, {"Tiger_2", "Monkey_1", false}, {"Wild", "Tiger_2", false}})
        EXPECT_EQ(logic->IsMatchingSymbol(Row(one), Row(other), 0, 0), matches) << one << " " << other;

    // Further tigers or wilds may make the line longer.
    PlayOutcome("doubleTigers");
    const auto win =
        Machine()->CurrentPayResultsList().Find([](const auto& each) { return each->LineVO && each->LineVO->LineNumber == 1; });
    int count = 0;
    for (int reel = 0; reel < 3; ++reel) count = logic->IncrementMatchesInReel(count, win->WinningSymbols[reel], reel, 1);
    EXPECT_EQ(count, 5);
    EXPECT_TRUE(logic->ExistsInPayTable(Row("Tiger_2")));
    EXPECT_GE(win->PayEntryVO->RewardAmount1, logic->GetMatchPayVO(Row("Tiger_2"), count)->RewardAmount1);
    EXPECT_EQ(logic->GetMatchPayVO(Row("Tiger_2"), count)->Id, "StripeFangTiger_15");
}

TEST_F(StripeFangTest, AJackpotLightsAllCrownsAndWilds) {
    Ask("jackpot");
    Spin();
    PlayUntil([] { return !Machine()->IsSpinning(); });
    for (const char* id : {"SF_Crown_1", "SF_Crown_2", "SF_Wild"}) {
        const SymbolViews views = Machine()->GetSymbolViewsInResult(id);
        EXPECT_FALSE(views.IsEmpty()) << id;
        EXPECT_TRUE(views.All([](const auto& view) { return view->IsAnimating() && view->IsHighlighted(); })) << id;
    }
}

}
}
