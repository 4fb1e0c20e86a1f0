/*
 * Runs one purchase at a time between the game and the app store. InitiatePurchase opens
 * `currentTransaction` and goes to the store, to a short timer for a free product, or to a delayed
 * failure if the store isn't ready. The results meet in EndStorePart, which sets the state and
 * calls the buyer's callback. The transaction stays open after that and blocks the next purchase
 * until ClearCurrentTransaction. Purchases that it doesn't wait for go to
 * OnPendingTransactionReceived.
 */
#include "framework/services/purchases/InAppPurchaseManager.h"

#include "engine/core/Routine.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

namespace {

constexpr double FreePurchaseSeconds = 0.5;
constexpr const char* OnlineServicesEnvironment = "production";

}

void InAppPurchaseManager::Initialize(const List<Ptr<IStoreProductVO>>& products, IAPDelegate onSuccess, IAPDelegate onFail) {
    isInitialized = false;
    // Kept before the store is called, since it may answer within its own Initialize, as
    // StandInAppStore does.
    onInitSuccess = std::move(onSuccess);
    onInitFail = std::move(onFail);
    Guarded([&] { appStore->StartOnlineServices(OnlineServicesEnvironment); });
    List<IAppStore::Listing> catalogue;
    // Free products are left out because CompleteFreePurchase finishes them without the store.
    for (const Ptr<IStoreProductVO>& product : products)
        if (product->IsOnSale() && !product->IsFree())
            catalogue.Add({GetStoreProductIdFromVO(*product), product->ProductTypeEnum(), product->PriceInDollars()});
    appStore->Initialize(std::move(catalogue), this);
}

void InAppPurchaseManager::OnInitialized() {
    isInitialized = true;
    // The delegate is emptied before it runs, so a callback that calls Initialize again doesn't
    // lose its new delegates.
    std::exchange(onInitSuccess, {})();
}

void InAppPurchaseManager::OnInitializeFailed(InitializationFailureReason reason, std::string_view message) {
    GameEngine::LogError("IAP Manager initialize error: [{0}], message: [{1}]", reason, message);
    std::exchange(onInitFail, {})();
}

void InAppPurchaseManager::Destroy() {
    if (appStore) Guarded([&] { appStore->ClearTransactionLog(); });
    currentTransaction = nullptr;
    appStore = nullptr;
    onInitSuccess = onInitFail = {};
    isInitialized = false;
}

Ptr<IAPTransaction> InAppPurchaseManager::InitiatePurchase(const Ptr<IStoreProductVO>& product, IAPPurchaseDelegate callback) {
    if (!product || currentTransaction || !product->IsOnSale()) {
        // The same text is logged for all three refusals. An empty CurrentTransaction in it means
        // that the product was null or not on sale.
        GameEngine::LogWarning("An ongoing purchase is taking place, aborting InitiatePurchase request. CurrentTransaction: {0}",
                               currentTransaction ? currentTransaction->ToString() : "");
        return nullptr;
    }
    const auto transaction = currentTransaction = Create<IAPTransaction>(product, std::move(callback));
    // Must be set before the store is asked, as IsAwaited accepts a product only in this state.
    transaction->State = IAPTransactionStateEnum::ExternalInitiated;
    if (product->IsFree()) CallAfter(FreePurchaseSeconds, {this, [this, transaction] { CompleteFreePurchase(transaction); }});
    else if (isInitialized) appStore->InitiatePurchase(GetStoreProductIdFromVO(*product), TermsShownFor(*product));
    else CallAfter(0, {this, [this] { OnPurchaseFailed(nullptr, PurchaseFailureReason::PurchasingUnavailable, {}); }});
    return transaction;
}

void InAppPurchaseManager::CompleteFreePurchase(const Ptr<IAPTransaction>& transaction) {
    // The timer may outlive its transaction. If A is cleared after 0.2 s and B is opened, A's
    // timer finds B at 0.5 s and must not complete it.
    if (transaction != currentTransaction) return;
    transaction->TransactionId = "Free-" + Digest::NewGuid();
    transaction->Reciept = DateTime::UtcNow().ToString("o");
    EndStorePart(IAPTransactionStateEnum::ExternalSuccess);
}

void InAppPurchaseManager::EndStorePart(IAPTransactionStateEnum state) {
    // The copy keeps the transaction alive if the callback calls ClearCurrentTransaction. Callers
    // must have checked that there is one.
    const Ptr<IAPTransaction> transaction = currentTransaction;
    transaction->State = state;
    transaction->CallbackDelegate(transaction);
}

bool InAppPurchaseManager::IsValidProduct(const Ptr<AppStoreProduct>& product) const {
    return product && !product->Receipt.empty() && !product->StoreSpecificId.empty() && GetVOFromProduct(*product);
}

// Whether the open transaction waits for this product. The app store may also deliver an older purchase that has been approved only now.
bool InAppPurchaseManager::IsAwaited(const AppStoreProduct& product) const {
    // Once the state is ExternalSuccess, a second delivery of the same product counts as a pending
    // purchase and not as this one.
    return currentTransaction && currentTransaction->State == IAPTransactionStateEnum::ExternalInitiated &&
           GetStoreProductIdFromVO(*currentTransaction->ProductVO) == product.StoreSpecificId;
}

IAppStoreListener::Processing InAppPurchaseManager::ProcessPurchase(const Ptr<AppStoreProduct>& product) {
    // Complete tells the store to finish a purchase that lacks a receipt, an id or a known
    // product, so that it isn't delivered at every start.
    if (!IsValidProduct(product)) return Processing::Complete;
    if (!IsAwaited(*product)) return OnPendingTransactionReceived(product);
    currentTransaction->TransactionId = product->TransactionId;
    currentTransaction->Reciept = product->Receipt;
    currentTransaction->Product = product;
    EndStorePart(IAPTransactionStateEnum::ExternalSuccess);
    return Processing::Pending;
}

void InAppPurchaseManager::OnPurchaseFailed(const Ptr<AppStoreProduct>& product, PurchaseFailureReason reason, std::string_view message) {
    if (!message.empty())
        GameEngine::LogError(">>> OnPurchaseFailed: [productId: {0}, message: {1}]", product ? product->StoreSpecificId : "", message);
    GameEngine::LogError(">>> OnPurchaseFailed: [{0}]", reason);
    DeleteProductPurchase(product);
    if (!currentTransaction) return GameEngine::LogError("OnPurchaseFailed: Could not find a current transaction [{0}]", reason);
    // A pending payment ends as ExternalFailed too, so this flag tells it from a declined one. It
    // must be set before the callback runs.
    currentTransaction->IsPaymentPending = reason == PurchaseFailureReason::PaymentPending;
    EndStorePart(reason == PurchaseFailureReason::UserCancelled ? IAPTransactionStateEnum::ExternalCancelled
                                                                : IAPTransactionStateEnum::ExternalFailed);
}

void InAppPurchaseManager::ConfirmPurchase() {
    // Tested first, since a free transaction has no `Product` and would end in the error below.
    if (currentTransaction && currentTransaction->ProductVO->IsFree()) GameEngine::DebugMsg("No Need to Confirm Free Purchase");
    else if (currentTransaction && currentTransaction->Product && isInitialized)
        appStore->ConfirmPendingPurchase(*currentTransaction->Product);
    else GameEngine::LogError("ConfirmPurchase: Invalid transaction.");
}

void InAppPurchaseManager::DeleteProductPurchase(const Ptr<AppStoreProduct>& product) {
    if (product && isInitialized) appStore->ConfirmPendingPurchase(*product);
    GameEngine::LogEntry("DeleteProductPurchase: product [{0}], transaction [{1}]", product ? product->StoreSpecificId : "",
                         product ? product->TransactionId : "");
}

std::optional<std::string> InAppPurchaseManager::GetProductLocalizedPrice(const IStoreProductVO& product) const {
    if (!isInitialized) return std::nullopt;
    if (product.IsFree()) return GameEngine::GetLocalizedString("Free");
    const std::optional<std::string> price = appStore->LocalizedPrice(GetStoreProductIdFromVO(product));
    if (!price) GameEngine::LogWarning("Unable to find storeController or product metadata. Returning null.");
    // "$5.00" becomes "$5", while "$4.99" stays as it is.
    return price && price->ends_with(".00") ? Text::Replace(*price, ".00", "") : price;
}

float InAppPurchaseManager::GetProductLocalizedFloatPrice(const IStoreProductVO& product) const {
    // "$4.99" is read as 4.99. Free products aren't registered, so a store that goes by its
    // catalogue leads to -1 for them, not 0.
    const auto price = isInitialized ? appStore->LocalizedPrice(GetStoreProductIdFromVO(product)) : std::nullopt;
    return price ? Parse::Float(Text::Replace(*price, "$", "")).value_or(0) : -1;
}

}
