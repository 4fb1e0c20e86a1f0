#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct StripeFangTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("StripeFang");
    }
};

TEST_F(StripeFangTest, TwoDoubleTigersAndASingleArePaidAsFive) {
    PlayOutcome("doubleTigers");
    const auto line =
        Machine()->CurrentPayResultsList().Find([](const auto& each) { return each->LineVO && each->LineVO->LineNumber == 1; });
    // Further tigers or wilds may make the line longer.
    EXPECT_GE(line->FinalPay, GameEngine::GetVO<SlotsPayTableEntryVO>("StripeFangTiger_15")->RewardAmount1);
    EXPECT_GE(replies.Last().won, line->FinalPay);
    EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), StartCoins - replies.Last().cost + replies.Last().won);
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
