#include "game/features/store/StoreState.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(StoreState)

// Takes the store's offers and sales, and the VIP status, even from a reply whose balances may be out of date. The player would otherwise
// see old offers until the lobby fetches his data again.
void StoreState::TakeEssentials(const FetchPlayerServiceResponse& reply) {
    Records() = *reply.Slices.As<StoreSlice>();
    if (reply.VIPStatusTO) CorvaneEngine::PlayerStats()->SetVIPStatusTO(reply.VIPStatusTO);
}

void StoreState::TakePurchaseReply(const StoreReply& reply) {
    const auto slice = reply.Slices.As<StoreSlice>();
    Records().StoreOffers = slice->StoreOffers;
    Records().StoreSale = slice->StoreSale;
    Records().LastPurchase = slice->LastPurchase;
}

}
