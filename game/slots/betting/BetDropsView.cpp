#include "game/slots/betting/BetDropsView.h"

#include "engine/scene/Template.h"
#include "engine/ui/layout/Layout.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "game/CorvaneEngine.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

COMPONENT(BetDropsView)

void BetDropsView::OnComponentStarted() { economyItemTooltip->Populate("", {this, &BetDropsView::OnEconomyItemTooltipDisappear}); }

void BetDropsView::ShowFor(int level) {
    betLevel = level;
    redisplayEconItemTooltip = economyItemTooltip->IsVisible();
    if (redisplayEconItemTooltip) economyItemTooltip->ToggleTooltip(false);
    else ToggleEconomyItemTooltip();
}

List<std::string> BetDropsView::PossibleItems() const {
    List<std::string> itemIds;
    if (const auto* holiday = GameEngine::FindService<IHolidayDrops>())
        itemIds = holiday->PossibleEconomyItemsPerBetLevel(betLevel, CorvaneEngine::IsInvitational());
    if (const auto* collections = GameEngine::FindService<ICollections>())
        itemIds.AddRange(collections->PossibleEconomyItemsPerBetLevel(betLevel, CorvaneEngine::IsInvitational(), true));
    return itemIds;
}

void BetDropsView::ToggleEconomyItemTooltip() {
    const List<std::string> itemIds = PossibleItems();
    economyItemParent->RemoveAllChildren();
    for (const std::string& id : itemIds)
        economyItemTemplate->Instantiate<BaseStorageItemView>(economyItemParent)
            ->Populate(BaseStorageItem::FromStorageItemSTO({id, 1}), {}, {.iconOnly = true});
    economyItemTooltip->ToggleTooltip(!itemIds.IsEmpty());
    FitRow();
}

// Shrinks `row` if its text and items are larger than the balloon.
void BetDropsView::FitRow() {
    constexpr float Rim = 24;
    Layout::Rebuild(*row);
    const Vec2 plate = economyItemTooltip->OwnerSceneObject().Size(), whole = row->Size();
    row->SetScale(std::min({1.0f, (plate.x - 2 * Rim) / std::max(1.0f, whole.x), plate.y / whole.y}));
}

void BetDropsView::OnEconomyItemTooltipDisappear() {
    if (std::exchange(redisplayEconItemTooltip, false)) ToggleEconomyItemTooltip();
}

}
