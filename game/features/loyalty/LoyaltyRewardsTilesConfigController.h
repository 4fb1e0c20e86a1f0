#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// The tiles of the loyalty window's first page, grouped by resort. The resorts are in the order of their first tiles.
class LoyaltyRewardsTilesConfigController : public BaseGameConfigController<LoyaltyRewardsTileVO> {
public:
    using Tiles = List<Ptr<LoyaltyRewardsTileVO>>;

    const Dictionary<LoyaltyRewardLocationEnum, Tiles>& OrderedTilesByLocationDictionary() const { return tilesByLocation; }
    List<std::string> OrderedLocationsTitlesKeys() const;

    void OnParentConfigParsed() override;

private:
    Dictionary<LoyaltyRewardLocationEnum, Tiles> tilesByLocation;
};

}
