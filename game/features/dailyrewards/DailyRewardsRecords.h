#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/data/vip/VIPRecords.h"

// What client and backend both know of the daily rewards. Times are milliseconds since the Unix epoch.
namespace Com::Velquor::Corvane::Backend {

// A reward that comes back by the clock, and its tile. Only the backend reads its type and interval.
struct DailyRewardVO : BaseValueObject {
    // 0 for a level without a number.
    int VIPPointsForLevel(std::int64_t level) const { return Parse::Int(Text::Trim(Text::Split(VIPPoints, '&').At(level))).value_or(0); }

    int DisplayIndex = 0;
    std::string Title, RewardType;
    int CollectionIntervalMinutes = 0;
    std::string TileAssetID;
    std::string VIPPoints; // by VIP level, joined by "&"

    FIELDS(DailyRewardVO, BaseValueObject, DisplayIndex, Title, RewardType, CollectionIntervalMinutes, TileAssetID, VIPPoints)
};

// From this player level on, the backend puts so many times the coins into a chest.
struct DailyRewardsLevelMultiplierVO : BaseValueObject {
    std::int64_t Level = 0, Multiplier = 0;

    FIELDS(DailyRewardsLevelMultiplierVO, BaseValueObject, Level, Multiplier)
};

// When the player may next collect a reward.
struct DailyRewardTO {
    std::string RewardId;
    std::int64_t RewardTime = 0;
    std::string RewardDate;
    bool IsDailyLoginBonusReady = false; // the lobby collects it by itself once the date has come

    FIELDS(DailyRewardTO, void, RewardId, RewardTime, RewardDate, IsDailyLoginBonusReady)
};

// Part of the player's payload. The multiplier is the one that he has bought; the level is that of the free one.
struct DailyRewardsShare {
    List<Ptr<DailyRewardTO>> DailyRewards;
    std::int64_t DailyRewardsMultiplier = 0, DailyRewardsMultiplierEndTime = 0, LastWheelSpinTime = 0;
    double DailyRewardsMultiplierLevel = 0;

    FIELDS(DailyRewardsShare, void, DailyRewards, DailyRewardsMultiplier, DailyRewardsMultiplierEndTime, LastWheelSpinTime,
           DailyRewardsMultiplierLevel)
};

// How a login bonus came about: (days + clan + wheel) × (multiplier + VIP level).
struct DailyLoginBonusTO {
    std::string ToString() const {
        return Format("DailyLoginBonus:[DailyLoginCount: {0}, DailyLoginCountActual: {1} ClanLevel: {2}, DailyRewardMultiplier: {3}, "
                      "VipLevel: {4}, WheelSpinAmount: {5}, RewardAmount: {6}]",
                      DailyLoginCount, DailyLoginCountActual, ClanLevel, DailyRewardMultiplier, VIPLevel, WheelSpinAmount, RewardAmount);
    }

    int DailyLoginCount = 0, DailyLoginCountActual = 0; // days in a row: those that pay, and all
    std::int64_t ClanLevel = 0, DailyRewardMultiplier = 0;
    int VIPLevel = 0;
    std::int64_t WheelSpinAmount = 0, RewardAmount = 0;

    FIELDS(DailyLoginBonusTO, void, DailyLoginCount, DailyLoginCountActual, ClanLevel, DailyRewardMultiplier, VIPLevel, WheelSpinAmount,
           RewardAmount)
};

struct CollectDailyRewardsServiceResponse : BaseServiceResponse {
    bool IsLoginBonus() const { return DailyLoginBonusTO && DailyLoginBonusTO->RewardAmount > 0; }
    // What the collect pays.
    std::int64_t TotalRewardAmount() const {
        return IsLoginBonus() ? DailyLoginBonusTO->RewardAmount : Saturate::Multiply(RewardAmount, RewardMultiplier);
    }

    std::string RewardId;
    Ptr<PlayerStatsTO> PlayerTO;
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;
    std::int64_t RewardAmount = 0;
    std::string BonusWheelVoId; // empty without a wheel
    List<Ptr<DailyRewardTO>> DailyRewards;
    std::int64_t RewardMultiplier = 0;
    double RewardMultiplierLevel = 0;
    std::int64_t LastWheelSpinTime = 0;
    Ptr<Backend::VIPStatusTO> VIPStatusTO;
    int VIPPointsRewarded = 0;
    Ptr<Backend::DailyLoginBonusTO> DailyLoginBonusTO;

    FIELDS(CollectDailyRewardsServiceResponse, BaseServiceResponse, RewardId, PlayerTO, ProgressivesDataTO, RewardAmount, BonusWheelVoId,
           DailyRewards, RewardMultiplier, RewardMultiplierLevel, LastWheelSpinTime, VIPStatusTO, VIPPointsRewarded, DailyLoginBonusTO)
};

}
