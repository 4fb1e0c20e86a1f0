#include "game/features/dailyrewards/DailyRewardsState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(DailyRewardsState)

// Replaces everything except the list of rewards, which the reply to a purchase doesn't have.
void DailyRewardsState::TakePurchaseReply(const StoreReply& reply) {
    const auto slice = reply.Slices.As<DailyRewardsSlice>();
    slice->DailyRewards = std::move(Records().DailyRewards);
    Records() = *slice;
}

}
