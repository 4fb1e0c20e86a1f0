#include "game/notifications/EconomyItemNotificationView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(EconomyItemNotificationView)

Ref<BaseViewComponent> EconomyItemNotificationView::CreateView(const Event& event, Delegate<void()> onDisappear) {
    const auto view =
        GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<EconomyItemNotificationView>("EconomyItemNotification");
    return view ? view->ShowNotification(event, std::move(onDisappear)) : nullptr;
}

void EconomyItemNotificationView::Populate(const Event& event) {
    const List<Ptr<BaseStorageItem>>& items = event.StorageItems;
    const Ptr<EconomyItemVO> only = items.Count() == 1 ? GameEngine::GetVO<EconomyItemVO>(items[0]->StorageItemId()) : nullptr;
    titleText->SetText(Format(GetLocalizedString("EconomyItemsCollected"), GetLocalizedString(only ? only->Title : "EconomyItemsPlural")));
    descriptionText->SetText(GetLocalizedString("EconomyItemsKeepSpinning"));
    for (const Ptr<BaseStorageItem>& item : items)
        economyItemTemplate->Instantiate<BaseStorageItemView>(economyItemParent)->Populate(item, {}, {.iconOnly = true});
}

}
