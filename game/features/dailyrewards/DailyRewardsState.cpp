#include "game/features/dailyrewards/DailyRewardsState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(DailyRewardsState)

// The reply to a purchase has no list of rewards, so keep that, and replace all else.
void DailyRewardsState::TakePurchaseReply(const StoreReply& reply) {
    const auto share = reply.Shares.As<DailyRewardsShare>();
    share->DailyRewards = std::move(Records().DailyRewards);
    Records() = *share;
}

}
