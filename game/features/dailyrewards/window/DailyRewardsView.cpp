#include "game/features/dailyrewards/window/DailyRewardsView.h"

#include "framework/core/time/ServerTime.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/features/dailyrewards/login/DailyLoginBonusView.h"
#include "game/features/dailyrewards/window/DailyRewardsFreeMultiplierView.h"
#include "game/features/dailyrewards/window/DailyRewardsMultiplierView.h"
#include "game/features/dailyrewards/window/DailyRewardsTileViews.h"
#include "game/features/dailyrewards/window/DailyRewardsWheelView.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreProductsConfigController.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyRewardsView)

namespace {

List<std::string> WindowAssets(const JsonValue&) {
    List<std::string> ids{"DailyRewardsView", DailyLoginBonusView::AssetId};
    for (const Ptr<DailyRewardVO>& reward : DailyRewardsView::SortedRewards()) ids.Add(reward->TileAssetID);
    return ids;
}

bool OnClosed(PlayerHomeView& lobby, const JsonValue&) {
    lobby.MakeDue(LobbyCheck::StoreAfterDailyRewards);
    return false;
}

const LobbyWindow window("DailyRewards", {.firstUse = {"MultipliersFeaturePopupView", "$MultipliersFUEKey", FirstUse::AtAnyLevel},
                                          .fill = LobbyWindow::Populate<DailyRewardsView>,
                                          .assetIds = WindowAssets,
                                          .closed = OnClosed});
const LobbyPopupCheck storeAfterwards(LobbyCheck::StoreAfterDailyRewards, [](PlayerHomeView&) {
    if (!Store().ShouldShowStoreAfterDailyRewards()) return false;
    Store().UpdateStoreShowTimeAfterDailyRewards();
    Store().RequestOpenStoreWindow();
    return true;
});

Ref<DailyRewardsManager> RewardsManager() { return GameEngine::GetService<DailyRewardsManager>(); }

}

List<Ptr<DailyRewardVO>> DailyRewardsView::SortedRewards() {
    List<Ptr<DailyRewardVO>> rewards = GameEngine::GetVOList<DailyRewardVO>();
    rewards.Sort([](const auto& a, const auto& b) { return a->DisplayIndex < b->DisplayIndex; });
    return rewards;
}

List<Ptr<StoreProductVO>> DailyRewardsView::MultiplierProducts() {
    return GameEngine::GetConfigController<StoreProductsConfigController>()->GetSortedDailyRewardsProducts();
}

void DailyRewardsView::Populate(Ref<PlayerHomeView> lobby) {
    PurchaseFlow::AwaitPending(Selling());
    if (std::exchange(homeView, std::move(lobby))) return; // the window was open already
    PopulateMultipliers();
    PopulateTiles();
    GameEngine::AddEventListener(DailyRewardsManagerEvent::OnCollectRewardRequest, {this, &DailyRewardsView::OnCollectRewardRequest});
    GameEngine::AddEventListener(DailyRewardsManagerEvent::OnCollectRewardRequestSuccess, {this, &DailyRewardsView::PayRewardWithoutTile});
    GameEngine::AddEventListener(DailyRewardsManagerEvent::OnWheelSpinsCompleted, {this, &DailyRewardsView::OnWheelSpinsCompleted});
    GameEngine::AddEventListener(DailyRewardsMultiplierEvent::OnTooltipRequest, {this, &DailyRewardsView::ShowRunningMultiplierTooltip});
    GameEngine::AddEventListener(GameEngineEvent::OnApplicationPauseChange, {this, &DailyRewardsView::OnPauseChange});
}

// Shows the products that multiply the player's daily rewards for some days. Places without a product are hidden.
void DailyRewardsView::PopulateMultipliers() {
    const List<Ptr<StoreProductVO>> products = MultiplierProducts();
    for (int i = 0; i < multipliers.Count(); ++i) {
        if (products.HasIndex(i)) multipliers[i]->Populate(this, i, *products[i]);
        else multipliers[i]->Hide();
    }
    freeMultiplier->Populate();
    GameEngine::Dispatch<DailyRewardsMultiplierEvent>(DailyRewardsMultiplierEvent::OnUpdatePurchasedMultipliers, 0);
    multiplierText->SetText(Format(GetLocalizedString("DailyRewardsMultiplierTitle"),
                                   GameSettings<DailyRewardsSettings>().DailyRewardsMultiplierDurationDays()));
    if (RewardsManager()->MultiplierLevel() > 1 || RewardsManager()->IsPurchasedMultiplierRunning()) StartMultiplierCountdown();
}

void DailyRewardsView::PopulateTiles() {
    for (const Ptr<DailyRewardVO>& reward : SortedRewards()) {
        const auto tile = tiles.Add(PlayerHomeView::GetViewFromAvailableResources<DailyRewardsBaseTileView>(reward->TileAssetID));
        tile->OwnerSceneObject().SetName(reward->Id);
        tile->OwnerSceneObject().SetParentAndResetTransform(tileContainer);
        tile->Populate(this, reward);
    }
}

// Fills the window again if a reward is ready when the player comes back to the game.
void DailyRewardsView::OnPauseChange(const GameEngineEvent& event) {
    const bool isCollecting = !closeButton->Interactable();
    if (event.IsPaused || isCollecting || !tiles.Any([](const auto& tile) { return tile->AwaitsNextVisit(); })) return;
    tileContainer->RemoveAllChildren();
    tiles.Clear();
    PopulateTiles();
}

void DailyRewardsView::OnComponentDestroyed() {
    if (wheelView) wheelView->Hide(true);
}

void DailyRewardsView::OnMultiplierButtonClick(int index) {
    if (RewardsManager()->IsPurchasedMultiplierRunning()) ShowRunningMultiplierTooltip();
    else PurchaseFlow::Buy(MultiplierProducts()[index], Selling());
}

PurchaseFlow::Hooks DailyRewardsView::Selling() {
    const auto isRunning = [] { return RewardsManager()->IsPurchasedMultiplierRunning(); };
    return {.askIfDue = PurchaseFlow::OnceFetched({this, [isRunning] { return !isRunning(); }}),
            .onSuccess = {this, &DailyRewardsView::OnPurchaseSuccess},
            .onEnded = {this,
                        [this, isRunning] {
                            if (isRunning()) OnPurchaseSuccess();
                        }},
            .pendingTextKey = "StorePurchaseProcessing"};
}

void DailyRewardsView::ShowRunningMultiplierTooltip() {
    const int index = MultiplierProducts().FindIndex([](const auto& product) { return product->Amount == RewardsManager()->Multiplier(); });
    if (multipliers.HasIndex(index)) multipliers[index]->ShowTooltip();
}

void DailyRewardsView::OnPurchaseSuccess() {
    StartMultiplierCountdown();
    GameEngine::Dispatch<DailyRewardsMultiplierEvent>(DailyRewardsMultiplierEvent::OnUpdatePurchasedMultipliers, 0);
}

void DailyRewardsView::StartMultiplierCountdown() {
    wasPurchasedRunning = RewardsManager()->IsPurchasedMultiplierRunning();
    const std::int64_t left =
        wasPurchasedRunning ? RewardsManager()->MultiplierRemainingTimeMs() : RewardsManager()->FreeMultiplierRemainingTimeMs();
    multiplierTimeLabelText->SetText(
        GetLocalizedString(wasPurchasedRunning ? "DailyRewardsMultiplierExpires" : "DailyRewardsFreeProgressExpires"));
    multiplierTimeText->Populate(ServerTime::UtcNow().AddMilliseconds(left), {this, &DailyRewardsView::OnMultiplierExpired});
    multiplierTimeAnimator->SetBool("IsVisible", true);
}

// Called when the countdown of a multiplier has ended. After a bought multiplier, the countdown of the free one follows.
void DailyRewardsView::OnMultiplierExpired() {
    if (wasPurchasedRunning) {
        GameEngine::Dispatch<DailyRewardsMultiplierEvent>(DailyRewardsMultiplierEvent::OnPurchasedMultiplierExpired);
        multiplierTimeAnimator->SetTrigger("Pop");
        return StartMultiplierCountdown();
    }
    GameEngine::Dispatch<DailyRewardsMultiplierEvent>(DailyRewardsMultiplierEvent::OnFreeMultiplierExpired);
    multiplierTimeAnimator->SetBool("IsVisible", false);
}

void DailyRewardsView::OnCollectRewardRequest() { closeButton->SetInteractable(false); }

// Pays a reward that has no tile in this window, as the client's table lacks it. All other rewards are paid by their tiles.
void DailyRewardsView::PayRewardWithoutTile(const DailyRewardsManagerEvent& collect) {
    if (SortedRewards().Any([&](const Ptr<DailyRewardVO>& reward) { return reward->Id == collect.RewardId; })) return;
    payout = collect.payout;
    OnRewardsDisplayed();
}

void DailyRewardsView::OnRewardCollected(Ref<DailyRewardsBaseTileView> tile, const DailyRewardsManagerEvent& collect) {
    payout = collect.payout;
    if (!collect.IsLoginBonus()) {
        if (!collect.WheelVoId.empty()) ShowWheel(collect);
        return tile->CollectReward(collect.Reward, collect.RewardMultiplier);
    }

    const Delegate<void()> onShown{tile.Get(), [tile, total = collect.TotalReward(), multiplier = collect.RewardMultiplier] {
                                       tile->CollectReward(total, multiplier);
                                   }};
    if (Guarded([&] { wheelView = DailyLoginBonusView::Open(&homeView->OwnerSceneObject(), collect, false, onShown); })) return;
    onShown();
    OnRewardsDisplayed();
}

// Opens the wheel. On slow devices, the window behind it becomes invisible, so that it isn't drawn.
void DailyRewardsView::ShowWheel(const DailyRewardsManagerEvent& collect) {
    StartMultiplierCountdown();
    if (!wasPurchasedRunning) multiplierTimeAnimator->SetTrigger("Pop");
    const auto wheel = wheelViewTemplate->Instantiate<DailyRewardsWheelView>(OwnerSceneObject().Parent());
    wheelView = wheel;
    wheel->Populate(collect);
    homeView->ToggleLobbyBarForSdIfApplicable(true, false);
    if (GameEngine::IsSdPerformance()) canvasGroup->SetAlpha(0);
}

void DailyRewardsView::OnWheelSpinsCompleted() {
    canvasGroup->SetAlpha(1);
    if (const auto ended = std::exchange(wheelView, {})) ended->Hide(true);
    OnRewardsDisplayed();
}

void DailyRewardsView::OnRewardsDisplayed(const Ref<SceneObject>& origin) {
    homeView->ToggleLobbyBarForSdIfApplicable(true, false);
    if (payout) std::exchange(payout, {})->Fly({}, origin);
    RewardsManager()->RefreshTimers();
    closeButton->SetInteractable(true); // closing the window doesn't stop the flying coins
    for (const Ref<DailyRewardsBaseTileView>& tile : tiles) tile->ResetReward();
}

}
