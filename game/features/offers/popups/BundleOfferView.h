#pragma once
#include "game/features/offers/popups/LobbyOfferView.h"

namespace Com::Velquor::Corvane {

class BundleItemView : public BaseViewComponent {
public:
    void Populate(const StoreProductVO& product);

private:
    Ref<Label> titleText, descText;
    Ref<Label> amountText, originalAmountText; // the template has either both or neither

    OPTIONAL(amountText, originalAmountText)
    FIELDS(BundleItemView, BaseViewComponent, titleText, descText, amountText, originalAmountText)
};

// One item of a bundle, in a large and a small version. The popup shows the bundle's first item large, and the others small.
class BundleItemParent : public BaseViewComponent {
public:
    // Moves the item's large or small version into `container`. Call this only once, as it destroys the other version.
    Ref<BundleItemView> TakeItem(bool isLarge, const Ref<SceneObject>& container);

private:
    Ref<BundleItemView> small, large;

    FIELDS(BundleItemParent, BaseViewComponent, small, large)
};

// Offers a bundle: the player buys one product and gets up to three, which the popup shows side by side.
class BundleOfferView : public LobbyOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    List<Ref<SceneObject>> bundleItemsContainers;
    Ref<Label> vipText;

    FIELDS(BundleOfferView, LobbyOfferView, bundleItemsContainers, vipText)
};

}
