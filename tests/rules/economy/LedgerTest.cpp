#include "rules/economy/Ledger.h"
#include "engine/core/values/Saturate.h"

#include <gtest/gtest.h>

namespace Com::Velquor::Rules {
namespace {

// Level 2 takes 100 XP, level 3 another 200, and level 4, the last one, another 300. Each of the first twelve gems costs 100 fragments, and
// each later one `laterPrice`.
struct SmallEconomy : Ledger, Balances {
    SmallEconomy() { Level = 1; }

    Balances& Wallet() override { return *this; }
    const LevelStep* FindLevel(int level) const override { return level >= 1 && level <= 4 ? &levels[level - 1] : nullptr; }
    const LevelStep* FindLevelById(const std::string& id) const override { return FindLevel(std::stoi(id)); }
    const GemBand* FindGemBand(std::int64_t gems) const override { return band.Contains(gems) ? &band : nullptr; }
    float CoinsPerXP() const override { return coinsPerXP; }
    float CoinsPerFragment() const override { return 10; }
    float FragmentsPerGemOutsideBands() const override { return laterPrice; }
    std::int64_t GemCap() const override { return 20; }
    void OnLevelReached(const LevelStep&) override { ++levelUps; }
    void OnUnknownLevel(int) override { ++complaints; }

    LevelStep levels[4] = {{1, "2", 0}, {2, "3", 100}, {3, "4", 200}, {4, "", 300}};
    GemBand band{0, 11, 100};
    float coinsPerXP = 2.5f, laterPrice = 1000;
    int levelUps = 0, complaints = 0;
};

TEST(LedgerTest, XPClimbsTheLadder) {
    // If the player already has more XP than the next level needs, the excess is lost. What he gains can bring several levels.
    const struct {
        int level;
        std::int64_t xp, gain;
        int newLevel;
        std::int64_t newXP;
    } cases[] = {{1, 90, 9, 1, 99},   {1, 90, 10, 2, 0},    {1, 90, 250, 3, 40},  {1, 5000, 0, 2, 0},
                 {1, 0, 900, 4, 300}, {4, 700, 50, 4, 750}, {2, 10, -30, 2, -20}, {4, Saturate::Largest, 1, 4, Saturate::Largest}};
    for (const auto& c : cases) {
        SmallEconomy player;
        player.Level = c.level, player.XP = c.xp;
        player.UpdateXP(c.gain);
        EXPECT_EQ(std::tuple(player.Level, player.XP, player.levelUps), std::tuple(c.newLevel, c.newXP, c.newLevel - c.level));
    }

    SmallEconomy lost;
    lost.Level = 9;
    lost.UpdateXP(50);
    EXPECT_EQ(std::pair(lost.XP, lost.complaints), std::pair(std::int64_t(0), 1));
}

TEST(LedgerTest, SpendingEarnsXPEvenBeyondTheBalanceButNeverOverflows) {
    const struct {
        float rate;
        std::int64_t delta, coins, xp;
    } cases[] = {{2.5f, -1000, 0, 400},
                 {0, -30, 70, 0},
                 {2.5f, 50, 150, 0},
                 {2.5f, Saturate::Smallest, 0, INT32_MAX},
                 {1, -16'777'217, 0, 16'777'216}, // rounded to a float
                 {1, Saturate::Largest, Saturate::Largest, 0}};
    for (const auto& c : cases) {
        SmallEconomy player;
        player.Level = 4, player.RegularCurrency = 100, player.coinsPerXP = c.rate;
        EXPECT_EQ(player.AppendRegularCurrency(c.delta), c.coins);
        EXPECT_EQ(player.XP, c.xp);
    }
}

TEST(LedgerTest, FragmentsBecomeGemsAtARisingPriceUpToTheCap) {
    // The price of a gem depends on `lifeTime`, the number of gems that the player has ever had. If this is 0, it is not known, and the
    // `gems` that he has now count instead.
    const struct {
        std::int64_t gems, lifeTime, gain;
        float laterPrice;
        std::int64_t newGems, newLifeTime, left;
    } cases[] = {{3, 10, 250, 1000, 5, 12, 50}, {3, 10, 1350, 1000, 6, 13, 150}, {11, 0, 300, 1000, 12, 12, 200},
                 {19, 1, 350, 1000, 20, 2, 50}, {25, 1, 350, 1000, 25, 1, 50},   {3, 12, 500, 0, 3, 12, 500}};
    for (const auto& c : cases) {
        SmallEconomy player;
        player.PremiumCurrency = c.gems, player.LifeTimePremiumCurrency = c.lifeTime, player.laterPrice = c.laterPrice;
        player.UpdateLoyaltyFragments(c.gain);
        EXPECT_EQ(std::tuple(player.PremiumCurrency, player.LifeTimePremiumCurrency, player.LoyaltyFragments),
                  std::tuple(c.newGems, c.newLifeTime, c.left));
    }
}

TEST(LedgerTest, OnlyEligibleBetsBelowTheCapEarnFragments) {
    SmallEconomy player;
    player.CoinsSpendingToLoyaltyFragments(-79, true);
    player.CoinsSpendingToLoyaltyFragments(500, false);
    player.PremiumCurrency = 20;
    player.CoinsSpendingToLoyaltyFragments(500, true);
    EXPECT_EQ(player.LoyaltyFragments, 7);
}

}
}
