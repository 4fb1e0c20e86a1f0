#include "game/features/store/window/PostPurchaseSequence.h"

#include "framework/core/config/RowNamed.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreSettings.h"
#include "game/features/store/window/StoreView.h"
#include "game/features/store/window/popups/FirstPurchaseBonus.h"
#include "game/features/store/window/popups/WheelPopups.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

template <class View> Ref<View> PostPurchaseSequence::Show(const std::string& assetId) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
    if (view) view->OwnerSceneObject().SetParentAndResetTransform(window.PopupParent());
    return view;
}

void PostPurchaseSequence::OnPurchaseSuccess(const Ptr<StoreManagerEvent>& event) {
    // Does nothing if the popup with the wheel has already confirmed this purchase.
    if (std::exchange(cachedStoreEvent, event) == event) return;
    // Keeps the coins out of the top bar's counter until the confirmation, as a wheel may have to spin first.
    unseenCoins = Create<Withheld>(GameSettings().RegularCurrencyId(), Reply().AmountRewarded);
    if (event->Product()->RewardSystemEnum() == StoreRewardSystemEnum::WheelMultiplier && !upsellPopupView)
        ShowWheelOfInterruptedPurchase();

    const Ptr<OfferUpSellResponseParams>& chain = Reply().OfferUpSellResponseParams;
    if (chain && chain->OfferUpsellSpinBonusAmount >= 1) DisplayOfferUpsellWheelSpinPopup();
    else if (!upsellPopupView || !upsellPopupView->HasAnimation()) DisplayConfirmationPopup();
}

bool PostPurchaseSequence::OnPurchaseEnded(PurchaseFlow::End end) {
    const bool isUnpaid = end == PurchaseFlow::End::Declined;
    if (!isUnpaid) DestroyUpsellPopup();
    return upsellPopupView || (isUnpaid && cachedStoreEvent && TryDisplayUpsell());
}

void PostPurchaseSequence::ShowWheelOfInterruptedPurchase() {
    const Ptr<StoreProductVO> product = cachedStoreEvent->Product();
    const auto offeredBy =
        GameEngine::GetVOList<StoreProductVO>().Find([&](const auto& row) { return row->UpSellProductId == product->Id; });
    const auto wedge = RowNamed<UpsellWheelVO>(Reply().UpsellWheelId);
    // The popup begins with the coins before the wheel has multiplied them, but `AmountRewarded` is the amount after that.
    if (!offeredBy || !wedge ||
        !ShowUpsellPopup(offeredBy->UpSellAssetId, product, Reply().AmountRewarded / std::max(wedge->Multiplier, 1)))
        return;
    window.ToggleContent(false);
    if (const auto popup = Cast<SpecialOfferPopupViewWithWheel>(upsellPopupView)) popup->OnPurchaseSuccess(cachedStoreEvent);
    else DestroyUpsellPopup();
}

void PostPurchaseSequence::DisplayOfferUpsellWheelSpinPopup() {
    const auto wheel = Show<StorePurchaseWheelSpinView>("StorePurchaseWheelSpinView");
    window.ToggleContent(false);
    wheel->Populate(cachedStoreEvent->Product(), *Reply().OfferUpSellResponseParams,
                    {this, [this, wheel] { wheel->Hide(true), DisplayConfirmationPopup(); }});
}

void PostPurchaseSequence::DisplayConfirmationPopup() {
    Confirm(Reply().IsFirstPurchase && GameSettings<StoreSettings>().AllowFirstPurchaseBonus() ? Phase::BeforeFPBWheel : Phase::None);
}

void PostPurchaseSequence::Confirm(Phase phase) {
    if (unseenCoins) unseenCoins->Bring(GameSettings().StorePurchaseRackingTimeSeconds());
    const bool isWheelNext = phase == Phase::BeforeFPBWheel;
    unseenCoins = isWheelNext ? Create<Withheld>(GameSettings().RegularCurrencyId(), FirstPurchaseBonus::WheelPart(Reply())) : nullptr;
    Show<StorePurchaseConfirmationView>("StorePurchasePopupView")->Populate(*cachedStoreEvent, phase, {this, [this, phase] {
                                                                                                           OnConfirmationPopupClosed(phase);
                                                                                                       }});
    window.ToggleContent(false);
}

void PostPurchaseSequence::OnConfirmationPopupClosed(Phase phase) {
    if (phase == Phase::BeforeFPBWheel && FirstPurchaseBonus::WedgeOf(Reply())) {
        firstPurchaseBonus = Create<FirstPurchaseBonus>(cachedStoreEvent->StoreProductServiceResponse, window.PopupParent());
        firstPurchaseBonus->Run({this, [this] { Confirm(Phase::AfterFPBWheel); }}, {&window, &StoreView::CloseStore});
    } else if (phase != Phase::None || !TryDisplayUpsell()) {
        window.CloseStore();
    }
}

bool PostPurchaseSequence::TryDisplayUpsell() {
    const bool showUpsell = Reply().StoreMultiplier == 1;
    const Ptr<OfferUpSellResponseParams>& chain = Reply().OfferUpSellResponseParams;
    GameEngine::DebugMsg("--- Upsell Debug Info showUpsell: {0}, amountAwarded: {1}, offerUpsellResponseParams: {2}", showUpsell,
                         Reply().AmountRewarded, chain ? chain->ToString() : "");
    if (!showUpsell) return false;
    const Ptr<StoreProductVO> product = cachedStoreEvent->Product();
    if (const Ptr<OfferUpSell> campaign = StoreManager::ActiveUpSellForProduct(*product)) return TryDisplayChainStep(*campaign);
    return !product->UpSellProductId.empty() &&
           ShowUpsellPopup(product->UpSellAssetId, GameEngine::GetVO<StoreProductVO>(product->UpSellProductId), Reply().AmountRewarded);
}

bool PostPurchaseSequence::TryDisplayChainStep(const OfferUpSell& campaign) {
    const int counter = Reply().OfferUpSellResponseParams ? Reply().OfferUpSellResponseParams->PurchaseCounter : 0;
    const Ptr<OfferUpSellReward> step = counter != 0 ? campaign.Rewards.At(counter) : nullptr;
    if (!step) {
        GameEngine::LogEntry(counter != 0 ? "Already purchased max upsell, no more upsells"
                                          : "UpsellIteration is at 0, either bad state or has finished the flow");
        return false;
    }
    const Ptr<StoreProductVO> product = cachedStoreEvent->Product();
    if (!ShowUpsellPopup("SpecialOfferUpsell", product, Reply().AmountRewarded)) {
        GameEngine::LogWarning("Unable to show the popup of the offer upsell");
        return false;
    }
    Store().OnChainStepShown(upsellPopupView);
    // The popup offers the same product again, and says how many percent more coins it brings than at the store's tile.
    const std::int64_t coins = step->CoinsFor(*product), atTile = product->CoinsAt(StoreManager::CurrentMultiplierForProduct(*product));
    upsellPopupView->SetUpsellParams(coins, coins * 100 / std::max(atTile, std::int64_t{1}) - 100, step->HasWheelSpin, counter == 1);
    upsellPopupView->RecordDisplayAnalyticsEvent();
    return true;
}

bool PostPurchaseSequence::ShowUpsellPopup(const std::string& assetId, const Ptr<StoreProductVO>& product, std::int64_t amount) {
    upsellPopupView = product && !assetId.empty() ? Show<BaseOfferPopupView>(assetId) : nullptr;
    if (upsellPopupView)
        upsellPopupView->Populate(product, nullptr, amount, {this, &PostPurchaseSequence::OnUpsellPopupAction},
                                  {this, &PostPurchaseSequence::OnUpsellAnimationCompleted});
    return bool(upsellPopupView);
}

void PostPurchaseSequence::OnUpsellPopupAction(Ptr<StoreProductVO> product, bool isBought) {
    if (upsellPopupView && (!upsellPopupView->HasAnimation() || !isBought)) DestroyUpsellPopup();
    if (isBought) return window.OnPlayerPurchaseRequest(product);
    Store().ResetOfferUpsell();
    window.CloseStore();
}

void PostPurchaseSequence::OnUpsellAnimationCompleted() {
    if (!upsellPopupView) return;
    const Ptr<StoreManagerEvent> kept = upsellPopupView->StoreManagerEvent();
    DestroyUpsellPopup();
    if (!kept || !kept->StoreProductServiceResponse) return;
    cachedStoreEvent = kept;
    DisplayConfirmationPopup();
}

void PostPurchaseSequence::DestroyUpsellPopup() {
    if (const auto popup = std::exchange(upsellPopupView, nullptr)) popup->Hide(true);
}

}
