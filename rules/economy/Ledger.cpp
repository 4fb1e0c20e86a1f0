#include "rules/economy/Ledger.h"
#include "engine/core/values/Saturate.h"

#include <algorithm>

namespace Com::Velquor::Rules {

namespace {

// How much XP, or how many loyalty fragments, spent coins earn. Don't change how this rounds: clients of earlier versions would then arrive
// at other balances than the backend.
int PointsFor(std::int64_t coins, float coinsPerPoint) { return Saturate::ToInt(std::fabs(static_cast<float>(coins)) / coinsPerPoint); }

}

std::int64_t Balances::*Ledger::BalanceOf(Holding holding) {
    switch (holding) {
    case Holding::Coins: return &Balances::RegularCurrency;
    case Holding::Gems: return &Balances::PremiumCurrency;
    case Holding::InvitationalChips: return &Balances::InvitationalBalance;
    case Holding::XP: return &Balances::XP;
    default: return &Balances::LoyaltyFragments;
    }
}

std::int64_t Ledger::Append(Holding holding, std::int64_t delta) {
    const auto balance = BalanceOf(holding);
    if (delta != 0) {
        Wallet().*balance = std::max<std::int64_t>(Saturate::Add(Wallet().*balance, delta), 0);
        OnChanged(holding, delta);
    }
    return Wallet().*balance;
}

std::int64_t Ledger::AppendRegularCurrency(std::int64_t delta) {
    if (delta < 0 && CoinsPerXP() > 0) Earn(Holding::XP, PointsFor(delta, CoinsPerXP()));
    return Append(Holding::Coins, delta);
}

void Ledger::UpdateXP(std::int64_t xpGained) {
    const LevelStep* current = FindLevel(Wallet().Level);
    if (!current) return OnUnknownLevel(Wallet().Level);

    const auto above = [this](const LevelStep& level) { return level.NextLevelId.empty() ? nullptr : FindLevelById(level.NextLevelId); };
    const LevelStep* next = above(*current);
    std::int64_t xp = Saturate::Add(next ? std::min<std::int64_t>(Wallet().XP, next->XPRequired) : Wallet().XP, xpGained);
    for (; next && xp >= next->XPRequired; next = above(*next)) {
        Wallet().Level = next->PlayerLevel;
        OnLevelReached(*next);
        xp = Saturate::Subtract(xp, next->XPRequired);
    }
    Wallet().XP = xp;
    OnChanged(Holding::XP, xpGained);
}

std::int64_t Ledger::GemPrice(std::int64_t lifeTimeGems) const {
    const GemBand* band = FindGemBand(lifeTimeGems);
    return band ? band->LoyaltyFragmentsRequired : Saturate::ToLong(FragmentsPerGemOutsideBands());
}

void Ledger::UpdateLoyaltyFragments(std::int64_t amount) {
    if (Wallet().LifeTimePremiumCurrency <= 0) Wallet().LifeTimePremiumCurrency = Wallet().PremiumCurrency;

    const std::int64_t lifeTime = Wallet().LifeTimePremiumCurrency;
    std::int64_t total = Saturate::Add(Wallet().LoyaltyFragments, amount), earned = 0;
    for (std::int64_t price = GemPrice(lifeTime); price > 0 && total >= price; price = GemPrice(Saturate::Add(lifeTime, ++earned)))
        total -= price;

    if (earned > 0) {
        earned = std::clamp<std::int64_t>(Saturate::Subtract(GemCap(), Wallet().PremiumCurrency), 0, earned);
        AppendPremiumCurrency(earned);
        Wallet().LifeTimePremiumCurrency = std::max<std::int64_t>(Saturate::Add(lifeTime, earned), 0);
    }
    Wallet().LoyaltyFragments = total;
    OnChanged(Holding::LoyaltyFragments, total);
}

void Ledger::CoinsSpendingToLoyaltyFragments(std::int64_t amount, bool isEligibleToEarn) {
    if (isEligibleToEarn && Wallet().PremiumCurrency < GemCap() && CoinsPerFragment() > 0)
        Earn(Holding::LoyaltyFragments, PointsFor(amount, CoinsPerFragment()));
}

void Ledger::Add(Holding holding, std::int64_t amount) {
    switch (holding) {
    case Holding::Coins: AppendRegularCurrency(amount); break;
    case Holding::Gems: AppendPremiumCurrency(amount); break;
    case Holding::InvitationalChips: AppendInvitationalCurrency(amount); break;
    case Holding::XP: UpdateXP(amount); break;
    case Holding::LoyaltyFragments: UpdateLoyaltyFragments(amount); break;
    }
}

}
