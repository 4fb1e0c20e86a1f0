/*
 * Joins the multiplier wheel to the purchase whose coins it multiplies. Both popups look up the
 * winning wedge among the wheel's rows and only then let it spin there. The free spin finds it by
 * its multiplier and waits for a button press, while the paid spin finds it by the id in the
 * purchase's response and starts at once. When the player collects, the collection is recorded
 * before the caller's callback runs.
 */
#include "game/features/store/window/popups/WheelPopups.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(StorePurchaseWheelSpinView)
COMPONENT(SpecialOfferPopupViewWithWheel)

void StorePurchaseWheelSpinView::Populate(const Ptr<StoreProductVO>& product, const OfferUpSellResponseParams& chain,
                                          Delegate<void()> onComplete) {
    purchaseAmountText->SetText(IntegerExtensions::FormatWithCommas(chain.OfferUpSellBaseCoinAmount, true));
    multiplierWheel->Populate(MultiplierWheel::Kind::Upsell, chain.OfferUpSellBaseCoinAmount,
                              {this, [this, product, onComplete] { multiplierWheel->RecordCollection(*product), onComplete(); }});
    // The rows are there only after the wheel's `Populate`, so this search must follow it.
    const auto matching =
        multiplierWheel->Rows().Where([&](const auto& row) { return row->Multiplier == chain.OfferUpSellSpinMultiplier; });
    // With no wedge to stop at, the caller goes on without a spin. If several wedges have the
    // multiplier, the last one wins.
    if (matching.IsEmpty()) return onComplete();
    spinButton->SetOnClick({this, [this, won = matching.Last()] { AudioUtils::PlayButtonSound(), multiplierWheel->SpinTo(won); }});
    multiplierWheel->Idle();
}

void SpecialOfferPopupViewWithWheel::Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount,
                                              Action action, Delegate<void()> onAnimationComplete) {
    using View = SpecialOfferPopupViewWithWheel;
    Base::Populate(product, offer, amount, std::move(action), std::move(onAnimationComplete));
    multiplierWheel->Populate(MultiplierWheel::Kind::Upsell, amount,
                              {this, [this] { multiplierWheel->RecordCollection(*ProductVO), OnAnimationComplete(); }});
    multiplierWheel->Idle();
    GameEngine::AddEventListener(StoreEvents::OnPurchaseSuccess, {this, &View::OnPurchaseSuccess});
    GameEngine::AddEventListener(StoreEvents::OnPurchaseCanceled, {this, &View::OnPurchaseCanceled});
    GameEngine::AddEventListener(StoreEvents::OnPurchaseFailed, {this, &View::OnPurchaseFailed});
}

void SpecialOfferPopupViewWithWheel::OnPurchaseSuccess(const Ptr<Corvane::StoreManagerEvent>& event) {
    // Kept before anything else, as the caller can ask for it through `StoreManagerEvent` once
    // `OnAnimationComplete` runs.
    storeManagerEvent = event;
    SetButtonsInteractable(false);
    const std::string& wedgeId = event->StoreProductServiceResponse->UpsellWheelId;
    if (const auto won = multiplierWheel->Rows().Find([&](const auto& row) { return row->Id == wedgeId; }))
        return multiplierWheel->SpinTo(won);
    GameEngine::LogWarning("Missing WheelSpinId in Transaction for Special Offer Popup With Wheel");
    OnAnimationComplete();
}

void SpecialOfferPopupViewWithWheel::OnPurchaseCanceled(const Ptr<Corvane::StoreManagerEvent>& event) {
    // A cancelled purchase that still carries a response is treated as a success, so the wheel
    // spins for it.
    if (event->StoreProductServiceResponse) return OnPurchaseSuccess(event);
    storeManagerEvent = event;
    OnAnimationComplete();
}

void SpecialOfferPopupViewWithWheel::OnPurchaseFailed(const Ptr<Corvane::StoreManagerEvent>& event) {
    storeManagerEvent = event;
    // The popup stays open after a failure and doesn't call `OnAnimationComplete`. The player can
    // try again only once the transaction has ended at the store.
    if (!event) GameEngine::LogError("Unexpected event type in SpecialOfferPopupViewWithWheel.OnPurchaseFailed");
    else if (event->Transaction && event->Transaction->HasEndedAtTheStore()) SetButtonsInteractable(true);
}

}
