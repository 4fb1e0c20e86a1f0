#include "game/hud/rewards/RewardStripView.h"

#include "engine/scene/Template.h"
#include "engine/ui/layout/Layout.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/core/economy/StorageItemExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(RewardStripView)

List<Ptr<StorageItemSTO>> RewardStripView::Parse(std::string_view rewards) { return ParseRewards(rewards); }

void RewardStripView::Populate(const List<Ptr<StorageItemSTO>>& rewards, int bareIcons) {
    tilesContainer->RemoveAllChildren();
    for (const Ptr<StorageItemSTO>& reward : rewards) {
        if (TileCount() == maxTiles) break;
        if (!reward || reward->StorageItemId.empty() || !GameEngine::GetVO<EconomyItemVO>(reward->StorageItemId)) continue;
        const auto tile = tileTemplate->Instantiate<BaseStorageItemView>(tilesContainer);
        tile->OwnerSceneObject().SetName(reward->StorageItemId);
        tile->Populate(StorageItemExtensions::ToStorageItem(*reward, useLargestSprite), {},
                       {.iconOnly = iconOnly || TileCount() <= bareIcons, .shortNumbers = shortNumbers});
    }
    FitTiles();
}

void RewardStripView::FitTiles() {
    Layout::Rebuild(*tilesContainer);
    const float needed = tilesContainer->Width(), room = OwnerSceneObject().Width();
    tilesContainer->SetScale(needed > room && room > 0 ? room / needed : 1);
}

}
