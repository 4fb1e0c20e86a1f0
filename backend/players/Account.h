#pragma once
#include "backend/Call.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "rules/economy/Ledger.h"

namespace Com::Velquor::Server {

// The calling player's money, counted as the client counts it: `Account(call).Bet(1000, true)`. It lasts no longer than the call.
class Account : public Rules::Ledger {
public:
    explicit Account(Call& call);

    Corvane::PlayerStatsTO& Stats() const { return *stats; }
    Ptr<Corvane::VIPStatusTO> VipStatus() const;
    const Rules::LevelStep* FindLevel(int level) const override;

    // A bet or a bought feature: XP, levels and their rewards, then the coins, then the fragments. It is never refused: coins stop at 0.
    void Bet(std::int64_t coins, bool earnsFragments);
    void Win(std::int64_t coins) { AppendRegularCurrency(coins); }
    // Any economy item by its id; a cost is negative. False, and nothing changes, when the item is not one of the balances.
    bool Credit(const std::string& itemId, std::int64_t amount);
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

    Call& call;
    Ptr<Corvane::PlayerStatsTO> stats;
};

// What the backend keeps of a player's standing in the VIP programme.
struct VipPoints {
    std::int64_t Points = 0;

    FIELDS(VipPoints, void, Points)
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
//     const PlayerPayloadHook lastSpin([](Call& call, Corvane::FetchPlayerServiceResponse& payload) { payload.LastSpinSTO = ...; });
struct PlayerPayloadHook : Registered<PlayerPayloadHook> {
    using Fill = void (*)(Call&, Corvane::FetchPlayerServiceResponse&);
    explicit PlayerPayloadHook(Fill fill) : fill(fill) {}
    Fill fill;
};

}
