#include "game/features/offers/popups/BundleOfferView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(BundleItemView)
COMPONENT(BundleItemParent)
COMPONENT(BundleOfferView)

void BundleItemView::Populate(const StoreProductVO& product) {
    titleText->SetText(GetLocalizedString(product.BundledShortTitle));
    descText->SetText(GetLocalizedString(product.BundledShortDescription));
    if (!amountText || !originalAmountText) return;
    amountText->OwnerSceneObject().SetActive(product.Amount > 0);
    amountText->SetText(FormatCount(product.Amount, {.form = CountForm::Short}));
    originalAmountText->OwnerSceneObject().SetActive(product.AmountExtra > 0);
    originalAmountText->SetText(FormatCount(std::int64_t(product.Amount) - product.AmountExtra, {.form = CountForm::Short}));
}

Ref<BundleItemView> BundleItemParent::TakeItem(bool isLarge, const Ref<SceneObject>& container) {
    const Ref<BundleItemView> item = isLarge ? large : small;
    item->OwnerSceneObject().SetParent(container, false);
    Hide(true);
    return item;
}

void BundleOfferView::Populate(const Ptr<StoreOfferTO>& offer, Action action) {
    Base::Populate(offer, std::move(action));
    const List<Ptr<StoreProductVO>> products{ProductOf(offer->Product1Id), ProductOf(offer->Product2Id), ProductOf(offer->Product3Id)};
    const List<std::string> assetIds{offer->Product1AssetId, offer->Product2AssetId, offer->Product3AssetId};
    ProductVO = products.Find([](const auto& one) { return one && one->RewardSystemEnum() == StoreRewardSystemEnum::Bundle; });

    for (int i = 0; i < bundleItemsContainers.Count(); ++i) {
        const Ref<SceneObject> container = bundleItemsContainers[i];
        const auto sizes = products.At(i) && !assetIds[i].empty()
                               ? GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BundleItemParent>(assetIds[i])
                               : nullptr;
        container->RemoveAllChildren();
        container->SetActive(bool(sizes));
        if (sizes) sizes->TakeItem(i == 0, container)->Populate(*products[i]);
    }
    if (const Ptr<StoreProductVO>& first = products.First()) {
        ShowPrice(*first);
        vipText->SetText(FormatCount(first->VIPPoints));
    }
    RecordDisplay();
}

}
