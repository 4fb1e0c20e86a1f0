#include "game/features/store/StoreManager.h"

#include "engine/core/text/Text.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/purchases/StandInAppStore.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/IWhereabouts.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/gateway/CRMManager.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/StoreProductsConfigController.h"
#include "game/features/store/StoreSettings.h"
#include "game/features/store/window/popups/FirstPurchaseBonus.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using TransactionState = IAPTransactionStateEnum;

// How long an interrupted purchase waits for a window that can show its goods. After that, it is completed without one.
constexpr float SellerPatienceSeconds = 5;
// How long the game waits for the player's data, which include the goods of a purchase that the backend had already granted.
constexpr float GoodsPatienceSeconds = 5;

const StartUpStep startUp(StartUp::Store, [] {
    const auto store = Create<StoreManager>(Create<StandInAppStore>(ApplicationIdentifier, CorvaneEngine::PlayerId()));
    GameEngine::RegisterService<IIAPManager>(store);
    GameEngine::RegisterService<StoreManager>(store);
    GameEngine::RegisterService<IStore>(store);
});
const ApplicationHooks<StoreManager> storeHooks({.shutDown = [](StoreManager& store) { store.Destroy(); }});

// Asks the backend for the goods. If this fails, `PurchaseFlow` offers to try again.
ServiceCall<PurchaseStoreProductServiceResponse> PurchaseStoreProductService(const IAPTransaction& transaction, const std::string& email) {
    List<ServiceField> fields{GameEngine::GameVersion(), GameEngine::CurrentPlatform(), Cast<StoreProductVO>(transaction.ProductVO)->Id};
    if (!email.empty()) fields.Add(SecretField(email));
    fields.AddRange({SecretField(transaction.Reciept), transaction.TransactionId});
    return {"StoreService",
            email.empty() ? "buyProduct" : "buyProductWithEmail",
            ServiceFields::WithPlayer(std::move(fields)),
            {.hasSpinner = false, .tellsFailures = true}};
}

void StoreGoods(const PurchaseStoreProductServiceResponse& reply, const StoreProductVO& product) {
    const auto storage = GameEngine::GetService<IStorageManager>();
    if (product.PaysAmountRewarded()) storage->Store(Create<BaseStorageItem>(GameSettings().RegularCurrencyId(), reply.AmountRewarded));
    for (const Ptr<StorageItemSTO>& reward : reply.Rewards) {
        if (!reward) continue;
        const auto item = Create<BaseStorageItem>(reward->StorageItemId, reward->AmountToStore);
        if (storage->CanStore(item)) storage->Store(item);
    }
}

void TakeState(const ServiceCall<PurchaseStoreProductServiceResponse>& purchase) {
    const auto reply = purchase.Reply();
    const auto player = CorvaneEngine::PlayerStats();
    FeatureState::Distribute(StoreReply{*reply->PlayerTO, reply->Slices});
    if (reply->VIPStatusTO) player->SetVIPStatusTO(reply->VIPStatusTO);
    const auto state = Cast<PlayerStateManager>(GameEngine::GetService<IPlayerStateManager>());
    if (state->ValidateOnPlayerStatsRecieved(purchase, *reply->PlayerTO))
        player->PlayerStatsTO()->TotalPayments = reply->PlayerTO->TotalPayments;
}

}

StoreManager& Store() { return *GameEngine::GetService<StoreManager>(); }

void StoreManager::OnCreated() { flow = Create<PurchaseFlow>(); }
PurchaseFlow& StoreManager::Flow() const { return *flow; }

void StoreManager::InitializePurchases(Delegate<void()> onSuccess, Delegate<void()> onFailure) {
    Initialize(GameEngine::GetVOList<StoreProductVO>().Select([](const auto& row) -> Ptr<IStoreProductVO> { return row; }),
               std::move(onSuccess), std::move(onFailure));
}

void StoreManager::OnInitialized() {
    InAppPurchaseManager::OnInitialized();
    GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnStoreInitialized);
}

void StoreManager::Destroy() {
    pendingProducts.Clear();
    InAppPurchaseManager::Destroy();
}

std::string StoreManager::GetStoreProductIdFromVO(const IStoreProductVO& product) const {
    return EnvironmentConfig::IsProd() ? product.StoreProductId() : Format("{0}.{1}", ApplicationIdentifier, product.StoreProductId());
}

Ptr<IStoreProductVO> StoreManager::GetVOFromProduct(const AppStoreProduct& product) const {
    const std::string& id = product.StoreSpecificId;
    return GameEngine::GetConfigController<StoreProductsConfigController>()->GetProductVOFromProductId(
        EnvironmentConfig::IsProd() ? id : id.substr(id.rfind('.') + 1));
}

std::string StoreManager::PriceText(const StoreProductVO& product) const {
    return GetProductLocalizedPrice(product).value_or(Format("{0:C2}", product.Price));
}

bool StoreManager::IsFirstPurchaseValid() { return CorvaneEngine::PlayerStats()->TotalPayments() == 0; }
bool StoreManager::IsFirstPurchaseBonusAvailable() {
    return IsFirstPurchaseValid() && GameSettings<StoreSettings>().AllowFirstPurchaseBonus();
}

std::string StoreManager::PurchaseEmail() { return GameEngine::LocalPlayerDataManager()->GetString(EmailKey); }

void StoreManager::SetPurchaseEmail(std::string_view email) {
    if (email.empty()) GameEngine::LocalPlayerDataManager()->DeleteEntry(EmailKey);
    else GameEngine::LocalPlayerDataManager()->SetString(EmailKey, email);
}

bool StoreManager::PurchaseProduct(const Ptr<StoreProductVO>& product, std::string_view email) {
    SetPurchaseEmail(email);
    if (currentTransaction) {
        GameEngine::LogError("An ongoing purchase is already in place! Previous Transaction {0}",
                             currentTransaction->ProductVO->StoreProductId());
        return false;
    }
    const Ptr<IAPTransaction> transaction = InitiatePurchase(product, {this, &StoreManager::OnInitiatePurchaseCallback});
    if (!transaction) {
        GameEngine::LogError("Failed to create a transaction, PurchaseProduct request failed for Product {0}",
                             product ? product->ProductId : "");
        return false;
    }
    GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseRequest, transaction);
    return true;
}

void StoreManager::OnInitiatePurchaseCallback(Ptr<IAPTransaction> transaction) {
    if (transaction->State == TransactionState::ExternalSuccess) TryAwardPurchase();
    else GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseFailed, transaction);
}

void StoreManager::TryAwardPurchase() {
    const Ptr<IAPTransaction> transaction = currentTransaction;
    const bool isDue =
        transaction && (transaction->State == TransactionState::ExternalSuccess || transaction->State == TransactionState::InternalFailed);
    if (!isDue || transaction->Reciept.empty() || !transaction->ProductVO || transaction->TransactionId.empty()) {
        GameEngine::LogError("TryAwardPurchase: Could not find a valid transaction. CurrentTransaction: {0}",
                             transaction ? transaction->ToString() : "");
        return GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseFailed, transaction);
    }
    transaction->State = TransactionState::InternalProcessing;
    Start(AwardPurchase(transaction));
}

Routine StoreManager::AwardPurchase(Ptr<IAPTransaction> transaction) {
    auto purchase = PurchaseStoreProductService(*transaction, PurchaseEmail());
    co_await purchase;
    if (purchase) OnProductPurchaseServiceSuccess(purchase);
    else if (purchase.HasCome()) OnProductPurchaseServiceFailure(purchase.Reply());
    // If the backend hasn't replied at all, the gateway shows its own popup. The purchase is then completed at the game's next start.
}

void StoreManager::OnProductPurchaseServiceSuccess(const ServiceCall<PurchaseStoreProductServiceResponse>& purchase) {
    const auto reply = purchase.Reply();
    // The player has paid, so the purchase must stay open until he surely has his goods. A reply without a player or with an unknown
    // product doesn't prove that.
    const Ptr<StoreProductVO> product = RowNamed<StoreProductVO>(reply->ProductId);
    if (!product || !reply->PlayerTO) return OnProductPurchaseServiceFailure(reply);

    if (!currentTransaction) {
        GameEngine::LogError("OnProductPurchaseServiceSuccess: Could not find a current transaction.");
        return GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseFailed);
    }
    pendingProducts.Remove(currentTransaction->Product);
    StoreGoods(*reply, *product);
    currentTransaction->State = TransactionState::InternalSuccess;
    RecordPurchase(product->RewardSystemEnum() == StoreRewardSystemEnum::DailyRewards ? 0 : reply->AmountRewarded);
    TakeState(purchase);
    GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseSuccess, currentTransaction, reply);
    ConfirmPurchase();
    ClearCurrentTransaction();
}

void StoreManager::RecordPurchase(std::int64_t coins) const {
    const auto product = Cast<StoreProductVO>(currentTransaction->ProductVO);
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!product || !analytics)
        return GameEngine::LogError("Failed to get StoreProductVO from transaction, logging purchase event failed.");
    Guarded([&] {
        analytics->RecordPurchase(product->ProductId, Decimal::From(product->Price).ToDouble(), double(coins), "USD",
                                  currentTransaction->StoreId(), currentTransaction->TransactionId);
    });
}

void StoreManager::OnProductPurchaseServiceFailure(const Ptr<PurchaseStoreProductServiceResponse>& reply) {
    const Ptr<IAPTransaction> transaction = currentTransaction;
    if (!transaction) {
        GameEngine::LogError("OnProductPurchaseServiceFailure: Could not find a current transaction.");
        return GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseFailed);
    }
    if (reply && reply->ResultCode == ServicesErrorCodes::STORE_RECEIPT_ALREADY_FULFILLED) return FetchGrantedGoods(reply);
    transaction->State = TransactionState::InternalFailed;
    GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseFailed, transaction);
}

// The backend has granted this purchase before, but its reply was lost. Fetches the player's data, which include the goods.
void StoreManager::FetchGrantedGoods(const Ptr<PurchaseStoreProductServiceResponse>& reply) {
    const auto player = CorvaneEngine::PlayerStats();
    // If the game has been restarted since the purchase, the balance may already include its coins. Otherwise they are missing, and
    // `OnCoinsDiffer` corrects that.
    if (pendingProducts.Contains(currentTransaction->Product)) player->RequestFetchStateIfInLobby();
    else player->OnCoinsDiffer();

    const auto* whereabouts = GameEngine::FindService<IWhereabouts>();
    if (whereabouts && whereabouts->StaysInLobby()) {
        grantedBefore = reply;
        GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &StoreManager::OnGrantedGoodsFetched});
        fetchLimit = CallAfter(GoodsPatienceSeconds, {this, &StoreManager::OnGrantedGoodsFetched});
    } else {
        OnGrantedGoodsFetched();
    }
}

// Ends a purchase that the backend had already granted before. The event contains the backend's reply, so that the seller can show the
// goods. It contains none for a free product that the player has taken on another device.
void StoreManager::OnGrantedGoodsFetched() {
    GameEngine::RemoveEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &StoreManager::OnGrantedGoodsFetched});
    fetchLimit.Stop();
    const auto reply = std::exchange(grantedBefore, nullptr);
    const Ptr<IAPTransaction> transaction = currentTransaction;
    if (!transaction) return;
    DeleteProductPurchase(transaction->Product);
    pendingProducts.Remove(transaction->Product);
    ClearCurrentTransaction();
    GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnPurchaseCanceled, transaction,
                                            reply && !reply->ProductId.empty() ? reply : nullptr);
}

bool StoreManager::RetryAwardPurchase() {
    if (!currentTransaction) {
        GameEngine::LogError("RetryAwardPurchase: Could not find a current transaction.");
    } else if (currentTransaction->State == TransactionState::InternalFailed) {
        TryAwardPurchase();
        return true;
    } else if (currentTransaction->State == TransactionState::ExternalFailed) {
        DeleteProductPurchase(currentTransaction->Product);
        pendingProducts.Remove(currentTransaction->Product);
        ClearCurrentTransaction();
        GameEngine::LogError("RetryAwardPurchase: External failed products should not be retried.");
    } else {
        GameEngine::LogError("RetryAwardPurchase: Invalid transaction state [{0}]", currentTransaction->State);
    }
    return false;
}

void StoreManager::ContactSupportForPurchaseError() const {
    if (currentTransaction) CRMManager::ContactSupportForPurchaseError(currentTransaction->TransactionId);
}

void StoreManager::OnUserConfirmedCancelSupport() {
    // Gives up only this purchase, and not other interrupted ones.
    if (currentTransaction && pendingProducts.Remove(currentTransaction->Product)) DeleteProductPurchase(currentTransaction->Product);
    ClearCurrentTransaction();
}

IAppStoreListener::Processing StoreManager::OnPendingTransactionReceived(const Ptr<AppStoreProduct>& product) {
    pendingProducts.Add(product);
    return Processing::Pending;
}

bool StoreManager::ProcessPendingTransactions() {
    const Ptr<AppStoreProduct> pendingProduct = PendingProduct();
    if (!pendingProduct || currentTransaction) return false;
    currentTransaction = Create<IAPTransaction>(GetVOFromProduct(*pendingProduct), IAPPurchaseDelegate());
    currentTransaction->State = TransactionState::ExternalSuccess;
    currentTransaction->Product = pendingProduct;
    currentTransaction->Reciept = pendingProduct->Receipt;
    currentTransaction->TransactionId = pendingProduct->TransactionId;
    GameEngine::DispatchEvent(StoreEvents::OnPendingPurchaseFound);
    TryAwardPurchase();
    return true;
}

void StoreManager::ProcessPendingWhenAwaited() { pendingWait = Start(AwaitSellerOfPending()); }

Routine StoreManager::AwaitSellerOfPending() {
    const Running patience = CallAfter(SellerPatienceSeconds, {this, [] {}});
    while (patience && !flow->IsPendingAwaited()) co_await NextFrame();
    ProcessPendingTransactions();
}

}
