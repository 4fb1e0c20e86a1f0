#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

// A map with buildings that players buy during a season, and a wheel. The config contains these tables, but the game doesn't show them yet.
namespace Com::Velquor::Corvane::Backend {

// A building that the player can buy.
struct SeasonMapItemVO : BaseValueObject {
    std::string ToString() const;

    std::string GroupId, Title;
    std::int64_t Cost = 0;
    int Level = 0, Points = 0;
    std::string AssetTemplateId;

    FIELDS(SeasonMapItemVO, BaseValueObject, GroupId, Title, Cost, Level, Points, AssetTemplateId)
};

struct SeasonMapVO : BaseValueObject {
    std::string Title;
    std::string Rewards; // such as "1~Coins&5~Gems"
    std::string MapAssetId, UpgradeVFXAssetId, UpgradeSFXAssetId, StarIconAssetId, WheelSpinIconAssetId;
    std::string UpgradeGroup1, UpgradeGroup2, UpgradeGroup3, UpgradeGroup4, UpgradeGroup5;

    FIELDS(SeasonMapVO, BaseValueObject, Title, Rewards, MapAssetId, UpgradeVFXAssetId, UpgradeSFXAssetId, StarIconAssetId,
           WheelSpinIconAssetId, UpgradeGroup1, UpgradeGroup2, UpgradeGroup3, UpgradeGroup4, UpgradeGroup5)
};

// A wedge of the season map's wheel.
struct SeasonWheelVO : BaseValueObject {
    std::string Group;
    int Index = 0;
    std::int64_t RewardAmount = 0;
    int Rotation = 0;
    std::string Color;

    FIELDS(SeasonWheelVO, BaseValueObject, Group, Index, RewardAmount, Rotation, Color)
};

// A player's map, with the buildings that he has bought.
struct SeasonMapTO {
    // The rows of the buildings that the player has bought. Ids without a row are left out.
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
