#pragma once
#include "game/features/store/Store.backend.h"

// The store's own sums: sales, the VIP's bonus, upsells and wheels.
namespace Com::Velquor::Server {

// Whether he has yet to buy his first pack of coins, which is welcomed with a sale and a wheel. Other things that he pays for end neither.
bool IsNewToCoins(Call& call);
// The first that came, and what he had ordered before that: then he was promised the wheel, too.
bool IsFirstPurchase(Call& call, const Purchase& purchase);
void CountPayment(Call& call, const Purchase& purchase);
// What the player is to be told now. The store remembers it for his orders.
Corvane::StoreShare TellStoreTerms(Call& call);
// The coins of the purchase, before its kind has its say: what he was shown when he ordered it, however late its receipt comes.
void ApplyStoreTerms(Call& call, Purchase& purchase);
// And after that.
void SpinFirstPurchaseWheel(Call& call, Purchase& purchase);

}
