#pragma once
#include "rules/economy/Balances.h"

namespace Com::Velquor::Rules {

// The arithmetic of the player's balances. Requests don't carry balances, so client and backend both use this class, to arrive at exactly
// the same numbers.
class Ledger {
public:
    enum class Holding { Coins, Gems, InvitationalChips, XP, LoyaltyFragments };

    static std::int64_t Balances::*BalanceOf(Holding holding);

    virtual ~Ledger() = default;

    // The Append functions change a balance, which never goes below 0, and return the new one. If coins are spent, the player first gets
    // the XP for them, and with it perhaps a new level and its rewards.
    std::int64_t AppendRegularCurrency(std::int64_t delta);
    std::int64_t AppendPremiumCurrency(std::int64_t delta) { return Append(Holding::Gems, delta); }
    std::int64_t AppendInvitationalCurrency(std::int64_t delta) { return Append(Holding::InvitationalChips, delta); }
    void UpdateXP(std::int64_t xpGained);
    // Adds loyalty fragments. As soon as there are enough of them for the price of a gem, they are exchanged for one. If the player already
    // has as many gems as he may, he loses these fragments.
    void UpdateLoyaltyFragments(std::int64_t amount);
    void CoinsSpendingToLoyaltyFragments(std::int64_t amount, bool isEligibleToEarn);
    void Add(Holding holding, std::int64_t amount);
    // How many loyalty fragments the next gem costs a player who has received `lifeTimeGems` gems so far.
    std::int64_t GemPrice(std::int64_t lifeTimeGems) const;

protected:
    virtual Balances& Wallet() = 0;

    // The next three functions return null if the configuration has no such row.
    virtual const LevelStep* FindLevel(int level) const = 0;
    virtual const LevelStep* FindLevelById(const std::string& id) const = 0;
    virtual const GemBand* FindGemBand(std::int64_t lifeTimeGems) const = 0;
    virtual float CoinsPerXP() const = 0;
    virtual float CoinsPerFragment() const = 0;
    virtual float FragmentsPerGemOutsideBands() const = 0;
    virtual std::int64_t GemCap() const = 0;

    // Called when spent coins earn XP or fragments. An override must call `Add` in the end.
    virtual void Earn(Holding holding, std::int64_t amount) { Add(holding, amount); }
    // Called when the player reaches a level, to pay its rewards. `Wallet` already has the new level, but its XP only changes afterwards.
    virtual void OnLevelReached(const LevelStep& level) = 0;
    // Called after a balance has changed. The number is what was added, or negative if something was taken away. This may be more than
    // there was, as no balance falls below 0. For `LoyaltyFragments`, the number is the new balance, as some of the fragments that were
    // added may have been exchanged for gems.
    virtual void OnChanged(Holding, std::int64_t) {}
    virtual void OnUnknownLevel(int level) = 0;

private:
    std::int64_t Append(Holding holding, std::int64_t delta);
};

}
