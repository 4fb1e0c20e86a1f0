// At each machine of the battle room, the last spin of a battle starts a feature. All that the feature wins must still count in the battle.
#include "engine/assets/CookedContent.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "tests/game/features/battles/BattleFixture.h"

namespace Com::Velquor::Corvane {
namespace {

class BattleMachinesTest : public BattleFixture, public testing::WithParamInterface<std::string> {
protected:
    void SetUp() override {
        const Server::Call call(backend.Core());
        if (call.Config().Row<CompetitiveGameInfoVO>("CompetitiveGamesInfo", GetParam()).DisplayOrder == 0)
            GTEST_SKIP() << "not in the battle room";
        Start();
    }

    // Returns the outcome to play: one with respins if the machine has any, else one with another feature.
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
    backend.Command("battle bot lose");
    Begin(GetParam());
    backend.Command("clock +7s"); // skips the time that his opponent, a bot, takes for its first spin
    LiveSession().seed = 1;
    Ask("bigWin " + FeatureOf(Server::Machine::OfTitle(CookedContent::Folder(), GetParam()).plan));
    std::int64_t knownPrize = 0, prize = 0, total = 0;
    DateTime lastBusy;
    PlayToTheEnd([&, machine = Machine()] {
        knownPrize = std::max(knownPrize, machine->TotalAdditionalPay());
        if (!machine->IsAtRest()) lastBusy = DateTime::UtcNow();
    });
    EXPECT_LT((DateTime::UtcNow() - lastBusy).TotalSeconds(), 5) << "from the last show to the battle's result";
    for (const Reply& reply : replies) {
        prize = std::max(prize, reply.record["TotalAdditionalPay"].AsInt64());
        total = std::max(total, reply.record["AccumulatedWinnings"].AsInt64());
    }
    const auto counter = [] { return TextOf("playerStatsView/coins/label"); };
    EXPECT_TRUE(StepUntil([&] { return counter() == FormatCount(Winnings()); }, 6)) << "the bar has " << counter();
    EXPECT_EQ(knownPrize, prize) << "what wheels, picks and respins show";
    EXPECT_EQ(std::max(highestWinShown, Machine()->ResultsRenderer()->WinMeter().Shown()), total) << "the win meter";
    EXPECT_EQ(Battles().CurrentPlayerBalance(), Winnings());
    EXPECT_EQ(Coins(), StartCoins - Stake + Winnings());
    EXPECT_TRUE(IsInSync());
}

INSTANTIATE_TEST_SUITE_P(, BattleMachinesTest, testing::ValuesIn(Server::Machine::Titles(CookedContent::Folder())),
                         [](const auto& tested) { return tested.param; });

}
}
