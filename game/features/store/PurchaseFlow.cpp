#include "game/features/store/PurchaseFlow.h"

#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/store/StoreManager.h"
#include "game/notifications/GravePopup.h"
#include "game/notifications/MessageBox.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr float LongestFetchSeconds = 60; // enough for a second try if the first reply is lost

void Ask(const std::string& subject, const char* yes, const char* no, bool canClose, Delegate<void(int)> onAnswer,
         const std::string& popup = AssetsManifest::ModalPopupAssetIdOrPath()) {
    ShowMessageBox({.title = subject + "Title",
                    .content = subject + "Content",
                    .confirmText = yes,
                    .cancelText = no,
                    .resultCallback = {&Store(), [onAnswer](int result, const JsonValue&) { onAnswer(result); }},
                    .showCloseButton = canClose},
                   popup);
}

}

void PurchaseFlow::Buy(const Ptr<StoreProductVO>& product, Hooks hooks, std::string_view email) {
    if (Store().HasTransaction()) {
        // Another purchase is running and keeps the spinner. So this one fails, and `PurchaseProduct` logs why.
        Store().PurchaseProduct(product, email);
        return hooks.onEnded(End::Refused);
    }
    PurchaseFlow& flow = Store().Flow();
    flow.Begin(std::move(hooks), "StorePurchaseProcessing");
    Start(flow.Ordering(product, std::string(email)));
}

Routine PurchaseFlow::Ordering(Ptr<StoreProductVO> product, std::string email) {
    if (hooks.askIfDue && !product->IsFree()) {
        Answer<bool> isDue;
        hooks.askIfDue(isDue);
        co_await isDue;
        if (!isDue.value) {
            // The player has already bought the product on another device, so his coins here are out of date.
            CorvaneEngine::PlayerStats()->OnCoinsDiffer();
            co_return EndAs(End::NotDue);
        }
    }
    if (!Store().PurchaseProduct(product, email)) EndAs(End::Refused);
}

Delegate<void(Delegate<void(bool)>)> PurchaseFlow::OnceFetched(Delegate<bool()> isDue) {
    PurchaseFlow* flow = &Store().Flow();
    return {flow, [flow, isDue](Delegate<void(bool)> onAnswer) { Start(flow->Fetching(isDue, std::move(onAnswer))); }};
}

Routine PurchaseFlow::Fetching(Delegate<bool()> isDue, Delegate<void(bool)> onAnswer) {
    const auto player = CorvaneEngine::PlayerStats();
    player->OnCoinsDiffer();
    const Running patience = CallAfter(LongestFetchSeconds, {this, [] {}});
    while (patience && player->CoinsDiffer()) co_await NextFrame();
    co_await NextFrame(); // other data that `isDue` may need are read just after the coins
    onAnswer(!player->CoinsDiffer() && isDue());
}

void PurchaseFlow::AwaitPending(Hooks hooks) { Store().Flow().awaiting = std::move(hooks); }

void PurchaseFlow::OnCreated() {
    GameEngine::AddEventListener(StoreEvents::OnPendingPurchaseFound, {this, &PurchaseFlow::OnPendingPurchaseFound});
}

void PurchaseFlow::OnPendingPurchaseFound() { Begin(awaiting, awaiting.pendingTextKey); }

void PurchaseFlow::Begin(Hooks seller, std::string_view spinnerKey) {
    hooks = std::move(seller);
    Store().ShowStoreSpinner(GameEngine::GetLocalizedString(spinnerKey));
    Listen(true);
    hooks.onBusy(true);
}

// Listens only while a purchase runs, so that other listeners, such as the `ChainSalesManager`, are called before the seller.
void PurchaseFlow::Listen(bool isOn) {
    ToggleListener(isOn, StoreEvents::OnPurchaseSuccess, {this, &PurchaseFlow::OnPurchaseSuccess});
    ToggleListener(isOn, StoreEvents::OnPurchaseFailed, {this, &PurchaseFlow::OnPurchaseFailed});
    ToggleListener(isOn, StoreEvents::OnPurchaseCanceled, {this, &PurchaseFlow::OnPurchaseCanceled});
}

PurchaseFlow::Hooks PurchaseFlow::Finish() {
    Listen(false);
    Store().HideStoreSpinner();
    Hooks seller = std::exchange(hooks, {});
    seller.onBusy(false);
    return seller;
}

void PurchaseFlow::EndAs(End end) {
    orders += end != End::Refused && end != End::NotDue && end != End::Declined;
    Finish().onEnded(end);
}

void PurchaseFlow::OnPurchaseSuccess(const Ptr<StoreManagerEvent>& event) {
    ++orders;
    Finish().onSuccess(event);
}

void PurchaseFlow::OnPurchaseCanceled(const Ptr<StoreManagerEvent>& event) {
    if (event->StoreProductServiceResponse) OnPurchaseSuccess(event);
    else EndAs(End::AlreadyGranted);
}

void PurchaseFlow::OnPurchaseFailed(const StoreManagerEvent& event) {
    if (event.Transaction && event.Transaction->HasEndedAtTheStore()) {
        Store().ClearCurrentTransaction();
        EndAs(event.Transaction->IsPaymentPending ? End::Ordered : End::Declined);
        if (!Store().IsInitialized()) // if the app store was reached, it has already shown a message
            ShowMessageBox({.title = "StoreUnreachableTitle", .content = "StoreUnreachableContent", .confirmText = "Okay"});
        return;
    }
    if (!Store().HasTransaction()) Store().HideStoreSpinner();
    ShowFailurePopup();
}

void PurchaseFlow::ShowFailurePopup() {
    Ask("StorePurchaseFailed", "StoreTryAgain", "ContactSupportButton", true, {this, &PurchaseFlow::OnFailurePopupAnswered});
}

void PurchaseFlow::OnFailurePopupAnswered(int result) {
    if (result == ModalPopupResultCode::PrimaryAction) {
        if (Store().RetryAwardPurchase()) return;
        Store().ClearCurrentTransaction(); // this purchase must not block the next one
        EndAs(End::GivenUp);
    } else if (result == ModalPopupResultCode::SecondaryAction) {
        Store().ContactSupportForPurchaseError();
        ShowFailurePopup();
    } else {
        Ask("StoreConfirmCancelPurchase", "Yes", "No", false, {this, &PurchaseFlow::OnGivingUpAnswered}, GravePopup);
    }
}

void PurchaseFlow::OnGivingUpAnswered(int result) {
    if (result == ModalPopupResultCode::SecondaryAction) return ShowFailurePopup();
    Store().OnUserConfirmedCancelSupport();
    EndAs(End::GivenUp);
}

}
