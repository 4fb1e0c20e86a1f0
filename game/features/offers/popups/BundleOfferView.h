#pragma once
#include "game/features/offers/popups/LobbyOfferView.h"

namespace Com::Velquor::Corvane {

// One item of a bundle.
class BundleItemView : public BaseViewComponent {
public:
    void Populate(const StoreProductVO& product);

private:
    Ref<Label> titleText, descText;
    Ref<Label> amountText, originalAmountText; // an asset has either both or neither

    OPTIONAL(amountText, originalAmountText)
    FIELDS(BundleItemView, BaseViewComponent, titleText, descText, amountText, originalAmountText)
};

// The asset of a bundle's item. It has a large and a small version of the item, as the first item of a bundle is shown larger.
class BundleItemParent : public BaseViewComponent {
public:
    // Moves the large or small version into the container. The rest of this object is destroyed.
    Ref<BundleItemView> TakeItem(bool isLarge, const Ref<SceneObject>& container);

private:
    Ref<BundleItemView> small, large;

    FIELDS(BundleItemParent, BaseViewComponent, small, large)
};

// An offer of a bundle. It shows up to three products; the one that is sold contains the others.
class BundleOfferView : public LobbyOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    List<Ref<SceneObject>> bundleItemsContainers;
    Ref<Label> vipText;

    FIELDS(BundleOfferView, LobbyOfferView, bundleItemsContainers, vipText)
};

}
