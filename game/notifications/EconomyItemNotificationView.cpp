/*
 * Shows the items of one event as a toast of their own, or turns them into lines for a shared one.
 * CreateView passes the event through CreateToast to ShowNotification, which calls Populate; Finds
 * converts the same items into Find entries instead. Both take item names from TitleOf.
 */
#include "game/notifications/EconomyItemNotificationView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "game/notifications/LoadingToast.h"

namespace Com::Velquor::Corvane {

COMPONENT(EconomyItemNotificationView)

static std::string TitleOf(const BaseStorageItem& item) {
    const Ptr<EconomyItemVO> row = GameEngine::GetVO<EconomyItemVO>(item.StorageItemId());
    // An item without a row in the economy data gets the general word for items as its title.
    return GameEngine::GetLocalizedString(row ? row->Title : "EconomyItemsPlural");
}

List<Find> EconomyItemNotificationEvent::Finds() const {
    return StorageItems.Select([&](const Ptr<BaseStorageItem>& item) {
        // With a Place all lines have the same text, so FindsNotificationView adds them up:
        // amounts of 2 and 3 become one line with 5.
        return Find{item->SpriteId(), item->AmountToStore(), Place.empty() ? TitleOf(*item) : Place};
    });
}

Ref<BaseViewComponent> EconomyItemNotificationView::CreateView(const Event& event, Delegate<void()> onDisappear) {
    return CreateToast<EconomyItemNotificationView>("EconomyItemNotification", event, std::move(onDisappear));
}

void EconomyItemNotificationView::Populate(const Event& event) {
    const List<Ptr<BaseStorageItem>>& items = event.StorageItems;
    // Only a single item is called by its name; several, or none, get the general word.
    titleText->SetText(Format(GetLocalizedString("EconomyItemsCollected"),
                              items.Count() == 1 ? TitleOf(*items[0]) : GetLocalizedString("EconomyItemsPlural")));
    descriptionText->SetText(event.Place.empty() ? GetLocalizedString("EconomyItemsKeepSpinning")
                                                 : Format(GetLocalizedString("EconomyItemsPlace"), event.Place));
    for (const Ptr<BaseStorageItem>& item : items)
        economyItemTemplate->Instantiate<BaseStorageItemView>(economyItemParent)->Populate(item, {}, {.iconOnly = true});
}

}
