#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"
#include "rules/economy/Balances.h"

namespace Com::Velquor::Pelmont {
class IStorageItem;
}

namespace Com::Velquor::Corvane {

// A level, the XP that it needs, and the rewards for reaching it.
struct PlayerLevelVO : BaseValueObject, Rules::LevelStep {
    template <class Take> void ForEachReward(Take take) const {
        if (!RewardId1.empty() && RewardAmount1 > 0) take(RewardId1, RewardAmount1);
        if (!RewardId2.empty() && RewardAmount2 > 0) take(RewardId2, RewardAmount2);
    }
    // The rewards as items that a view can show and a storage can store.
    const List<Ptr<IStorageItem>>& Rewards() const;

    std::string RewardId1, RewardId2;
    int RewardAmount1 = 0, RewardAmount2 = 0;
    int DailyBonusValue = 0;
    mutable std::optional<List<Ptr<IStorageItem>>> rewards;

    FIELDS(PlayerLevelVO, BaseValueObject, PlayerLevel, NextLevelId, XPRequired, RewardId1, RewardAmount1, RewardId2, RewardAmount2,
           DailyBonusValue)
};

}
