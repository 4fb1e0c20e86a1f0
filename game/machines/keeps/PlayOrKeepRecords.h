#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/casino/services/BaseSlotDataSTO.h"

#include <array>

namespace Com::Velquor::Corvane::Backend {

// The tiers of the bonus game. Requests and replies contain these names.
ENUM(BonusTier, None, Bronze, Silver, Gold, Platinum)

// How many symbols the player must collect for each tier's bonus game. The numbers rise from Bronze to Platinum.
struct TierTargets {
    static constexpr std::array Tiers{BonusTier::Bronze, BonusTier::Silver, BonusTier::Gold, BonusTier::Platinum};

    // Reads the tiers' targets from the machine's settings: `read` gets the name of a setting, and must return its number.
    template <class ReadNumber> explicit TierTargets(ReadNumber read) {
        for (const BonusTier tier : Tiers) targets[int(tier) - 1] = read(std::string(NameOf(tier)) + "TargetNumber");
    }

    // The highest tier that `count` symbols reach.
    BonusTier Reached(int count) const {
        return BonusTier(std::ranges::count_if(targets, [&](int target) { return count >= target; }));
    }
    // How many symbols the player must collect for the tier. Without a tier (`None`), he collects for `Bronze`.
    int Of(BonusTier tier) const { return targets[std::max(int(tier), 1) - 1]; }
    // The tier for which a player with `count` symbols collects: the lowest that he hasn't reached, or in the end `Platinum`.
    BonusTier Next(int count) const { return std::min(BonusTier(int(Reached(count)) + 1), BonusTier::Platinum); }

private:
    std::array<int, Tiers.size()> targets;
};

// The names that each play-or-keep machine has for its own symbols and for analytics. On such a machine, the player collects symbols, and
// then plays a bonus game with them or keeps them for a better one.
struct CollectWords {
    const char *symbol, *bonusSymbol; // the settings that name the symbol to collect, in the base game and in the bonus game
    const char* extraSpinSymbol;      // the id of the symbol that adds spins
    const char* analyticsPrefix;
};

// The record of a play-or-keep machine: how many symbols the player has collected, and the bonus game that he can play for them.
struct PlayOrKeepSlotDataSTO : BaseSlotDataSTO {
    struct Collection {
        int count, target, bonusCount;
    };

    int RemainingBonusGameSpins = 0, AwardedExtraBonusSpins = 0;
    std::string BonusGameType;
    bool IsBonusSpin = false;
    int BonusGameMultiplier = 1;
    // What the whole bonus game has won; 0 before its last spin.
    std::int64_t BonusGameReward = 0;

    std::int64_t AllWinnings() const override { return Saturate::Add(BaseSlotDataSTO::AllWinnings(), BonusGameReward); }
    virtual Collection Collected() const = 0;
    virtual void SetCollected(const Collection& now) = 0;
    virtual CollectWords Words() const = 0;
    SpinRun Run() const override { return {BonusGameReward > 0 ? 0 : RemainingBonusGameSpins, IsBonusSpin}; }
    BonusTier BonusGameTypeEnum() const { return MiscUtils::TryParseEnum<BonusTier>(BonusGameType); }

    FIELDS(PlayOrKeepSlotDataSTO, BaseSlotDataSTO, RemainingBonusGameSpins, AwardedExtraBonusSpins, BonusGameType, IsBonusSpin,
           BonusGameMultiplier, BonusGameReward)
};

}

namespace Com::Velquor::Corvane {

// What `SymbolCount` collected symbols pay in the bonus game of each tier.
struct BonusGamePayVO : BaseValueObject {
    int Index = 0, SymbolCount = 0;
    std::int64_t BronzePay = 0, SilverPay = 0, GoldPay = 0, PlatinumPay = 0;

    std::int64_t PayOf(Backend::BonusTier tier) const {
        return std::array{std::int64_t(0), BronzePay, SilverPay, GoldPay, PlatinumPay}.at(int(tier));
    }

    FIELDS(BonusGamePayVO, BaseValueObject, Index, SymbolCount, BronzePay, SilverPay, GoldPay, PlatinumPay)
};

}
