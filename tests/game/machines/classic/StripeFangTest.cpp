#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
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
    // If more tigers or wilds follow, the line pays more.
    EXPECT_GE(line->FinalPay, GameEngine::GetVO<SlotsPayTableEntryVO>("StripeFangTiger_15")->RewardAmount1);
    EXPECT_GE(replies.Last().won, line->FinalPay);
    EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), StartCoins - replies.Last().cost + replies.Last().won);
}

TEST_F(StripeFangTest, FiveCrownsInViewAreAlwaysAJackpot) {
    const Server::Machine& machine = Server::Machine::OfTitle(CookedContent::Folder(), "StripeFang");
    Server::SlotSession session{.seed = 1};
    Server::BetStates states;
    for (int spin = 0; spin < 3000; ++spin) {
        Server::SlotGame game(machine, session, states);
        const std::string face = game.Play(game.NextMode(), {machine.plan.multipliers.First()}).ToJsonValue()["SlotFace"].AsText();
        int crowns = 0;
        for (std::size_t at = 0; (at = face.find("SF_Crown_", at)) != std::string::npos; at += 9) crowns += face[at + 9] - '0';
        EXPECT_EQ(crowns >= 5, game.PlayedOutcome() == "jackpot") << face;
    }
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
