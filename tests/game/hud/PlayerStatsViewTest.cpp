#include "game/data/player/PlayerStatsEvent.h"
#include "game/hud/rewards/Payout.h"
#include "game/hud/rewards/RewardStripView.h"
#include "tests/game/hud/HudTest.h"

namespace Com::Velquor::Corvane {

using PlayerStatsViewTest = HudTest;

TEST_F(PlayerStatsViewTest, WhatComesIsCountedUpAndWhatHePaysIsGoneAtOnce) {
    Stats()->AppendRegularCurrency(9000);
    Step(5);
    EXPECT_GT(ShownCoins(), 1000);
    EXPECT_LT(ShownCoins(), 10'000);
    StepSeconds(0.5);
    EXPECT_EQ(TextOf("coins/label"), "10,000");
    Stats()->AppendRegularCurrency(-100);
    Step();
    EXPECT_EQ(ShownCoins(), 9900);
}

TEST_F(PlayerStatsViewTest, WithheldCoinsAreLeftOutWheneverTheyAreStored) {
    const auto withhold = [](std::int64_t coins) { return Create<Withheld>("Coins", coins); };
    for (const bool isBefore : {false, true}) {
        const std::int64_t before = ShownCoins();
        Ptr<Withheld> prize = isBefore ? withhold(500) : nullptr;
        Stats()->AppendRegularCurrency(530);
        if (!isBefore) prize = withhold(500);
        StepSeconds(1);
        EXPECT_EQ(ShownCoins(), before + 30);
        prize->Bring(1, 200);
        StepSeconds(2);
        EXPECT_EQ(ShownCoins(), before + 230);
        prize = nullptr;
        StepSeconds(1);
        EXPECT_EQ(ShownCoins(), before + 530);
    }
}

TEST_F(PlayerStatsViewTest, AGamesWinsWaitUntilItCountsThemUpButNothingElseDoes) {
    Stats()->AppendRegularCurrency(-100);
    GameEngine::Dispatch<BaseCountEvent>(PlayerStatsEvent::OnWinPaid, "Coins", 2000);
    Stats()->AppendRegularCurrency(2030);
    Payout(RewardStripView::Parse("Coins~10")).Fly();
    StepSeconds(4);
    EXPECT_EQ(ShownCoins(), 940);
    Counters()->AnimateCurrencyById("Coins", 1, 1500);
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), 1440);
    Counters()->AnimateCurrencyById("Coins", 0);
    Step();
    EXPECT_EQ(ShownCoins(), 2940);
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
