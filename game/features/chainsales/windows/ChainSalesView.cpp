#include "game/features/chainsales/windows/ChainSalesView.h"

#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/chainsales/ChainSalesManager.h"
#include "game/features/chainsales/windows/ChainSalesPopups.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/features/scratchers/ScratchersRecords.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/rewards/RewardPlace.h"
#include "game/hud/stats/Withheld.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ChainSalesView)

namespace {

// The reward that the analytics event of a purchase names, as it can name only one: the first item or, if there are only scratch cards, the
// cards of the first kind.
StorageItemSTO FirstRewardOf(const PurchaseStoreProductServiceResponse& reply) {
    if (const auto first = reply.Rewards.At(0)) return *first;
    StorageItemSTO cards;
    for (const Ptr<ScratcherTO>& ticket : reply.Slices.As<ScratchersBatchSlice>()->Scratchers) {
        const auto item = GameEngine::GetService<IScratchers>()->GetScratcherEconomyItemVo(ticket->ScratcherTypeEnum());
        if (item && cards.StorageItemId.empty()) cards.StorageItemId = item->Id;
        if (item && cards.StorageItemId == item->Id) ++cards.AmountToStore;
    }
    return cards;
}

}

void ChainSalesView::Populate(Ref<PlayerHomeView> lobby) {
    homeView = std::move(lobby);
    currentChainSalesVO = ChainSales().ActiveChainSalesVO();
    countdownTimerText->Populate({this, &ChainSalesView::OnTimeUp});
    SetTitle(GetLocalizedString(currentChainSalesVO->Title));

    GameEngine::AddEventListener(ChainSalesEvents::OnGetCurrentChainSalesInfoSuccess, {this, &ChainSalesView::OnPositionUpdated});
    GameEngine::AddEventListener(ChainSalesEvents::OnGetCurrentChainSalesInfoFailure, {this, &ChainSalesView::OnPositionFailed});
    for (const Ref<ChainSalesShifterView>& shifter : shifterViews)
        shifter->Populate({this, &ChainSalesView::OnShifterComplete}, {this, &ChainSalesView::OnShifterNext});

    FillRow();
}

bool ChainSalesView::IsShifting() const {
    return shifterViews.Any([](const Ref<ChainSalesShifterView>& shifter) { return shifter->MovableTileView; });
}

void ChainSalesView::FillRow() {
    for (const Ref<ChainSalesShifterView>& shifter : shifterViews)
        if (const auto tile = std::exchange(shifter->TileView, {})) tile->Hide(true);
    currentChainSalesLevelVos.Clear();
    pendingChainSalesLevelVos = ChainSales().ActiveChainSalesLevelVOS();
    for (int slot = 0; slot < shifterViews.Count(); ++slot) CreateTile(slot);
    HideSpareConnectors(false);
    ShowHint();
}

void ChainSalesView::CreateTile(int slot) {
    if (pendingChainSalesLevelVos.IsEmpty()) return;
    const Ptr<ChainSalesLevelVO> level = currentChainSalesLevelVos.Add(pendingChainSalesLevelVos.TakeAt(0));
    const auto tile = itemTileViewTemplate->Instantiate<ChainSalesItemTileView>(shifterViews[slot]->TileContainer());
    tile->OwnerSceneObject().SetName(Format("{0}_{1}_{2}", itemTileViewTemplate->Id(), level->Id, level->Level));
    tile->Populate(*level, slot == 0, {this, &ChainSalesView::OnBuyClick});
    shifterViews[slot]->TileView = tile;
}

void ChainSalesView::ShowHint() {
    const bool isLast = currentChainSalesLevelVos.Count() + pendingChainSalesLevelVos.Count() == 1;
    hint->SetText(GetLocalizedString(isLast ? "ChainSalesLastHint" : "ChainSalesHint"));
    finale->SetActive(isLast);
    SceneObjectExtensions::ToggleVisibilityForEach(emptyPlaces, !isLast);
}

// Hides the connectors to places for which the sale has no products left.
void ChainSalesView::HideSpareConnectors(bool isAnimated) {
    const int levels = currentChainSalesLevelVos.Count() + pendingChainSalesLevelVos.Count();
    for (int i = std::max(levels - 1, 0); i < shifterConnectorAnimators.Count(); ++i) {
        if (isAnimated) shifterConnectorAnimators[i]->SetBoolIfActive("Disappear", true);
        else shifterConnectorAnimators[i]->OwnerSceneObject().SetActive(false);
    }
}

void ChainSalesView::OnBuyClick(const Ptr<StoreProductVO>& product) {
    if (TryShowExpiredPopup() || IsShifting()) return;
    ActiveTile()->ToggleTileActivation(false, true);
    isPurchaseAndSyncRunning = true;
    PurchaseFlow::Buy(product, {.askIfDue = {this, &ChainSalesView::AskIfDue},
                                .onSuccess = {this, &ChainSalesView::OnBought},
                                .onEnded = {this, &ChainSalesView::OnPurchaseEnded}});
}

// Called before a purchase. Asks the backend whether this product is still the next one that the player can buy, as he may have bought it
// on another device. Meanwhile `isPurchaseAndSyncRunning` is false, so that `OnPositionUpdated` doesn't move the tiles on.
Routine ChainSalesView::AskingIfDue(Delegate<void(bool)> onAnswer) {
    isPurchaseAndSyncRunning = false;
    Answer<bool> hasCome;
    ChainSales().GetCurrentChainSalesInfo(hasCome);
    co_await hasCome;
    isPurchaseAndSyncRunning = hasCome.value && ChainSales().ActiveChainSalesLevelVO() == currentChainSalesLevelVos.First();
    onAnswer(isPurchaseAndSyncRunning);
}

// Reports the purchase to analytics, and lets the rewards fly. `ActiveChainSalesLevelVO` still returns the bought product here, as the
// backend hasn't told the next one yet.
void ChainSalesView::OnBought(const Ptr<StoreManagerEvent>& event) {
    const Ptr<ChainSalesLevelVO> level = ChainSales().ActiveChainSalesLevelVO();
    if (!level || level->ProductId != event->Product()->Id) return;

    const PurchaseStoreProductServiceResponse& reply = *event->StoreProductServiceResponse;
    const StorageItemSTO first = FirstRewardOf(reply);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordChainSalesEventClaim(level->Id, event->Product()->Price, level->Level, first.StorageItemId, first.AmountToStore);
    const std::string coinsId = GameSettings().RegularCurrencyId();
    const Ref<SceneObject> tile = &ActiveTile()->OwnerSceneObject();
    for (const Ptr<StorageItemSTO>& reward : reply.Rewards)
        if (reward->StorageItemId != coinsId) RewardPlace::Send(*reward, tile, {});
    if (const std::int64_t coins = StorageItemUtils::SumOfRewards(reply.Rewards, coinsId); coins > 0)
        GameEngine::GetService<DooberManager>()->FlyReward(Create<Withheld>(coinsId, coins), {}, tile);
}

// Enables the buy button again. After `GivenUp` it stays disabled, as the player has already paid for the product.
void ChainSalesView::OnPurchaseEnded(PurchaseFlow::End end) {
    // The player already has this product. `ChainSalesManager` is asking the backend for the next one, and then `OnPositionUpdated` moves
    // the tiles on.
    if (end == PurchaseFlow::End::AlreadyGranted) return;
    isPurchaseAndSyncRunning = false;
    if (TryShowExpiredPopup()) return;
    if (end != PurchaseFlow::End::GivenUp) ActiveTile()->ToggleTileActivation(true, true);
    if (end == PurchaseFlow::End::NotDue) MoveToDueTile();
}

void ChainSalesView::OnPositionUpdated() {
    if (!TryShowExpiredPopup() && std::exchange(isPurchaseAndSyncRunning, false)) MoveToDueTile();
}

void ChainSalesView::OnPositionFailed() {
    isPurchaseAndSyncRunning = false;
    TryShowExpiredPopup();
}

void ChainSalesView::MoveToDueTile() {
    const ChainLevels due = ChainSales().ActiveChainSalesLevelVOS();
    const bool isExpired = ChainSales().ActiveChainSalesVO() != currentChainSalesVO;
    if (isExpired || due.IsEmpty()) return ChainSalesCompletePopupView::Open(*homeView, *currentChainSalesVO, isExpired);
    if (due.First() == currentChainSalesLevelVos.First()) return;
    if (due.First() != currentChainSalesLevelVos.At(1)) return FillRow();

    currentChainSalesLevelVos.RemoveAt(0);
    AudioUtils::PlayAudioClip("whooshSound");
    shifterViews.First()->Shift();
    HideSpareConnectors(true);
    ShowHint();
}

void ChainSalesView::OnShifterNext(int slot) {
    if (shifterViews.HasIndex(slot + 1)) shifterViews[slot + 1]->Shift();
}

void ChainSalesView::OnShifterComplete(int slot) {
    if (!shifterViews.HasIndex(slot)) return GameEngine::LogWarning("Invalid index ({0}) for chain sales shifter container", slot);
    if (slot != 0 && shifterViews[slot]->MovableTileView) {
        ChainSalesShifterView& left = *shifterViews[slot - 1];
        left.TileView = std::exchange(shifterViews[slot]->MovableTileView, {});
        left.TileView->OwnerSceneObject().SetParent(left.TileContainer(), false);
        Taps::Renew(left.TileView->OwnerSceneObject()); // a tap that was meant for the former tile in this place must not count
        if (slot == shifterViews.Count() - 1) CreateTile(slot);
    }
}

void ChainSalesView::OnTimeUp() {
    if (!isPurchaseAndSyncRunning) TryShowExpiredPopup();
}

bool ChainSalesView::TryShowExpiredPopup() {
    if (!countdownTimerText->Expired()) return false;
    ChainSalesCompletePopupView::Open(*homeView, *currentChainSalesVO, true);
    return true;
}

}
