#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

// A map of buildings that are bought with a season's balance, and its wheel. The configuration carries their tables; no screen reads them.
namespace Com::Velquor::Corvane::Backend {

// One building.
struct SeasonMapItemVO : BaseValueObject {
    std::string ToString() const;

    std::string GroupId, Title;
    std::int64_t Cost = 0;
    int Level = 0, Points = 0;
    std::string AssetTemplateId;

    FIELDS(SeasonMapItemVO, BaseValueObject, GroupId, Title, Cost, Level, Points, AssetTemplateId)
};

struct SeasonMapVO : BaseValueObject {
    // An entry whose key is no number is left out, with a warning.
    const Dictionary<int, std::string>& CachedRewardMap() const;
    List<std::string> UpgradeGroups() const;
    // Group by group.
    List<Ptr<SeasonMapItemVO>> ItemsVOs() const;

    std::string Title;
    std::string Rewards; // "key~value&…"
    std::string MapAssetId, UpgradeVFXAssetId, UpgradeSFXAssetId, StarIconAssetId, WheelSpinIconAssetId;
    std::string UpgradeGroup1, UpgradeGroup2, UpgradeGroup3, UpgradeGroup4, UpgradeGroup5;

    mutable std::optional<Dictionary<int, std::string>> cachedRewardMap;

    FIELDS(SeasonMapVO, BaseValueObject, Title, Rewards, MapAssetId, UpgradeVFXAssetId, UpgradeSFXAssetId, StarIconAssetId,
           WheelSpinIconAssetId, UpgradeGroup1, UpgradeGroup2, UpgradeGroup3, UpgradeGroup4, UpgradeGroup5)
};

// One slice.
struct SeasonWheelVO : BaseValueObject {
    std::string Group;
    int Index = 0;
    std::int64_t RewardAmount = 0;
    int Rotation = 0;
    std::string Color;

    FIELDS(SeasonWheelVO, BaseValueObject, Group, Index, RewardAmount, Rotation, Color)
};

// The player's map.
struct SeasonMapTO {
    // An id without a row is passed over.
    List<Ptr<SeasonMapItemVO>> OwnedItemVOs() const;
    int EarnedPoints() const;
    std::string ToString() const;

    std::int64_t SeasonNo = 0;
    std::string MapId;
    List<std::string> OwnedItemIds;
    std::int64_t CurrentBalance = 0;

    FIELDS(SeasonMapTO, void, SeasonNo, MapId, OwnedItemIds, CurrentBalance)
};

}
