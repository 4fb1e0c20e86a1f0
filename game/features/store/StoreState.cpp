#include "game/features/store/StoreState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(StoreState)

void StoreState::TakePurchaseReply(const StoreReply& reply) {
    const auto share = reply.Shares.As<StoreShare>();
    Records().StoreOffers = share->StoreOffers;
    Records().StoreSale = share->StoreSale;
}

}
