#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/services/purchases/IAPTransaction.h"

namespace Com::Velquor::Pelmont {

using IAPDelegate = Delegate<void()>;

// Buys products at the app store, one at a time.
class IIAPManager : public virtual IGameService {
public:
    // Registers the active products that cost money, and then calls either `onSuccess` or `onFail`.
    virtual void Initialize(const List<Ptr<IStoreProductVO>>& products, IAPDelegate onSuccess, IAPDelegate onFail) = 0;
    // Starts a purchase and returns its transaction. Empty if another one is open, or if the product is inactive. `callback` is never
    // called before this function returns.
    virtual Ptr<IAPTransaction> InitiatePurchase(const Ptr<IStoreProductVO>& product, IAPPurchaseDelegate callback) = 0;
};

// The layer between the game and the app store. A purchase stays unfinished there until the game confirms it, so one that is interrupted
// is delivered again at the next start.
class InAppPurchaseManager : public Object, public virtual IIAPManager, public IAppStoreListener {
public:
    explicit InAppPurchaseManager(Ptr<IAppStore> appStore) : appStore(std::move(appStore)) {}

    void Initialize(const List<Ptr<IStoreProductVO>>& products, IAPDelegate onSuccess, IAPDelegate onFail) override;
    bool IsInitialized() const { return isInitialized; }

    Ptr<IAPTransaction> InitiatePurchase(const Ptr<IStoreProductVO>& product, IAPPurchaseDelegate callback) override;
    bool HasTransaction() const { return bool(currentTransaction); }
    // Tells the app store that the player has got what he bought in the current transaction. Call ClearCurrentTransaction afterwards.
    void ConfirmPurchase();
    // Finishes a purchase at the app store without ConfirmPurchase, because it has failed, was given up or had already been paid out.
    // Otherwise the store would deliver it again.
    void DeleteProductPurchase(const Ptr<AppStoreProduct>& product);
    void ClearCurrentTransaction() { currentTransaction = nullptr; }

    // The product's price as the app store writes it, but without ".00". Nothing if the app store has no price.
    std::optional<std::string> GetProductLocalizedPrice(const IStoreProductVO& product) const;
    // The product's price in dollars. -1 if the app store has no price, and 0 if its text isn't a number of dollars.
    float GetProductLocalizedFloatPrice(const IStoreProductVO& product) const;

    virtual std::string GetStoreProductIdFromVO(const IStoreProductVO& product) const { return product.StoreProductId(); }
    // The terms on which the player orders, as JSON: the sale, the VIP bonus and so on. They come back with the receipt, so he gets exactly
    // that, even if the payment is approved days later.
    virtual std::string TermsShownFor(const IStoreProductVO&) const { return {}; }
    virtual Ptr<IStoreProductVO> GetVOFromProduct(const AppStoreProduct& product) const = 0;
    bool IsValidProduct(const Ptr<AppStoreProduct>& product) const;

    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    void Destroy() override;

protected:
    void OnInitialized() override;
    // Called for a valid purchase that isn't the one in `currentTransaction`, such as one from an earlier run of the game.
    virtual Processing OnPendingTransactionReceived(const Ptr<AppStoreProduct>& product) = 0;

    Ptr<IAPTransaction> currentTransaction;

private:
    void OnInitializeFailed(InitializationFailureReason reason, std::string_view message) override;
    Processing ProcessPurchase(const Ptr<AppStoreProduct>& product) override;
    void OnPurchaseFailed(const Ptr<AppStoreProduct>& product, PurchaseFailureReason reason, std::string_view message) override;

    bool IsAwaited(const AppStoreProduct& product) const;
    void CompleteFreePurchase(const Ptr<IAPTransaction>& transaction);
    void EndStorePart(IAPTransactionStateEnum state);

    Ptr<IAppStore> appStore;
    IAPDelegate onInitSuccess, onInitFail;
    bool isInitialized = false;
};

}
