/*
 * Resolves the ids and names in achievement records to config rows and enum values, and gathers
 * the reward columns into a list.
 */
#include "game/features/achievements/AchievementsRecords.h"

#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane::Backend {

Ptr<IRequirementVO> AchievementVO::RequirementVO() const { return RowNamed<IRequirementVO>(RequirementId); }

List<Ptr<StorageItemSTO>> AchievementVO::Rewards() const {
    List<Ptr<StorageItemSTO>> rewards;
    // With 500 of one item, an empty second id and a third amount of 0, the list has one entry.
    // Each call creates new items, so changing them doesn't alter the row.
    for (const StorageItemSTO& reward : {StorageItemSTO{RewardId1, RewardAmount1}, {RewardId2, RewardAmount2}, {RewardId3, RewardAmount3}})
        if (!reward.StorageItemId.empty() && reward.AmountToStore > 0) rewards.Add(Create<StorageItemSTO>(reward));
    return rewards;
}

CasinoGamesEnum AchievementVO::TargetGameEnum() const { return MiscUtils::TryParseEnum<CasinoGamesEnum>(TargetGame); }

Ptr<AchievementVO> AchievementTO::AchievementVO() const { return RowNamed<Backend::AchievementVO>(AchievementId); }

}
