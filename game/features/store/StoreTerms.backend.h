#pragma once
#include "game/features/store/Store.backend.h"

// Works out how many coins a purchase brings. Sales, the VIP bonus and bonus wheels add to them. So do offers that the player gets only
// right after another purchase.
namespace Com::Velquor::Server {

// Whether the player has never bought coins. His first such purchase brings a sale and a bonus wheel.
bool IsNewToCoins(Call& call);
// Whether this is the player's first purchase of coins, which brings a bonus wheel. An older order that is delivered later also counts as
// the first, as the store had promised him the wheel for it, too.
bool IsFirstPurchase(Call& call, const Purchase& purchase);
void CountPayment(Call& call, const Purchase& purchase);
// What the store offers this player now: the sale, special offers, and what it offers him right after a purchase.
Corvane::StoreSlice TellStoreTerms(Call& call);
// The sale and the bonuses that the store showed the player for this product at `time`. Needed if the receipt doesn't say them: for free
// products, and for orders from other versions.
Corvane::ShownTerms TermsAt(Call& call, const Corvane::StoreProductVO& product, std::int64_t time);
// Sets the reply's coins to what the player was shown. Call this before `ProductKind::Set::deliver`, which may change them.
void ApplyStoreTerms(Call& call, Purchase& purchase);
// If this is the player's first purchase of coins, spins its bonus wheel, which multiplies them. Call it after `ProductKind::Set::deliver`,
// which may still change the coins.
void SpinFirstPurchaseWheel(Call& call, Purchase& purchase);

}
