/*
 * Plays the part of an app store: a dialog asks how a purchase ends, and the listener is told. The
 * order, with its time and terms, is fixed before the dialog opens, and is signed into a receipt
 * if the player buys or the payment is pending. `unfinished` mirrors the buyer's file: a purchase
 * enters both before it is delivered, and is removed when the listener returns Complete or calls
 * ConfirmPendingPurchase. Initialize must come first, as it sets the listener and delivers what an
 * earlier run left.
 */
#include "framework/services/purchases/StandInAppStore.h"

#include "engine/core/Json.h"
#include "engine/core/Routine.h"
#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor::Pelmont {

// The dialog that is shown in place of a real app store's.
class StandInPurchaseDialog : public BaseViewComponent {
public:
    using Choice = StandInAppStore::Choice;

    void Populate(std::string_view productId, std::string_view price, Delegate<void(Choice)> onChosen) {
        productText->SetText(productId);
        priceText->SetText(price);
        const auto wire = [&](const Ref<Button>& button, Choice choice) {
            // The dialog is told to hide before the choice is passed on, since that may run the
            // game's purchase callback at once.
            button->SetOnClick({this, [this, onChosen, choice] { AudioUtils::PlayButtonSound(), Hide(true), onChosen(choice); }});
        };
        wire(payButton, Choice::Buy);
        wire(cancelButton, Choice::Cancel);
        wire(failButton, Choice::Fail);
        wire(pendingButton, Choice::Pending);
    }

private:
    // Populate uses all of these without a null check, so they must be set before it is called.
    Ref<Label> productText, priceText;
    Ref<Button> payButton, cancelButton, failButton, pendingButton;

    FIELDS(StandInPurchaseDialog, BaseViewComponent, productText, priceText, payButton, cancelButton, failButton, pendingButton)
};

COMPONENT(StandInPurchaseDialog)

namespace {

struct UnfinishedPurchases {
    List<Ptr<AppStoreProduct>> Purchases;

    FIELDS(UnfinishedPurchases, void, Purchases)
};

}

std::string StandInAppStore::PathOf(std::string_view buyerId) {
    // The hash gives each buyer a file name of fixed length, whatever characters the id holds.
    return Files::Combine(Device::DataFolder(), "app_store_" + Digest::Md5Hex(buyerId) + ".json");
}

void StandInAppStore::Initialize(List<Listing> products, Ref<IAppStoreListener> newListener) {
    catalogue = std::move(products);
    listener = newListener;
    try {
        if (const auto text = Files::Read(PathOf(buyerId))) unfinished = FromJson<UnfinishedPurchases>(*text)->Purchases;
    } catch (const std::exception& failure) {
        // Sells nothing if the file can't be read. It may hold unfinished purchases, which the next purchase would overwrite.
        return listener->OnInitializeFailed(InitializationFailureReason::PurchasingUnavailable, failure.what());
    }
    // Deliver and ConfirmPendingPurchase dereference each entry, so a null from the file must not
    // stay in the list.
    unfinished.RemoveAll([](const Ptr<AppStoreProduct>& purchase) { return !purchase; });
    // Goes through a copy, because Deliver removes finished purchases from `unfinished`.
    // OnInitialized comes afterwards, so InAppPurchaseManager can't confirm a purchase during this
    // loop and has to return Complete instead.
    for (const Ptr<AppStoreProduct>& purchase : List(unfinished)) Deliver(purchase);
    listener->OnInitialized();
}

std::optional<std::string> StandInAppStore::LocalizedPrice(std::string_view productId) const {
    for (const Listing& listing : catalogue)
        if (listing.id == productId) return Format("${0:F2}", listing.dollars);
    return std::nullopt;
}

void StandInAppStore::InitiatePurchase(const std::string& productId, const std::string& terms) {
    const std::optional<std::string> price = LocalizedPrice(productId);
    const auto dialog =
        price ? GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<StandInPurchaseDialog>("StandInPurchaseDialog")
              : nullptr;
    const StandInReceipt order{applicationId, productId, Digest::NewGuid(), buyerId, ServerTime::UtcNow().UnixMilliseconds(), terms};
    if (dialog) return dialog->Populate(productId, *price, {this, [this, order](Choice choice) { OnChosen(order, choice); }});
    // Delayed, since the buyer's callback must not run before InitiatePurchase returns.
    CallAfter(0, {this, [this] { listener->OnPurchaseFailed(nullptr, PurchaseFailureReason::ProductUnavailable, {}); }});
}

void StandInAppStore::OnChosen(const StandInReceipt& order, Choice choice) {
    using enum PurchaseFailureReason;
    const auto fail = [&](PurchaseFailureReason reason) {
        // This product has no transaction id. When the listener confirms it,
        // ConfirmPendingPurchase finds no match, and a pending purchase stays saved.
        listener->OnPurchaseFailed(Create<AppStoreProduct>(AppStoreProduct{.StoreSpecificId = order.ProductId}), reason, {});
    };
    if (choice == Choice::Cancel) return fail(UserCancelled);
    if (choice == Choice::Fail) return fail(PaymentDeclined);

    const auto purchase = unfinished.Add(Create<AppStoreProduct>(AppStoreProduct{order.ProductId, order.TransactionId, order.Signed()}));
    if (!Save()) {
        // Takes back the entry just added. If it stayed, a later Save would write a purchase that
        // was reported as failed.
        unfinished.TakeLast();
        return fail(PurchasingUnavailable);
    }
    if (choice == Choice::Pending) fail(PaymentPending); // the payment is approved later, while the game is closed
    else Deliver(purchase);
}

void StandInAppStore::Deliver(const Ptr<AppStoreProduct>& purchase) {
    if (listener->ProcessPurchase(purchase) == IAppStoreListener::Processing::Complete) ConfirmPendingPurchase(*purchase);
}

void StandInAppStore::ConfirmPendingPurchase(const AppStoreProduct& product) {
    // Copied, because `product` may belong to the entry that RemoveAll destroys.
    const std::string transactionId = product.TransactionId;
    if (unfinished.RemoveAll([&](const Ptr<AppStoreProduct>& one) { return one->TransactionId == transactionId; }) > 0) Save();
}

bool StandInAppStore::Save() {
    try {
        Files::Write(PathOf(buyerId), ToJson(UnfinishedPurchases{unfinished}), Files::Access::OwnerOnly);
        return true;
    } catch (const FileError& failure) {
        GameEngine::LogError(failure);
        return false;
    }
}

}
