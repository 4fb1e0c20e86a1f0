#pragma once
#include "backend/Call.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "rules/economy/Ledger.h"

namespace Com::Velquor::Server {

// All that the calling player owns, counted as the client counts it: `Account(call).Grant(rewards)`. It lasts no longer than the call.
class Account : public Rules::Ledger {
public:
    explicit Account(Call& call);

    Corvane::PlayerStatsTO& Stats() const { return *stats; }
    // A copy for a reply whose record replaces the client's: it has his secret, which the stored one lacks.
    Ptr<Corvane::PlayerStatsTO> RecordForClient() const;
    Ptr<Corvane::VIPStatusTO> VipStatus() const;
    int VipLevel() const; // 0 without a tier
    // Ends a VIP period that is over. Only for a reply by which the client replaces its whole record: both sides cap his gems by his tier.
    void TurnVipPeriod();
    const Rules::LevelStep* FindLevel(int level) const override;

    // A bet or a bought feature: XP, levels and their rewards, then the coins, then the fragments. The caller sees to it that he can pay.
    void Bet(std::int64_t coins, bool earnsFragments);
    void Win(std::int64_t coins) { AppendRegularCurrency(coins); }
    // One that he has won, for his profile.
    void CountJackpot(std::int64_t coins);

    // Items of any kind, by their ids. These throw for an item that nobody knows, so that no reward is lost unseen.
    void Grant(const List<Ptr<Pelmont::StorageItemSTO>>& rewards);
    void Grant(const std::string& itemId, std::int64_t amount);
    std::int64_t Holds(const std::string& itemId) const;
    // Takes a price; coins earn XP as they go. Refuses when he has too little, as only a device that is behind asks.
    void Charge(const std::string& itemId, std::int64_t amount);

    // Nothing for an item that is not one of the balances.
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

// Takes the items of a feature into its own documents. The balances need none, and neither does a row of EconomyItems that is only counted.
struct ItemKeeper : Registered<ItemKeeper> {
    struct Set {
        bool (*keeps)(Call&, const std::string& itemId);
        std::int64_t (*count)(Call&, const std::string& itemId);
        void (*add)(Call&, const std::string& itemId, std::int64_t amount); // a price is negative
    };
    explicit ItemKeeper(Set set) : set(set) {}

    Set set;
};

// A player's standing in the VIP programme. He has the tier that the points of this period reach, or those of the one before.
struct VipPoints {
    std::int64_t Points = 0, FormerPoints = 0;
    std::int64_t PeriodEnd = 0;  // 0 before his first
    std::int64_t NextPoints = 0; // that came after its end, until his client hears of the new one

    FIELDS(VipPoints, void, Points, FormerPoints, PeriodEnd, NextPoints)
};

// The most that one jackpot has paid the player, for his profile.
struct BiggestJackpot {
    std::int64_t Coins = 0;

    FIELDS(BiggestJackpot, void, Coins)
};

// The version of the terms that the player accepted last; empty when there is none.
struct AcceptedTerms {
    std::string Version;

    FIELDS(AcceptedTerms, void, Version)
};

// Fills a feature's share of the payload that creation, fetch and sync answer, such as the spin to resume:
//
//     const PlayerPayloadHook lastSpin([](Call& call, Corvane::FetchPlayerServiceResponse& payload) { payload.Shares.Add(...); });
struct PlayerPayloadHook : Registered<PlayerPayloadHook> {
    using Fill = void (*)(Call&, Corvane::FetchPlayerServiceResponse&);
    explicit PlayerPayloadHook(Fill fill) : fill(fill) {}
    Fill fill;
};

}
