#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/dailyrewards/DailyRewardsRecords.h"

namespace Com::Velquor::Corvane {

// Stores when the player's daily rewards are ready, and his multipliers.
class DailyRewardsState : public FeatureStateOf<DailyRewardsSlice> {
    void TakePurchaseReply(const StoreReply& reply) override;
};

}
