// Every machine of the battle room plays a battle whose last spin starts a feature.
#include "engine/assets/CookedContent.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "tests/game/features/battles/BattleFixture.h"

namespace Com::Velquor::Corvane {
namespace {

class BattleMachinesTest : public BattleFixture, public testing::WithParamInterface<std::string> {
protected:
    // Respins if it has any, because they are spins of the base game when none is left. Else whatever is more than a plain win.
    static std::string FeatureOf(const Server::MachinePlan& plan) {
        const auto rank = [](const Server::Outcome& outcome) {
            const Server::Step& first = outcome.steps.First();
            if (!outcome.in.empty() || outcome.weight <= 0) return -1;
            return first.again || first.respins > 0 ? 3 : first.StartsFeature() ? 2 : !outcome.IsPlain() || first.pay > 0;
        };
        return std::ranges::max_element(plan.outcomes, {}, rank)->name;
    }
};

TEST_P(BattleMachinesTest, PaysItsFeatureIntoTheBattle) {
    if (GameEngine::GetVO<CompetitiveGameInfoVO>(GetParam())->DisplayOrder == 0) GTEST_SKIP() << "not in the battle room";
    backend.Command("battle bot lose");
    Begin(GetParam());
    LiveSession().seed = 1;
    Ask("bigWin " + FeatureOf(Server::Machine::OfTitle(CookedContent::Folder(), GetParam()).plan));
    PlayToTheEnd();
    EXPECT_EQ(Battles().CurrentPlayerBalance(), Winnings());
    EXPECT_EQ(Coins(), StartCoins - Stake + Winnings());
    EXPECT_TRUE(IsInSync());
}

INSTANTIATE_TEST_SUITE_P(, BattleMachinesTest, testing::ValuesIn(Server::Machine::Titles(CookedContent::Folder())),
                         [](const auto& tested) { return tested.param; });

}
}
