#include "game/features/store/StoreState.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(StoreState)

// Takes the store's offers and sales even from a reply whose other data the game ignores as outdated. For a purchase, the backend gives
// what its latest offers say, so the player must see those.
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
