#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor::Corvane {

// The tiles in their order, resort by resort. A resort takes the place of its first tile.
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
