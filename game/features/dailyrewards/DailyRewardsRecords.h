#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/data/vip/VIPRecords.h"

// Times in these records are milliseconds since the Unix epoch.
namespace Com::Velquor::Corvane::Backend {

// A reward that can be collected again and again, and its tile. Only the backend reads `RewardType` and `CollectionIntervalMinutes`.
struct DailyRewardVO : BaseValueObject {
    // The VIP points that the reward brings at that VIP level. 0 if `VIPPoints` has no number for it.
    int VIPPointsForLevel(std::int64_t level) const { return Parse::Int(Text::Trim(Text::Split(VIPPoints, '&').At(level))).value_or(0); }

    int DisplayIndex = 0;
    std::string Title, RewardType;
    int CollectionIntervalMinutes = 0;
    std::string TileAssetID;
    std::string VIPPoints; // one number for each VIP level, joined by "&"

    FIELDS(DailyRewardVO, BaseValueObject, DisplayIndex, Title, RewardType, CollectionIntervalMinutes, TileAssetID, VIPPoints)
};

// From this level of the player on, the chests among the daily rewards contain `Multiplier` times as many coins.
struct DailyRewardsLevelMultiplierVO : BaseValueObject {
    std::int64_t Level = 0, Multiplier = 0;

    FIELDS(DailyRewardsLevelMultiplierVO, BaseValueObject, Level, Multiplier)
};

// When the player can collect a reward next.
struct DailyRewardTO {
    std::string RewardId;
    std::int64_t RewardTime = 0;
    std::string RewardDate;
    bool IsDailyLoginBonusReady = false; // whether this is a login bonus that the lobby collects by itself as soon as it is ready

    FIELDS(DailyRewardTO, void, RewardId, RewardTime, RewardDate, IsDailyLoginBonusReady)
};

// What the reply `FetchPlayerServiceResponse` says about the daily rewards. `DailyRewardsMultiplier` is the multiplier that the player has
// bought, and `DailyRewardsMultiplierLevel` the free one.
struct DailyRewardsSlice {
    List<Ptr<DailyRewardTO>> DailyRewards;
    std::int64_t DailyRewardsMultiplier = 0, DailyRewardsMultiplierEndTime = 0, LastWheelSpinTime = 0;
    double DailyRewardsMultiplierLevel = 0;

    FIELDS(DailyRewardsSlice, void, DailyRewards, DailyRewardsMultiplier, DailyRewardsMultiplierEndTime, LastWheelSpinTime,
           DailyRewardsMultiplierLevel)
};

// How a login bonus was calculated: (coins for days in a row + coins for the clan's level + wheel) × (multiplier + VIP level).
struct DailyLoginBonusTO {
    std::string ToString() const {
        return Format("DailyLoginBonus:[DailyLoginCount: {0}, DailyLoginCountActual: {1} ClanLevel: {2}, DailyRewardMultiplier: {3}, "
                      "VipLevel: {4}, WheelSpinAmount: {5}, RewardAmount: {6}]",
                      DailyLoginCount, DailyLoginCountActual, ClanLevel, DailyRewardMultiplier, VIPLevel, WheelSpinAmount, RewardAmount);
    }

    // how many days in a row the player has come: `DailyLoginCount` is the number that the bonus pays for, which has a limit, and
    // `DailyLoginCountActual` is the real one
    int DailyLoginCount = 0, DailyLoginCountActual = 0;
    std::int64_t ClanLevel = 0, DailyRewardMultiplier = 0;
    int VIPLevel = 0;
    std::int64_t WheelSpinAmount = 0, RewardAmount = 0;

    FIELDS(DailyLoginBonusTO, void, DailyLoginCount, DailyLoginCountActual, ClanLevel, DailyRewardMultiplier, VIPLevel, WheelSpinAmount,
           RewardAmount)
};

struct CollectDailyRewardsServiceResponse : BaseServiceResponse {
    bool IsLoginBonus() const { return DailyLoginBonusTO && DailyLoginBonusTO->RewardAmount > 0; }
    std::int64_t TotalRewardAmount() const {
        return IsLoginBonus() ? DailyLoginBonusTO->RewardAmount : Saturate::Multiply(RewardAmount, RewardMultiplier);
    }

    std::string RewardId;
    Ptr<PlayerStatsTO> PlayerTO;
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;
    std::int64_t RewardAmount = 0;
    std::string BonusWheelVoId; // empty if the reward has no wheel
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
