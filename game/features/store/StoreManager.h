#pragma once
#include "engine/core/Routine.h"
#include "framework/services/purchases/InAppPurchaseManager.h"
#include "game/features/store/StoreManagerEvent.h"
#include "game/slots/blocks/TimedCall.h"

namespace Com::Velquor::Pelmont {
class BaseBlockerSpinnerView;
}

namespace Com::Velquor::Corvane {

class PurchaseFlow;
class StoreView;
template <class Response> class ServiceCall;

// The store's service. It takes a receipt from the app store to the backend, stores what that grants, tells the game, and only then
// finishes the purchase at the app store. A screen sells through `PurchaseFlow`.
class StoreManager : public InAppPurchaseManager, public virtual IStore {
public:
    static constexpr const char* EmailKey = "StoreManager.EMAIL";

    using InAppPurchaseManager::InAppPurchaseManager;

    void InitializePurchases(Delegate<void()> onSuccess, Delegate<void()> onFailure) override;
    std::string GetStoreProductIdFromVO(const IStoreProductVO& product) const override;
    std::string TermsShownFor(const IStoreProductVO& product) const override;
    Ptr<IStoreProductVO> GetVOFromProduct(const AppStoreProduct& product) const override;
    // The app store's text, or else the row's price.
    std::string PriceText(const StoreProductVO& product) const;
    static bool IsFirstPurchaseValid();
    // Whether the first purchase is still to come and brings a wheel.
    static bool IsFirstPurchaseBonusAvailable();
    // The address of the latest purchase request. Empty when that had none.
    static std::string PurchaseEmail();
    static void SetPurchaseEmail(std::string_view email);

    // The way of a purchase. False when it is refused.
    bool PurchaseProduct(const Ptr<StoreProductVO>& product, std::string_view email = {});
    bool RetryAwardPurchase();
    void ContactSupportForPurchaseError() const;
    // A purchase of this run stays at the app store and comes again at the next start; one that has come again is given up for good.
    void OnUserConfirmedCancelSupport();
    PurchaseFlow& Flow() const;

    // The oldest of the purchases that earlier runs left unfinished.
    bool HasPendingProduct() const { return !pendingProducts.IsEmpty(); }
    Ptr<AppStoreProduct> PendingProduct() const { return pendingProducts.At(0); }
    bool ProcessPendingTransactions();
    // The same, but first waits until the window that is opening for the purchase has called `PurchaseFlow::AwaitPending`, or has had its
    // time.
    void ProcessPendingWhenAwaited();
    bool IsProcessingPending() const { return bool(pendingWait) || (HasPendingProduct() && currentTransaction); }

    // The window. With a product it buys that at once.
    void RequestOpenStoreWindow(const Ptr<StoreProductVO>& product = {}, bool hideMainContent = false);
    void OpenStore() override;
    void CloseStore() override;
    bool IsStoreOpen() const override;
    // The daily rewards lead into the store, but only every so often.
    static bool ShouldShowStoreAfterDailyRewards();
    static void UpdateStoreShowTimeAfterDailyRewards();
    void ShowStoreSpinner(std::string_view text);
    void HideStoreSpinner();

    // Sales and the VIP's bonus. The first three also count a sale that has ended.
    static List<Ptr<StoreSaleProductTO>> StoreSale();
    static bool HasStoreSale(const StoreProductVO& product);
    static Decimal CurrentMultiplierForProduct(const StoreProductVO& product) {
        return MultiplierOf(product, SaleMultiplierOf(product, StoreSale()), VIPBonus());
    }
    static bool DoesStoreProductHaveMultiplier(const StoreProductVO& product) { return CurrentMultiplierForProduct(product) > 1; }
    // No sale lowers a price.
    static float PercentageOffStoreProduct(const StoreProductVO&) { return 0; }
    static bool DoesStoreProductHavePercentageOff(const StoreProductVO& product) { return PercentageOffStoreProduct(product) > 0; }
    static bool IsSpecialEventRunning();
    static bool IsTimedSpecialEvent();
    // The end of the first sale that runs; the earliest date without a sale.
    static DateTime SpecialEventEndDateTime();
    // The one for the header: a timed sale before an endless one.
    static Ptr<StoreSaleProductTO> ActiveStoreSaleProductTO();
    static Ptr<StoreSaleProductTO> GetStoreSaleForProduct(const StoreProductVO& product);
    static bool VIPBonusMultiplierEnabled();
    // The VIP's bonus in percent.
    static int VIPBonus();
    static Decimal VIPBonusMultiplier() { return Decimal(VIPBonus()) / 100 + 1; }
    static bool HasVIPBonusMultiplier() { return VIPBonus() > 0; }
    static std::int64_t GetClanXpFromProductVo(const StoreProductVO& product);

    // Upsells. The chain's position is the backend's.
    static List<Ptr<OfferUpSell>> ActiveUpSells();
    static Ptr<OfferUpSell> ActiveUpSellForProduct(const StoreProductVO& product);
    static bool IsProductCurrentlyGenericUpsell(const StoreProductVO& product) { return bool(ActiveUpSellForProduct(product)); }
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
    Ptr<PurchaseStoreProductServiceResponse> grantedBefore; // while its goods are being fetched
    TimedCall fetchLimit;
    Ref<BaseBlockerSpinnerView> storeSpinnerView;
    Ref<StoreView> storeView;
    Ptr<StoreManagerEvent> requestWhileLoading;
    Ref<Object> chainPopup; // offers the next step
    bool isLoadingStore = false;
};

// Throws before the start-up has made it.
StoreManager& Store();

}
