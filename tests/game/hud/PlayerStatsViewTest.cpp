#include "game/features/store/StoreManagerEvent.h"
#include "tests/game/hud/HudTest.h"

namespace Com::Velquor::Corvane {

using PlayerStatsViewTest = HudTest;

TEST_F(PlayerStatsViewTest, ABalanceChangeSetsOrRollsTheCounterUnlessAFeatureHasTakenItOver) {
    Stats()->AppendRegularCurrency(500);
    Step();
    EXPECT_EQ(TextOf("coins/label"), "1,500");

    Counters()->ToggleTweenUpdate(true);
    Stats()->AppendRegularCurrency(8500);
    StepSeconds(0.5);
    EXPECT_GT(ShownCoins(), 1500);
    EXPECT_LT(ShownCoins(), 10'000);
    StepSeconds(0.6);
    EXPECT_EQ(ShownCoins(), 10'000);

    Counters()->ToggleRegularCurrencyAutoUpdate(false);
    Stats()->AppendRegularCurrency(1);
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), 10'000);
}

TEST_F(PlayerStatsViewTest, AFetchBringsLevelAndGemsToTheBar) {
    backend.Command("level 30");
    backend.Command("give Gems 7");
    Play("fetch \n wait 1s \n expect gems/label 7 \n expect levelText 30");
}

TEST_F(PlayerStatsViewTest, GemsThatPlayHasEarnedAreCelebratedAndNoOthers) {
    Stats()->AppendPremiumCurrency(3);
    Stats()->UpdateXP(1);
    Stats()->UpdateLoyaltyFragments(1);
    Step();
    EXPECT_FALSE(Shows("gems/gainText"));
    Stats()->UpdateLoyaltyFragments(Stats()->GemPrice(Stats()->LifeTimePremiumCurrency()));
    Step();
    EXPECT_TRUE(Shows("gems/gainText"));
    EXPECT_EQ(TextOf("gems/gainText"), "+1");
}

TEST_F(PlayerStatsViewTest, ANewRollCompletesTheRunningOneOfItsCurrencyOnly) {
    int coinRolls = 0, chipRolls = 0;
    Counters()->ToggleRegularCurrencyAutoUpdate(false);
    Counters()->AnimateCurrencyById("InvitationalChips", 1, 70, {this, [&] { ++chipRolls; }});
    Counters()->AnimateCurrencyById("Coins", 1, 500, {this, [&] { ++coinRolls; }});
    Step(5);
    Counters()->AnimateRegularCurrencyUpdate(1, 10'000'000'000);
    EXPECT_EQ(ShownCoins(), 1500);
    EXPECT_EQ(coinRolls, 1);
    EXPECT_EQ(chipRolls, 0);

    StepSeconds(1.1);
    EXPECT_EQ(ShownCoins(), 10'000'001'500);
    EXPECT_EQ(chipRolls, 1);

    EXPECT_FALSE(Counters()->AnimateCurrencyById("Pebbles", 1));
    EXPECT_TRUE(WasLogged("Unsupported id Pebbles for AnimateCurrencyById"));
}

TEST_F(PlayerStatsViewTest, ABalanceThatChangesDuringARollStands) {
    Stats()->AppendRegularCurrency(500);
    Counters()->AnimateRegularCurrencyUpdate(1, 500);
    Step(5);
    Stats()->AppendRegularCurrency(-100);
    Step();
    EXPECT_EQ(ShownCoins(), 1400);
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), 1400);
}

TEST_F(PlayerStatsViewTest, TheCounterFollowsTheBalanceAgainHoweverAPurchaseEnds) {
    for (const char* end : {StoreEvents::OnPurchaseSuccess, StoreEvents::OnPurchaseFailed, StoreEvents::OnPurchaseCanceled}) {
        SCOPED_TRACE(end);
        const std::int64_t before = ShownCoins();
        GameEngine::DispatchEvent(StoreEvents::OnPurchaseRequest);
        GameEngine::DispatchEvent(StoreEvents::OnPurchaseRequest);
        Stats()->AppendRegularCurrency(100);
        EXPECT_EQ(ShownCoins(), before);

        GameEngine::Dispatch<StoreManagerEvent>(end, nullptr, Create<PurchaseStoreProductServiceResponse>());
        StepSeconds(3);
        Stats()->AppendRegularCurrency(1);
        Step();
        EXPECT_EQ(ShownCoins(), before + 101);
    }
}

TEST_F(PlayerStatsViewTest, ASuspendedBarIsNotCurrentAndCatchesUpWhenResumed) {
    EXPECT_EQ(PlayerStatsView::Current(), Counters());
    Bar()->Suspend();
    Stats()->AppendRegularCurrency(500);
    EXPECT_FALSE(PlayerStatsView::Current());
    EXPECT_EQ(ShownCoins(), 1000);

    Bar()->Resume();
    EXPECT_EQ(PlayerStatsView::Current(), Counters());
    EXPECT_EQ(ShownCoins(), 1500);
}

}
