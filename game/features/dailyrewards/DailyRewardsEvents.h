#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/dailyrewards/DailyRewardsRecords.h"
#include "game/hud/rewards/Payout.h"

#include <optional>

namespace Com::Velquor::Corvane {

// An event while a reward is being collected. `OnCollectRewardRequestFailed` comes as a plain `BaseGameEvent`.
struct DailyRewardsManagerEvent : BaseGameEvent {
    static constexpr const char* OnCollectRewardRequest = "DailyRewardsManagerEvent.OnCollectRewardRequest";
    static constexpr const char* OnCollectRewardRequestSuccess = "DailyRewardsManagerEvent.OnCollectRewardRequestSuccess";
    static constexpr const char* OnCollectRewardRequestFailed = "DailyRewardsManagerEvent.OnCollectRewardRequestFailed";
    // Sent when the wheel or the login bonus has been shown to the end.
    static constexpr const char* OnWheelSpinsCompleted = "DailyRewardsManagerEvent.OnWheelSpinsCompleted";

    explicit DailyRewardsManagerEvent(std::string_view eventType, std::string rewardId = {}, std::int64_t reward = 0,
                                      std::string wheelVoId = {}, std::int64_t multiplier = 1, Ptr<VIPStatusTO> vipStatus = {},
                                      Ptr<Backend::DailyLoginBonusTO> loginBonus = {}, std::optional<Payout> payout = {})
        : BaseGameEvent(eventType), RewardId(std::move(rewardId)), WheelVoId(std::move(wheelVoId)), Reward(reward),
          RewardMultiplier(multiplier), VipStatusTo(std::move(vipStatus)), DailyLoginBonusTO(std::move(loginBonus)),
          payout(std::move(payout)) {}

    std::int64_t TotalReward() const { return Saturate::Multiply(Reward, RewardMultiplier); }
    bool IsLoginBonus() const { return DailyLoginBonusTO && DailyLoginBonusTO->RewardAmount > 0; }

    std::string RewardId, WheelVoId;
    std::int64_t Reward, RewardMultiplier;
    Ptr<VIPStatusTO> VipStatusTo;
    Ptr<Backend::DailyLoginBonusTO> DailyLoginBonusTO;
    // The collected reward; not set if collecting has failed. The player already owns the coins, but the coin counter shows them only when
    // `Fly` is called, or when no copy of this object is left.
    std::optional<Payout> payout;
};

// Sent between the parts of the daily rewards' window: a multiplier has been bought or has ended, or the player wants it explained.
struct DailyRewardsMultiplierEvent : BaseGameEvent {
    // Lights up the multiplier at `Index`, and after it the next ones, up to the player's current multiplier.
    static constexpr const char* OnUpdatePurchasedMultipliers = "DailyRewardsMultiplierEvent.OnUpdatePurchasedMultipliers";
    static constexpr const char* OnPurchasedMultiplierExpired = "DailyRewardsMultiplierEvent.OnPurchasedMultiplierExpired";
    static constexpr const char* OnFreeMultiplierExpired = "DailyRewardsMultiplierEvent.OnFreeMultiplierExpired";
    static constexpr const char* OnTooltipRequest = "DailyRewardsMultiplierEvent.OnTooltipRequest";

    explicit DailyRewardsMultiplierEvent(std::string_view eventType, int index = -1) : BaseGameEvent(eventType), Index(index) {}

    int Index;
};

}
