/*
 * Shows an item's amount and icon and reports clicks to the callback of whoever filled the view.
 * Populate stores the callback, id and amount before it does anything else, because AmountText
 * works from the stored values. A click reads the callback at that moment, so it reaches the one
 * from the latest Populate.
 */
#include "framework/core/economy/BaseStorageItemView.h"
#include "engine/core/TypeName.h"
#include "engine/render/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/services/assets/views/AssetExtensions.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseStorageItemView)

bool BaseStorageItemView::IsValidComponent() {
    if (!itemAmountText) GameEngine::LogError("Invalid component [{0}], please validate all params", TypeName(typeid(*this)));
    return Base::IsValidComponent();
}

void BaseStorageItemView::OnComponentReady() {
    if (itemButton) itemButton->OnClick().Add({this, &BaseStorageItemView::OnItemClicked});
}

void BaseStorageItemView::OnItemClicked() { onClickCallback(Ref<BaseStorageItemView>(this)); }

void BaseStorageItemView::Populate(const Ptr<IStorageItem>& item, StorageItemViewDelegate onClick, const StorageItemViewOptions& options) {
    onClickCallback = std::move(onClick);
    itemId = item->StorageItemId();
    amount = item->AmountToStore();

    itemAmountText->SetText(AmountText(options));
    // Set on each call, in both directions, so that a view reused after an iconOnly item shows its
    // amount again.
    itemAmountText->OwnerSceneObject().SetActive(!options.iconOnly);
    if (!itemImage) return;
    ImageExtension::LoadSprite(itemImage, options.spriteIdPrefix + item->SpriteId());
    itemImage->SetAlpha(options.imageAlpha);
}

std::string BaseStorageItemView::AmountText(const StorageItemViewOptions& options) const {
    // shortNumbers wins over addCommas, which is on by default. Plain therefore needs both to be
    // false.
    const CountForm form = options.shortNumbers ? CountForm::Short : options.addCommas ? CountForm::Separators : CountForm::Plain;
    const std::string number = FormatCount(amount, {form});
    if (options.amountTextKey.empty()) return number;
    const Ptr<EconomyItemVO> row = GameEngine::GetVO<EconomyItemVO>(itemId);
    // If the item has no row, its title is left empty and the amount still appears.
    return Format(GetLocalizedString(options.amountTextKey), number, row ? GetLocalizedString(row->Title) : "");
}

}
