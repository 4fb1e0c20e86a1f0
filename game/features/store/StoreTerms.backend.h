#pragma once
#include "game/features/store/Store.backend.h"

// The store's own sums: sales, the VIP's bonus, upsells and wheels.
namespace Com::Velquor::Server {

// Whether he has yet to buy his first pack of coins, which is welcomed with a sale and a wheel. Other things that he pays for end neither.
bool IsNewToCoins(Call& call);
// The first that came, and what he had ordered before that: then he was promised the wheel, too.
bool IsFirstPurchase(Call& call, const Purchase& purchase);
void CountPayment(Call& call, const Purchase& purchase);
// What the player is to be told now.
Corvane::StoreShare TellStoreTerms(Call& call);
// For a free product, and for an order of an earlier version, whose receipt doesn't say what he was shown: the sale of that time.
Corvane::ShownTerms TermsAt(Call& call, const Corvane::StoreProductVO& product, std::int64_t time);
// The coins that he was shown for the product, before its kind has its say.
void ApplyStoreTerms(Call& call, Purchase& purchase);
// And after that.
void SpinFirstPurchaseWheel(Call& call, Purchase& purchase);

}
