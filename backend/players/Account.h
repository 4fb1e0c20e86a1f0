#pragma once
#include "backend/Call.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "rules/economy/Ledger.h"

namespace Com::Velquor::Server {

// All that the calling player owns, counted as the client counts it: `Account(call).Grant(rewards)`. It must not outlive the call.
class Account : public Rules::Ledger {
public:
    explicit Account(Call& call);

    Corvane::PlayerStatsTO& Stats() const { return *stats; }
    // A copy of `Stats` for a reply that replaces the client's record. It also has the player's secret, which `Stats` lacks.
    Ptr<Corvane::PlayerStatsTO> RecordForClient() const;
    Ptr<Corvane::VIPStatusTO> VipStatus() const;
    int VipLevel() const; // 0 without a tier
    // Begins a new VIP period if the present one is over. As this can change how many gems the player may own, call it only for a reply
    // that replaces the client's whole record of him.
    void TurnVipPeriod();
    const Rules::LevelStep* FindLevel(int level) const override;

    // Books a bet or a bought feature: adds XP, with the levels and their rewards, then takes the coins, then adds loyalty fragments. The
    // caller must make sure that the player can pay.
    void Bet(std::int64_t coins, bool earnsFragments);
    void Win(std::int64_t coins) { AppendRegularCurrency(coins); }
    // Counts a jackpot that the player has won, for his profile.
    void CountJackpot(std::int64_t coins);

    // Items of any kind, by their ids. These functions throw for an unknown item, so that no reward gets lost unnoticed.
    void Grant(const List<Ptr<Pelmont::StorageItemSTO>>& rewards);
    void Grant(const std::string& itemId, std::int64_t amount);
    std::int64_t Holds(const std::string& itemId) const;
    // Takes a price; paying coins earns XP. If the player has too little, it calls `RefuseDeviceBehind`, as a client only asks for this if
    // it has missed what another device has spent.
    void Charge(const std::string& itemId, std::int64_t amount);

    // Which balance the item is, such as coins or gems. Empty for any other item.
    std::optional<Holding> HoldingOf(const std::string& itemId) const;

private:
    Rules::Balances& Wallet() override { return *stats; }
    const Rules::LevelStep* FindLevelById(const std::string& id) const override;
    const Rules::GemBand* FindGemBand(std::int64_t lifeTimeGems) const override;
    float CoinsPerXP() const override { return Rate("XPCoinsConversion"); }
    float CoinsPerFragment() const override { return Rate("LoyaltyFragmentsCoinsConversion"); }
    float FragmentsPerGemOutsideBands() const override { return Rate("GemLoyaltyFragmentsConversion"); }
    std::int64_t GemCap() const override;
    void OnLevelReached(const Rules::LevelStep& level) override;
    void OnUnknownLevel(int level) override;

    float Rate(const std::string& setting) const;
    Ptr<Corvane::VIPTierVO> VipTier() const;
    Ptr<Corvane::VIPTierVO> TierReachedBy(std::int64_t points) const;

    Call& call;
    Ptr<Corvane::PlayerStatsTO> stats;
};

// Lets a feature keep its items in its own documents. Not needed for coins, gems and other balances, nor for items that are only counted:
// for those, a row of EconomyItems is enough.
struct ItemKeeper : Registered<ItemKeeper> {
    struct Set {
        bool (*keeps)(Call&, const std::string& itemId);
        std::int64_t (*count)(Call&, const std::string& itemId);
        void (*add)(Call&, const std::string& itemId, std::int64_t amount); // negative to take some away
    };
    explicit ItemKeeper(Set set) : set(set) {}

    Set set;
};

// The player's points in the VIP programme, in the present period and in the one before. The higher number decides on his tier.
struct VipPoints {
    std::int64_t Points = 0, FormerPoints = 0;
    std::int64_t PeriodEnd = 0;  // 0 before his first period
    std::int64_t NextPoints = 0; // earned after `PeriodEnd`, until `TurnVipPeriod` begins the next period

    FIELDS(VipPoints, void, Points, FormerPoints, PeriodEnd, NextPoints)
};

struct BiggestJackpot {
    std::int64_t Coins = 0;

    FIELDS(BiggestJackpot, void, Coins)
};

struct AcceptedTerms {
    std::string Version;

    FIELDS(AcceptedTerms, void, Version)
};

// Adds a feature's slice to what a client gets when it creates, fetches or syncs its player, such as the spin to resume:
//
//     const PlayerPayloadHook lastSpin([](Call& call, Corvane::FetchPlayerServiceResponse& payload) { payload.Slices.Add(...); });
struct PlayerPayloadHook : Registered<PlayerPayloadHook> {
    using Fill = void (*)(Call&, Corvane::FetchPlayerServiceResponse&);
    explicit PlayerPayloadHook(Fill fill) : fill(fill) {}
    Fill fill;
};

}
