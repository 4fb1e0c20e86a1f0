#pragma once
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/window/StorePurchaseConfirmationView.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

class BaseOfferPopupView;
class FirstPurchaseBonus;
class StoreView;

// Shows what follows a purchase in the store's window: a wheel if the purchase brings a spin, then the confirmation, and then a further
// offer or the bonus wheel of a first purchase. The player already owns all coins that these show.
class PostPurchaseSequence : public Object {
public:
    explicit PostPurchaseSequence(StoreView& window) : window(window) {}

    void OnPurchaseSuccess(const Ptr<StoreManagerEvent>& event);
    // Call this when a purchase has ended without success. If the player didn't pay for an offer that had followed another purchase, he
    // sees that offer again. Returns whether such an offer is open.
    bool OnPurchaseEnded(PurchaseFlow::End end);

private:
    using Phase = StorePurchaseConfirmationView::FirstPurchasePhase;

    template <class View> Ref<View> Show(const std::string& assetId);
    const PurchaseStoreProductServiceResponse& Reply() const { return *cachedStoreEvent->StoreProductServiceResponse; }

    void ShowWheelOfInterruptedPurchase();
    void DisplayOfferUpsellWheelSpinPopup();
    void DisplayConfirmationPopup();
    void Confirm(Phase phase);
    void OnConfirmationPopupClosed(Phase phase);

    bool TryDisplayUpsell();
    bool TryDisplayChainStep(const OfferUpSell& campaign);
    bool ShowUpsellPopup(const std::string& assetId, const Ptr<StoreProductVO>& product, std::int64_t amount);
    void OnUpsellPopupAction(Ptr<StoreProductVO> product, bool isBought);
    void OnUpsellAnimationCompleted();
    void DestroyUpsellPopup();

    StoreView& window;
    Ptr<StoreManagerEvent> cachedStoreEvent; // the last successful purchase
    Ptr<Withheld> unseenCoins;
    Ref<BaseOfferPopupView> upsellPopupView;
    Ptr<FirstPurchaseBonus> firstPurchaseBonus;
};

}
