#include "game/data/economy/EconomyConfigControllers.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/StorageItemSTO.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(PlayerLevels, PlayerLevelVO, PlayerLevelsConfigController)
CONFIG_TABLE(GemsConversion, GemsConversionVO, GemsConversionConfigController)

const List<Ptr<IStorageItem>>& PlayerLevelVO::Rewards() const {
    if (!rewards) {
        rewards.emplace();
        ForEachReward([this](const std::string& itemId, int amount) {
            rewards->Add(BaseStorageItem::FromStorageItemSTO({itemId, amount}));
        });
    }
    return *rewards;
}

void PlayerLevelsConfigController::OnParentConfigParsed() {
    byLevel.Clear();
    for (const auto& row : GetVOList())
        if (!byLevel.Contains(row->PlayerLevel)) byLevel.Set(row->PlayerLevel, row);
}

Ptr<GemsConversionVO> GemsConversionConfigController::GetGemsConversionVOForGems(std::int64_t gems) const {
    for (const auto& band : bands)
        if (band->Contains(gems)) return band;
    return nullptr;
}

}
