#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor::Corvane {

// The player's offers, the current sale, and the products that he can buy several times in a row, with more coins each time
// (`OfferUpSell`).
class StoreState : public FeatureStateOf<StoreSlice> {
private:
    void TakeEssentials(const FetchPlayerServiceResponse& reply) override;
    void TakePurchaseReply(const StoreReply& reply) override;
};

}
