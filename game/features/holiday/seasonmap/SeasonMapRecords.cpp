/*
 * Registers the tables of the season map, and resolves the ids that a player owns to rows, from
 * which his points are added up.
 */
#include "game/features/holiday/seasonmap/SeasonMapRecords.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(SeasonMap, SeasonMapVO)
CONFIG_TABLE(SeasonMapItem, SeasonMapItemVO)
CONFIG_TABLE(SeasonWheel, SeasonWheelVO)

std::string SeasonMapItemVO::ToString() const {
    return Format("[Id: {0}, GroupId: {1}, Title: {2}, Cost: {3}, Level: {4}]", Id, GroupId, Title, Cost, Level);
}

List<Ptr<SeasonMapItemVO>> SeasonMapTO::OwnedItemVOs() const {
    const auto rows = GameEngine::GetAllVOs<SeasonMapItemVO>();
    // Keeps the order of the ids, and an id that is listed twice gives its row twice, so
    // `EarnedPoints` counts it twice as well.
    return OwnedItemIds.Select([&](const std::string& id) { return rows.Get(id); }).Where([](const auto& item) { return bool(item); });
}

int SeasonMapTO::EarnedPoints() const {
    int points = 0;
    for (const Ptr<SeasonMapItemVO>& item : OwnedItemVOs()) points += item->Points;
    return points;
}

std::string SeasonMapTO::ToString() const {
    // The placeholders are numbered, so the season comes first in the text although it is the last
    // argument.
    return Format("[SeasonNo: {4}, MapId: {0}, OwnedItemIds: [{1}], CurrentBalance: {2}, EarnedPoints{3}]", MapId,
                  Text::Join(OwnedItemIds, ","), CurrentBalance, EarnedPoints(), SeasonNo);
}

}
