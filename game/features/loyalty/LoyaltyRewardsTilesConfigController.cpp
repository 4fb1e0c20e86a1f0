/*
 * Groups the tiles by resort for the window's first page. `OnParentConfigParsed` builds the groups
 * once the table is parsed, and the accessors only read them, so they find nothing before that.
 */
#include "game/features/loyalty/LoyaltyRewardsTilesConfigController.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(LoyaltyRewardsTiles, LoyaltyRewardsTileVO, LoyaltyRewardsTilesConfigController)

LoyaltyRewardLocationEnum Backend::LoyaltyRewardsTileVO::LocationEnum() const {
    return MiscUtils::TryParseEnum<LoyaltyRewardLocationEnum>(Location);
}

LoyaltyRewardBookingTypeEnum Backend::LoyaltyRewardsTileVO::BookingTypeEnum() const {
    return MiscUtils::TryParseEnum<LoyaltyRewardBookingTypeEnum>(BookingType);
}

void LoyaltyRewardsTilesConfigController::OnParentConfigParsed() {
    Tiles ordered = GetVOList();
    ordered.Sort([](const auto& a, const auto& b) { return a->Order < b->Order; });
    tilesByLocation.Clear();
    // The tiles come in ascending `Order`, so each group is in order too. A group gets a tile as
    // soon as it is created, so `First` finds one in every group.
    for (const Ptr<LoyaltyRewardsTileVO>& tile : ordered) tilesByLocation.Ensure(tile->LocationEnum()).Add(tile);
}

List<std::string> LoyaltyRewardsTilesConfigController::OrderedLocationsTitlesKeys() const {
    return tilesByLocation.Values().Select([](const Tiles& tiles) { return tiles.First()->LocationTitleKey; });
}

}
