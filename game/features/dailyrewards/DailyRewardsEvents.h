#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/dailyrewards/DailyRewardsRecords.h"
#include "game/hud/rewards/Payout.h"

#include <optional>

namespace Com::Velquor::Corvane {

// A step in the collecting of a reward. That of a failure is a plain event.
struct DailyRewardsManagerEvent : BaseGameEvent {
    static constexpr const char* OnCollectRewardRequest = "DailyRewardsManagerEvent.OnCollectRewardRequest";
    static constexpr const char* OnCollectRewardRequestSuccess = "DailyRewardsManagerEvent.OnCollectRewardRequestSuccess";
    static constexpr const char* OnCollectRewardRequestFailed = "DailyRewardsManagerEvent.OnCollectRewardRequestFailed";
    // A wheel or a login bonus has been shown to its end.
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
    // Set after a success. The coins are the player's by now; the view that shows them keeps the payout, and lets it fly.
    std::optional<Payout> payout;
};

// What the multipliers in the window tell each other.
struct DailyRewardsMultiplierEvent : BaseGameEvent {
    // The one of that index lights up, if the player has it.
    static constexpr const char* OnUpdatePurchasedMultipliers = "DailyRewardsMultiplierEvent.OnUpdatePurchasedMultipliers";
    static constexpr const char* OnPurchasedMultiplierExpired = "DailyRewardsMultiplierEvent.OnPurchasedMultiplierExpired";
    static constexpr const char* OnFreeMultiplierExpired = "DailyRewardsMultiplierEvent.OnFreeMultiplierExpired";
    static constexpr const char* OnTooltipRequest = "DailyRewardsMultiplierEvent.OnTooltipRequest";

    explicit DailyRewardsMultiplierEvent(std::string_view eventType, int index = -1) : BaseGameEvent(eventType), Index(index) {}

    int Index;
};

}
