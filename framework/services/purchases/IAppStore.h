#pragma once
#include "framework/services/purchases/PurchaseRecords.h"

namespace Com::Velquor::Pelmont {

ENUM(InitializationFailureReason, PurchasingUnavailable, NoProductsAvailable)
ENUM(PurchaseFailureReason, PurchasingUnavailable, ProductUnavailable, UserCancelled, PaymentDeclined, PaymentPending)

// A product as the app store knows it. One that was bought has a receipt.
struct AppStoreProduct {
    std::string StoreSpecificId, TransactionId, Receipt;

    FIELDS(AppStoreProduct, void, StoreSpecificId, TransactionId, Receipt)
};

// The app store calls these functions, on the main thread.
class IAppStoreListener {
public:
    // A pending purchase is delivered again at every start, until it is confirmed.
    enum class Processing { Complete, Pending };

    virtual ~IAppStoreListener() = default;

    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(InitializationFailureReason reason, std::string_view message) = 0;
    virtual Processing ProcessPurchase(const Ptr<AppStoreProduct>& product) = 0;
    virtual void OnPurchaseFailed(const Ptr<AppStoreProduct>& product, PurchaseFailureReason reason, std::string_view message) = 0;
};

// The platform's shop. It takes the money, and proves that with a receipt.
class IAppStore {
public:
    struct Listing {
        std::string id;
        StoreProductTypeEnum type = StoreProductTypeEnum::Consumable;
        float dollars = 0;
    };

    virtual ~IAppStore() = default;

    virtual void Initialize(List<Listing> catalogue, Ref<IAppStoreListener> listener) = 0;
    // The price as the store writes it for this player. Nothing if the store doesn't know the product.
    virtual std::optional<std::string> LocalizedPrice(std::string_view productId) const = 0;
    // Asks the store to sell the product. `terms` describes the offer through which the player buys it. The store doesn't read this text,
    // and returns it with the receipt, perhaps days later.
    virtual void InitiatePurchase(const std::string& productId, const std::string& terms) = 0;
    virtual void ConfirmPendingPurchase(const AppStoreProduct& product) = 0;

    // Only some stores need these two functions. The first starts services of the store, for which the game doesn't wait. The second clears
    // a log of finished purchases.
    virtual void StartOnlineServices(std::string_view /*environment*/) {}
    virtual void ClearTransactionLog() {}
};

}
