#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// The offers, the sale and the upsell campaigns that the player has.
class StoreState : public StandingShare<StoreShare> {
private:
    void TakeRefusedPayload(const FetchPlayerServiceResponse& reply) override;
    void TakePurchaseReply(const StoreReply& reply) override;
};

}
