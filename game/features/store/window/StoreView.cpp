#include "game/features/store/window/StoreView.h"

#include "engine/core/text/Markup.h"
#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/screens/UIEvents.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/FetchAfter.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreProductsConfigController.h"
#include "game/features/store/window/PostPurchaseSequence.h"
#include "game/features/store/window/StoreTileView.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(StoreView)

namespace {

const List<Ptr<StoreProductVO>>& Packs() {
    return GameEngine::GetConfigController<StoreProductsConfigController>()->GetStoreSortedProducts();
}

// The names and icons of all items that any pack brings besides coins.
std::string ExtrasOfPacks() {
    List<std::string> ids{GameSettings().VipPointsId()}, extras;
    for (const Ptr<StoreProductVO>& pack : Packs())
        for (const std::string& id : pack->ActiveEventsRewardItems().Keys())
            if (!ids.Contains(id)) ids.Add(id);
    for (const std::string& id : ids)
        if (const auto item = GameEngine::GetVO<EconomyItemVO>(id))
            extras.Add(Markup(Format("<sprite name={0}>", item->SpriteId)) + " " + GameEngine::GetLocalizedString(item->Title));
    return Text::Join(extras, ", ");
}

// Everything on which the tiles depend, as one text. If it has changed, the tiles must be made again.
std::string CurrentTerms() {
    std::string terms = Format("{0} {1} {2}", StoreManager::VIPBonus(), StoreManager::IsFirstPurchaseBonusAvailable(), ExtrasOfPacks());
    for (const Ptr<StoreSaleProductTO>& entry : StoreManager::StoreSale()) terms += ToJson(*entry);
    return terms;
}

}

void StoreView::OnComponentReady() {
    Base::OnComponentReady();
    sequence = Create<PostPurchaseSequence>(*this);
    for (const char* news : {BasePlayerStateEvent::OnStateUpdate, BasePlayerStateEvent::OnVipStatsToUpdate, StoreEvents::OnPurchaseSuccess})
        GameEngine::AddEventListener(news, {this, &StoreView::OnTermsChanged});
}

void StoreView::Populate() {
    ToggleContent(true);
    contentArea->SetActive(false);
    LandscapeKeeper::Join(*this);
    Store().ShowStoreSpinner(GetLocalizedString("StorePurchaseProcessing"));
    ToggleVisibility(true);
    AudioUtils::PlayAudioClip("openPopupSound");

    // Fetches the player's data now, as a purchase compares his balance with the backend's. They differ if he has played on another device.
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();

    ShowBalance();
    ShowTerms();
    if (const auto lobby = PlayerHomeController::CurrentHomeView(); lobby && lobby->BottomBar())
        lobby->BottomBar()->PauseHolidayFloatingText();

    List<std::string> templateIds;
    for (const Ptr<StoreProductVO>& pack : Packs())
        if (!templateIds.Contains(pack->TileTemplateId)) templateIds.Add(pack->TileTemplateId);
    GameEngine::AssetsManager()->LoadAssetsBatch(templateIds, {this, &StoreView::OnTilesLoaded}, {this, &StoreView::OnTilesFailed});
}

void StoreView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    ToggleListener(isVisible, StoreEvents::OnExternalPurchaseRequest, {this, &StoreView::OnExternalPurchaseRequest});
    GameEngine::Dispatch<PlayerHUDEvent>(isVisible ? PlayerHUDEvent::OnStoreDisplayed : PlayerHUDEvent::OnStoreClosed);
}

// Closes the window. `Store().CloseStore()` comes first, as the events that follow may make the lobby open another window.
void StoreView::CloseStore() {
    Store().CloseStore();
    ToggleVisibility(false);
    GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
}

void StoreView::ToggleContent(bool isShown) {
    contentArea->SetActive(isContentWanted = isShown);
    closeButton->OwnerSceneObject().SetActive(isShown);
}

void StoreView::ShowBalance() {
    const Ref<PlayerStatsView> topBar = PlayerStatsView::Current();
    balanceText->SetText(
        FormatCount(topBar ? topBar->GetCurrentDisplayedRegularCurrency() : CorvaneEngine::PlayerStats()->RegularCurrency()));
}

void StoreView::ShowTerms() {
    ShowSale();
    ShowVipBonus();
    FillTooltip();
}

void StoreView::ShowSale() {
    const Ptr<StoreSaleProductTO> sale = StoreManager::ActiveStoreSaleProductTO();
    specialEventTransform->SetActive(bool(sale));
    if (!sale) return;
    timedTransform->SetActive(sale->SaleEndTime != 0);
    untimedTransform->SetActive(sale->SaleEndTime == 0);
    specialEventCountdownTimer->Populate(sale->SaleEndDateTime());
    if (sale->SaleEndTime != 0) FetchAfter(sale->SaleEndDateTime());
    specialEventTitleText->SetText(sale->GetLocalizedTitle());
    specialEventDescText->SetText(sale->GetLocalizedDescription());
}

void StoreView::ShowVipBonus() {
    vipBonusTransform->SetActive(StoreManager::HasVIPBonusMultiplier());
    vipLevelText->SetText(ToText(CorvaneEngine::PlayerStats()->VipLevel()));
    vipBonusText->SetText(Format(GetLocalizedString("PlusNumber"), (StoreManager::VIPBonusMultiplier() - 1).ToString("P0")));
}

void StoreView::FillTooltip() {
    infoTooltip->Populate({});
    int largest = 0;
    for (const Ptr<UpsellWheelVO>& wedge : GameEngine::GetVOList<UpsellWheelVO>())
        if (!wedge->IsJackpot) largest = std::max(largest, wedge->Multiplier);
    bonusSpinInfoText->SetText(Format(GetLocalizedString("StoreTooltipBonusSpinDescription"), largest));
    firstPurchaseInfoText->SetText(StoreManager::IsFirstPurchaseBonusAvailable()
                                       ? GetLocalizedString("StoreTooltipBeforeFirstPurchaseDescription")
                                       : Format(GetLocalizedString("StoreTooltipAfterFirstPurchaseDescription"), 2));
    extrasInfoText->SetText(Format(GetLocalizedString("StoreTooltipExtras"), ExtrasOfPacks()));
}

void StoreView::LayTiles() {
    shownTerms = CurrentTerms();
    topContentParent->RemoveAllChildren();
    bottomContentParent->RemoveAllChildren();
    int placed = 0;
    for (const Ptr<StoreProductVO>& pack : Packs()) {
        if (placed == MaxTiles()) {
            GameEngine::LogWarning(
                "<color=red>Unable to add Store Product {0} to Store layout because only {1} tiles are supported!</color>", pack->Id,
                MaxTiles());
            continue;
        }
        const bool isOnTop = placed < maxTilesPerContainer;
        const auto tile = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<StoreTileView>(pack->TileTemplateId);
        if (!tile) continue;
        tile->OwnerSceneObject().SetName("StoreTile_" + pack->Id);
        tile->OwnerSceneObject().SetParentAndResetTransform(isOnTop ? topContentParent : bottomContentParent);
        tile->Populate(pack, colorGlows[placed % colorGlows.Count()], buyPopTiming * float(MaxTiles() - placed),
                       {this, [this, pack] { OnPlayerPurchaseRequest(pack); }});
        if (isOnTop) tile->StartGlow(buyPopTiming * float(maxTilesPerContainer - placed));
        ++placed;
    }
}

void StoreView::OnTilesLoaded() {
    contentArea->SetActive(isContentWanted);
    LayTiles();
    EndLoading();
}

// Makes the tiles again if a sale or a bonus has changed, so that they show as many coins as the backend will pay.
void StoreView::OnTermsChanged() {
    if (shownTerms.empty() || shownTerms == CurrentTerms()) return;
    ShowTerms();
    LayTiles();
}

void StoreView::OnTilesFailed() {
    GameEngine::LogError("Failed to populate store tiles.");
    EndLoading();
}

void StoreView::EndLoading() {
    if (!Store().HasTransaction()) Store().HideStoreSpinner();
    PurchaseFlow::AwaitPending(Selling());
}

PurchaseFlow::Hooks StoreView::Selling() {
    return {.onSuccess = {sequence.Get(), &PostPurchaseSequence::OnPurchaseSuccess}, .onEnded = {this, &StoreView::OnPurchaseEnded}};
}

void StoreView::OnPlayerPurchaseRequest(const Ptr<StoreProductVO>& product) { PurchaseFlow::Buy(product, Selling()); }

void StoreView::OnExternalPurchaseRequest(const Ptr<StoreManagerEvent>& request) {
    if (!request || !request->ExternalPurchaseRequestVo) return;
    if (request->HideMainContent) contentArea->SetActive(isContentWanted = false);
    OnPlayerPurchaseRequest(request->ExternalPurchaseRequestVo);
}

void StoreView::OnPurchaseEnded(PurchaseFlow::End end) {
    using enum PurchaseFlow::End;
    if (sequence->OnPurchaseEnded(end)) return;
    if (end == Declined || end == Ordered || end == Refused) ToggleContent(true);
    else if (end == AlreadyGranted || !isContentWanted) CloseStore();
}

}
