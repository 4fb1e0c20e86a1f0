#pragma once
#include "game/features/store/Store.backend.h"

// The store's own sums: sales, the VIP's bonus, upsells and wheels.
namespace Com::Velquor::Server {

// Whether he has yet to buy his first pack of coins, which is welcomed with a sale and a wheel. Other things that he pays for end neither.
bool IsNewToCoins(Call& call);
// Whether this is his first purchase, or was ordered before that came: then he was promised the wheel, too.
bool IsFirstPurchase(Call& call, const Purchase& purchase);
void CountPayment(Call& call, const Purchase& purchase);
// The store's terms for the player now.
Corvane::StoreShare TellStoreTerms(Call& call);
// The sale at `time`. It serves a free product, and an order of an earlier version, whose receipt doesn't say what he was shown.
Corvane::ShownTerms TermsAt(Call& call, const Corvane::StoreProductVO& product, std::int64_t time);
// Sets the coins that he was shown for the product. Its kind may change them afterwards.
void ApplyStoreTerms(Call& call, Purchase& purchase);
// Call this after the product's kind has had its say.
void SpinFirstPurchaseWheel(Call& call, Purchase& purchase);

}
