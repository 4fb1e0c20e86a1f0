#include "game/features/holiday/seasonmap/SeasonMapRecords.h"

#include "engine/core/text/Parse.h"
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

const Dictionary<int, std::string>& SeasonMapVO::CachedRewardMap() const {
    if (cachedRewardMap) return *cachedRewardMap;
    cachedRewardMap.emplace();
    for (const std::string& entry : Text::Split(Rewards, '&', Text::Empties::Drop)) {
        const List<std::string> halves = Text::Split(entry, '~');
        if (const auto key = Parse::Int(halves[0])) cachedRewardMap->Set(*key, halves.At(1));
        else GameEngine::LogWarning("Unable to parse key from reward map in SeasonMapVO id:{0}", Id);
    }
    return *cachedRewardMap;
}

List<std::string> SeasonMapVO::UpgradeGroups() const {
    const List<std::string> columns{UpgradeGroup1, UpgradeGroup2, UpgradeGroup3, UpgradeGroup4, UpgradeGroup5};
    return columns.Where([](const std::string& group) { return !group.empty(); });
}

List<Ptr<SeasonMapItemVO>> SeasonMapVO::ItemsVOs() const {
    List<Ptr<SeasonMapItemVO>> items;
    for (const std::string& group : UpgradeGroups())
        items.AddRange(GameEngine::GetVOList<SeasonMapItemVO>().Where([&](const auto& item) { return item->GroupId == group; }));
    return items;
}

List<Ptr<SeasonMapItemVO>> SeasonMapTO::OwnedItemVOs() const {
    const auto rows = GameEngine::GetAllVOs<SeasonMapItemVO>();
    return OwnedItemIds.Select([&](const std::string& id) { return rows.Get(id); }).Where([](const auto& item) { return bool(item); });
}

int SeasonMapTO::EarnedPoints() const {
    int points = 0;
    for (const Ptr<SeasonMapItemVO>& item : OwnedItemVOs()) points += item->Points;
    return points;
}

std::string SeasonMapTO::ToString() const {
    return Format("[SeasonNo: {4}, MapId: {0}, OwnedItemIds: [{1}], CurrentBalance: {2}, EarnedPoints{3}]", MapId,
                  Text::Join(OwnedItemIds, ","), CurrentBalance, EarnedPoints(), SeasonNo);
}

}
