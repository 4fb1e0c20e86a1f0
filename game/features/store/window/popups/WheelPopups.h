#pragma once
#include "game/features/store/window/popups/MultiplierWheel.h"
#include "game/features/store/window/popups/OfferPopups.h"

// The two upsell wheels. The backend has decided where they stop.
namespace Com::Velquor::Corvane {

// The spin that a step of an upsell chain includes. The player starts it.
class StorePurchaseWheelSpinView : public BaseViewComponent {
public:
    void Populate(const Ptr<StoreProductVO>& product, const OfferUpSellResponseParams& chain, Delegate<void()> onComplete);

private:
    Ref<MultiplierWheel> multiplierWheel;
    Ref<Label> purchaseAmountText;
    Ref<Button> spinButton;

    FIELDS(StorePurchaseWheelSpinView, BaseViewComponent, multiplierWheel, purchaseAmountText, spinButton)
};

// Sells a spin that multiplies the purchase just made. Its wheel idles until that is paid.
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
