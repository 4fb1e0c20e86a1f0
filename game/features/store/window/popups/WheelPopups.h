#pragma once
#include "game/features/store/window/popups/MultiplierWheel.h"
#include "game/features/store/window/popups/OfferPopups.h"

// Popups of the store with a wheel that multiplies what the player has bought. The backend has already decided where the wheel stops.
namespace Com::Velquor::Corvane {

// A wheel that multiplies the coins of a purchase. After some purchases, the store offers the same product again with more coins, and
// perhaps with a free spin of this wheel.
class StorePurchaseWheelSpinView : public BaseViewComponent {
public:
    void Populate(const Ptr<StoreProductVO>& product, const OfferUpSellResponseParams& chain, Delegate<void()> onComplete);

private:
    Ref<MultiplierWheel> multiplierWheel;
    Ref<Label> purchaseAmountText;
    Ref<Button> spinButton;

    FIELDS(StorePurchaseWheelSpinView, BaseViewComponent, multiplierWheel, purchaseAmountText, spinButton)
};

// Sells a spin that multiplies the coins of the last purchase. Until the player has paid, the wheel turns slowly.
class SpecialOfferPopupViewWithWheel : public BaseOfferPopupView {
public:
    bool HasAnimation() const override { return true; }
    Ptr<Corvane::StoreManagerEvent> StoreManagerEvent() const override { return storeManagerEvent; }

    void Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                  Delegate<void()> onAnimationComplete = {}) override;
    void OnPurchaseSuccess(const Ptr<Corvane::StoreManagerEvent>& event);

private:
    void OnPurchaseCanceled(const Ptr<Corvane::StoreManagerEvent>& event);
    void OnPurchaseFailed(const Ptr<Corvane::StoreManagerEvent>& event);

    Ptr<Corvane::StoreManagerEvent> storeManagerEvent;

    Ref<MultiplierWheel> multiplierWheel;

    FIELDS(SpecialOfferPopupViewWithWheel, BaseOfferPopupView, multiplierWheel)
};

}
