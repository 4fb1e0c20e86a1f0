#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// The offers, the sale and the upsell campaigns that the player has.
class StoreState : public StandingShare<StoreShare> {
private:
    // The backend sells by what it has told last, though the rest of that record came too late.
    void TakeRefusedPayload(const FetchPlayerServiceResponse& reply) override { Records() = *reply.Shares.As<StoreShare>(); }
    void TakePurchaseReply(const StoreReply& reply) override;
};

}
