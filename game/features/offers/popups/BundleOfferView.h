#pragma once
#include "game/features/offers/popups/LobbyOfferView.h"

namespace Com::Velquor::Corvane {

// One thing in a bundle.
class BundleItemView : public BaseViewComponent {
public:
    void Populate(const StoreProductVO& product);

private:
    Ref<Label> titleText, descText;
    Ref<Label> amountText, originalAmountText; // both or neither

    OPTIONAL(amountText, originalAmountText)
    FIELDS(BundleItemView, BaseViewComponent, titleText, descText, amountText, originalAmountText)
};

// A thing's asset has it in both sizes, because any thing may come first in a bundle.
class BundleItemParent : public BaseViewComponent {
public:
    // Moves that size into the container, and goes with the other.
    Ref<BundleItemView> TakeItem(bool isLarge, const Ref<SceneObject>& container);

private:
    Ref<BundleItemView> small, large;

    FIELDS(BundleItemParent, BaseViewComponent, small, large)
};

// Shows up to three products, and sells the one among them that is the bundle.
class BundleOfferView : public LobbyOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    List<Ref<SceneObject>> bundleItemsContainers;
    Ref<Label> vipText;

    FIELDS(BundleOfferView, LobbyOfferView, bundleItemsContainers, vipText)
};

}
