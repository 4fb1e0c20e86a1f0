#include "game/features/store/StoreState.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(StoreState)

// The store's records are taken even if the player's isn't, because the backend sells by what it has told last.
void StoreState::TakeRefusedPayload(const FetchPlayerServiceResponse& reply) {
    Records() = *reply.Shares.As<StoreShare>();
    if (reply.VIPStatusTO) CorvaneEngine::PlayerStats()->SetVIPStatusTO(reply.VIPStatusTO);
}

void StoreState::TakePurchaseReply(const StoreReply& reply) {
    const auto share = reply.Shares.As<StoreShare>();
    Records().StoreOffers = share->StoreOffers;
    Records().StoreSale = share->StoreSale;
    Records().LastPurchase = share->LastPurchase;
}

}
