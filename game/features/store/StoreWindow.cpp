// The part of `StoreManager` that opens the store's window and its spinner. Also lets the lobby complete interrupted purchases.
#include "engine/ui/graphics/Afterimage.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/views/ReadAhead.h"
#include "framework/ui/screens/BaseBlockerSpinnerView.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreSettings.h"
#include "game/features/store/window/StoreView.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr const char* StoreAssetId = "MainStoreView";
constexpr const char* AfterDailyRewardsKey = "StoreManager.SFDR";

// Opens the window that sells this product. Returns false if that is the store's own window, or if the window can't be opened.
bool OpenSellerOf(const StoreProductVO& product, PlayerHomeView& lobby) {
    switch (const StoreRewardSystemEnum system = product.RewardSystemEnum()) {
    case StoreRewardSystemEnum::DailyRewards: return lobby.OpenWindow("DailyRewards");
    case StoreRewardSystemEnum::GamePass: return lobby.OpenWindow("GamePass");
    case StoreRewardSystemEnum::PiggyBank:
    case StoreRewardSystemEnum::ClanPiggyBank:
        if (!PlayerHomeView::CanOpen("PiggyBank")) return false;
        if (system == StoreRewardSystemEnum::ClanPiggyBank && !IClans::HasClan()) return false; // he has left his clan since he ordered
        lobby.OpenPiggyBankView(false, false, system == StoreRewardSystemEnum::ClanPiggyBank);
        return true;
    default: return false;
    }
}

bool CheckForPendingStorePurchase(PlayerHomeView& lobby) {
    if (!Store().HasPendingProduct() || Store().IsProcessingPending()) return false;
    if (Store().IsStoreOpen()) return true; // the lobby calls this again when the store closes
    PurchaseFlow::AwaitPending({});         // another window may still wait for an earlier purchase: it must not get this one
    if (!OpenSellerOf(*Cast<StoreProductVO>(Store().GetVOFromProduct(*Store().PendingProduct())), lobby)) Store().RequestOpenStoreWindow();
    Store().ProcessPendingWhenAwaited();
    return true;
}

const LobbyPopupCheck pendingPurchase(LobbyCheck::PendingStorePurchase, CheckForPendingStorePurchase);

}

void StoreManager::RequestOpenStoreWindow(const Ptr<StoreProductVO>& product, bool hideMainContent) {
    GameEngine::Dispatch<StoreManagerEvent>(StoreEvents::OnOpenStoreRequest);
    if (!product) return;
    const auto request = Create<StoreManagerEvent>(StoreEvents::OnExternalPurchaseRequest);
    request->ExternalPurchaseRequestVo = product;
    request->HideMainContent = hideMainContent;
    if (isLoadingStore) requestWhileLoading = request;
    else GameEngine::DispatchEvent(request);
}

void StoreManager::OpenStore() {
    if (storeView) return storeView->Populate();
    if (std::exchange(isLoadingStore, true)) return;
    ShowStoreSpinner("");
    GameEngine::AssetsManager()->LoadAsset(StoreAssetId, {this, &StoreManager::ShowStore},
                                           {this, [this] {
                                                isLoadingStore = false;
                                                requestWhileLoading = nullptr;
                                                if (!HasTransaction()) HideStoreSpinner();
                                                // The store never opened, but the lobby may be waiting for it to close.
                                                GameEngine::Dispatch<PlayerHUDEvent>(PlayerHUDEvent::OnStoreClosed);
                                            }});
}

void StoreManager::ShowStore() {
    if (ReadAhead(StoreAssetId)) return void(CallAfter(0, {this, &StoreManager::ShowStore}));
    isLoadingStore = false;
    Afterimage::LeaveWholeScreen();
    storeView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<StoreView>(StoreAssetId);
    storeView->Populate();
    if (const auto request = std::exchange(requestWhileLoading, nullptr)) GameEngine::DispatchEvent(request);
}

void StoreManager::CloseStore() {
    if (const Ref<StoreView> view = std::exchange(storeView, nullptr)) view->Destroy();
}

bool StoreManager::IsStoreOpen() const { return storeView && storeView->IsVisible(); }

bool StoreManager::ShouldShowStoreAfterDailyRewards() {
    return DateTimeExtensions::TimeSince(AfterDailyRewardsKey).TotalMinutes() >=
           GameSettings<StoreSettings>().IntervalBetweenStorePopupAfterDailyRewards();
}

void StoreManager::UpdateStoreShowTimeAfterDailyRewards() { DateTimeExtensions::StoreNow(AfterDailyRewardsKey); }

void StoreManager::ShowStoreSpinner(std::string_view text) {
    if (!storeSpinnerView)
        storeSpinnerView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseBlockerSpinnerView>(
            GameSettings<StoreSettings>().StoreSpinnerAssetId());
    storeSpinnerView->OwnerSceneObject().SetName("StoreSpinner");
    storeSpinnerView->SetSpinnerText(text);
}

void StoreManager::HideStoreSpinner() {
    if (const auto spinner = std::exchange(storeSpinnerView, nullptr)) spinner->Destroy();
}

}
