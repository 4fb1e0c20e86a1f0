#pragma once
#include "engine/core/Routine.h"
#include "framework/services/purchases/InAppPurchaseManager.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor::Pelmont {
class BaseBlockerSpinnerView;
}

namespace Com::Velquor::Corvane {

class PurchaseFlow;
class StoreView;
template <class Response> class ServiceCall;

// The store's service. When the player has paid, it sends the app store's receipt to the backend, stores the goods, and sends an event.
// Only then does it tell the app store that the purchase is complete. Screens must sell through `PurchaseFlow`.
class StoreManager : public InAppPurchaseManager, public virtual IStore {
public:
    static constexpr const char* EmailKey = "StoreManager.EMAIL";

    using InAppPurchaseManager::InAppPurchaseManager;

    void InitializePurchases(Delegate<void()> onSuccess, Delegate<void()> onFailure) override;
    std::string GetStoreProductIdFromVO(const IStoreProductVO& product) const override;
    std::string TermsShownFor(const IStoreProductVO& product) const override;
    Ptr<IStoreProductVO> GetVOFromProduct(const AppStoreProduct& product) const override;
    // The price as the app store writes it. If the store has none, the price is made from the product's row.
    std::string PriceText(const StoreProductVO& product) const;
    static bool IsFirstPurchaseValid();
    // Whether the player will get the bonus wheel with his next purchase, as he has never bought anything.
    static bool IsFirstPurchaseBonusAvailable();
    // The e-mail address that the backend gets with the last purchase. The device stores it, so that it isn't lost if the purchase is
    // completed only at the game's next start. Empty for most products, which need none.
    static std::string PurchaseEmail();
    static void SetPurchaseEmail(std::string_view email);

    // Used by `PurchaseFlow`. `PurchaseProduct` returns false if the purchase can't start.
    bool PurchaseProduct(const Ptr<StoreProductVO>& product, std::string_view email = {});
    bool RetryAwardPurchase();
    void ContactSupportForPurchaseError() const;
    // Gives up the purchase that is being processed. At the game's next start, the app store reports it again, and the game tries to
    // complete it. If the player gives it up then, too, it isn't reported again.
    void OnUserConfirmedCancelSupport();
    PurchaseFlow& Flow() const;

    // The purchases that weren't finished before the game was closed. `PendingProduct` is the oldest one.
    bool HasPendingProduct() const { return !pendingProducts.IsEmpty(); }
    Ptr<AppStoreProduct> PendingProduct() const { return pendingProducts.At(0); }
    bool ProcessPendingTransactions();
    // Completes the oldest interrupted purchase as soon as the window that sells the product is open, or else after a few seconds.
    void ProcessPendingWhenAwaited();
    bool IsProcessingPending() const { return bool(pendingWait) || (HasPendingProduct() && currentTransaction); }

    // Opens the store's window. If there is a `product`, its purchase starts at once.
    void RequestOpenStoreWindow(const Ptr<StoreProductVO>& product = {}, bool hideMainContent = false);
    void OpenStore() override;
    void CloseStore() override;
    bool IsStoreOpen() const override;
    // Whether the store may open by itself after the daily rewards. Some time must have passed since it last did.
    static bool ShouldShowStoreAfterDailyRewards();
    static void UpdateStoreShowTimeAfterDailyRewards();
    void ShowStoreSpinner(std::string_view text);
    void HideStoreSpinner();

    // These functions tell how sales and the VIP bonus raise the coins that a product brings. A sale that has just ended still counts until
    // the player's data is fetched again, as the backend pays what the store has shown him.
    static List<Ptr<StoreSaleProductTO>> StoreSale();
    static bool HasStoreSale(const StoreProductVO& product);
    static Decimal CurrentMultiplierForProduct(const StoreProductVO& product) {
        return MultiplierOf(product, SaleMultiplierOf(product, StoreSale()), VIPBonus());
    }
    // By how much a sale lowers the product's price. Always 0, as sales add coins instead. So the store's tiles never show their label for
    // a lower price.
    static float PercentageOffStoreProduct(const StoreProductVO&) { return 0; }
    static bool DoesStoreProductHavePercentageOff(const StoreProductVO& product) { return PercentageOffStoreProduct(product) > 0; }
    // The sale that the window's header shows. If several run, this is one with an end, so that the header can count down to it.
    static Ptr<StoreSaleProductTO> ActiveStoreSaleProductTO();
    static Ptr<StoreSaleProductTO> GetStoreSaleForProduct(const StoreProductVO& product);
    static bool VIPBonusMultiplierEnabled();
    // How many percent more coins the player gets in the store because of his VIP tier.
    static int VIPBonus();
    static Decimal VIPBonusMultiplier() { return Decimal(VIPBonus()) / 100 + 1; }
    static bool HasVIPBonusMultiplier() { return VIPBonus() > 0; }
    static std::int64_t GetClanXpFromProductVo(const StoreProductVO& product);

    // Chains of purchases: after buying a product, the player is offered it again with more coins. The backend stores which step he has
    // reached.
    static List<Ptr<OfferUpSell>> ActiveUpSells();
    static Ptr<OfferUpSell> ActiveUpSellForProduct(const StoreProductVO& product);
    bool IsInOfferUpsellFlow() const override { return bool(chainPopup); }
    void OnChainStepShown(Ref<Object> popup) { chainPopup = std::move(popup); }
    void ResetOfferUpsell();

    GameServiceTypeEnum GameServiceType() const override { return InAppPurchaseManager::GameServiceType(); }
    void Destroy() override;

protected:
    void OnCreated() override;

private:
    void OnInitialized() override;
    Processing OnPendingTransactionReceived(const Ptr<AppStoreProduct>& product) override;
    Routine AwaitSellerOfPending();
    Routine ResettingOfferUpsell();

    void OnInitiatePurchaseCallback(Ptr<IAPTransaction> transaction);
    void TryAwardPurchase();
    Routine AwardPurchase(Ptr<IAPTransaction> transaction);
    void OnProductPurchaseServiceSuccess(const ServiceCall<PurchaseStoreProductServiceResponse>& purchase);
    void OnProductPurchaseServiceFailure(const Ptr<PurchaseStoreProductServiceResponse>& reply);
    void FetchGrantedGoods(const Ptr<PurchaseStoreProductServiceResponse>& reply);
    void OnGrantedGoodsFetched();
    void RecordPurchase(std::int64_t coins) const;

    void ShowStore();

    Ptr<PurchaseFlow> flow;
    List<Ptr<AppStoreProduct>> pendingProducts;
    Running pendingWait;
    // The reply to a purchase that the backend had already granted. Set only while the game fetches the player's data, which include the
    // goods.
    Ptr<PurchaseStoreProductServiceResponse> grantedBefore;
    Running fetchLimit;
    Ref<BaseBlockerSpinnerView> storeSpinnerView;
    Ref<StoreView> storeView;
    Ptr<StoreManagerEvent> requestWhileLoading;
    Ref<Object> chainPopup; // after a purchase, offers the same product once more, with more coins
    bool isLoadingStore = false;
};

StoreManager& Store();

}
