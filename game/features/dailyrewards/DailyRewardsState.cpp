#include "game/features/dailyrewards/DailyRewardsState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(DailyRewardsState)

// The reply replaces all but the rewards themselves.
void DailyRewardsState::TakePurchaseReply(const StoreReply& reply) {
    const auto share = reply.Shares.As<DailyRewardsShare>();
    share->DailyRewards = std::move(Records().DailyRewards);
    Records() = *share;
}

}
