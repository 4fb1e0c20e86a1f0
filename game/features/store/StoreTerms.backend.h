#pragma once
#include "game/features/store/Store.backend.h"

// How many coins the store pays: sales, the VIP bonus, chains of purchases and wheels.
namespace Com::Velquor::Server {

// Whether the player hasn't bought coins yet. His first such purchase brings a sale and a bonus wheel. Other products don't count.
bool IsNewToCoins(Call& call);
// Whether this is the player's first purchase of coins, or was ordered before the first one was delivered: then he was promised the wheel,
// too.
bool IsFirstPurchase(Call& call, const Purchase& purchase);
void CountPayment(Call& call, const Purchase& purchase);
// The sale, the offers and the chains of purchases that the player has now.
Corvane::StoreShare TellStoreTerms(Call& call);
// The terms that applied at `time`. Needed for free products, and for orders from earlier versions, whose receipts don't contain the terms.
Corvane::ShownTerms TermsAt(Call& call, const Corvane::StoreProductVO& product, std::int64_t time);
// Sets the reply's coins to what the player was shown. `ProductKind::Set::deliver` may change them after this.
void ApplyStoreTerms(Call& call, Purchase& purchase);
// Call this after `ProductKind::Set::deliver`.
void SpinFirstPurchaseWheel(Call& call, Purchase& purchase);

}
