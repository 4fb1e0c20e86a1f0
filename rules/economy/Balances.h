#pragma once
#include <cstdint>
#include <string>

namespace Com::Velquor::Rules {

// The player's balances. Client and backend each keep their own count of them.
struct Balances {
    std::int64_t XP = 0; // gathered toward the next level
    int Level = 0;
    std::int64_t RegularCurrency = 0;         // coins
    std::int64_t PremiumCurrency = 0;         // gems
    std::int64_t LifeTimePremiumCurrency = 0; // all gems ever received; the price of the next one depends on it (`GemBand`)
    std::int64_t LoyaltyFragments = 0;        // buy gems
    std::int64_t InvitationalBalance = 0;
};

struct LevelStep {
    int PlayerLevel = 0;
    std::string NextLevelId; // empty at the highest level
    int XPRequired = 0;      // to reach this level from the one below
};

// The price of the next gem in loyalty fragments, for a player who has received at least `MinGem` and at most `MaxGem` gems so far.
struct GemBand {
    bool Contains(std::int64_t gems) const { return MinGem <= gems && gems <= MaxGem; }

    std::int64_t MinGem = 0, MaxGem = 0;
    std::int64_t LoyaltyFragmentsRequired = 0;
};

}
