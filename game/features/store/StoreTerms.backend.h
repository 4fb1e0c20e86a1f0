#pragma once
#include "game/features/store/Store.backend.h"

// The store's own sums: sales, the VIP's bonus, upsells and wheels.
namespace Com::Velquor::Server {

// What the player is to be told now. He is paid by the sale that he was told last.
Corvane::StoreShare TellStoreTerms(Call& call);
// The coins of the purchase, before its kind has its say.
void ApplyStoreTerms(Call& call, Purchase& purchase);
// And after that.
void SpinFirstPurchaseWheel(Call& call, Purchase& purchase);

}
