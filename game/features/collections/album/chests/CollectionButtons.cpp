#include "game/features/collections/album/chests/CollectionButtons.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Afterimage.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/features/collections/album/CollectionsView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(StarLevelChest)
COMPONENT(CollectionButtons)

void StarLevelChest::Populate(Ref<CollectionButtons> bar, Ptr<CatalogItemsVO> offer, const std::string& chestId) {
    ownerView = std::move(bar);
    catalogItem = std::move(offer);
    claimButton->OnClick().Add({this, &StarLevelChest::OnClaimClicked});
    for (const Ref<BaseStorageItemView>& view : chestStorageItemViews)
        view->Populate(BaseStorageItem::FromStorageItemSTO({chestId, 1}), {}, {.iconOnly = true});
    const int coins = catalogItem->GetMaxCoinReward();
    SceneObjectExtensions::ToggleVisibilityForEach(coinStorageItemViews, coins > 0);
    for (const Ref<BaseStorageItemView>& view : coinStorageItemViews)
        view->Populate(BaseStorageItem::FromStorageItemSTO({GameSettings().RegularCurrencyId(), coins}), {}, {.shortNumbers = true});
    claimTooltip->Populate("", {}, false);
    starCost = catalogItem->CostForEconomyItem(ownerView->SelectedSeason()->StarItemId());
    starCostTextField->SetText(FormatCount(starCost));
}

void StarLevelChest::SetSelected(bool value) {
    isSelected = value;
    SetAnimators();
}

void StarLevelChest::SetAnimators() {
    const CardCollectionSeason& season = *ownerView->SelectedSeason();
    const bool canAfford = season.Stars() >= starCost;
    chestAnimator->SetBoolIfActive("IsActive", canAfford);
    chestAnimator->SetBoolIfActive("IsSelected", isSelected);
    starAnimator->SetBoolIfActive("IsVisible", canAfford);
    starAnimator->SetBoolIfActive("IsHighlighted", isSelected);
    claimTooltip->ToggleVisibility(isSelected);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenCanAfford, canAfford);
    claimButton->SetInteractable(season.IsChestCollectionReady());
}

void StarLevelChest::OnClaimClicked() { ownerView->Exchange(*catalogItem); }

float CollectionButtons::ProgressOf(const List<std::int64_t>& prices, std::int64_t stars) {
    const int reached = prices.Count([&](std::int64_t price) { return price <= stars; });
    if (reached == 0) return 0;
    if (reached == prices.Count()) return 1;
    const std::int64_t from = prices[reached - 1], to = prices[reached];
    return (float(reached - 1) + float(stars - from) / float(to - from)) / float(prices.Count() - 1);
}

const Ptr<CardCollectionSeason>& CollectionButtons::SelectedSeason() const { return ownerView->SelectedSeason(); }

void CollectionButtons::Populate(Ref<CollectionsView> album) {
    ownerView = std::move(album);
    GameEngine::AddEventListener(CollectionsEvents::CardCollectionTOUpdated, {this, &CollectionButtons::Refresh});
    SceneObjectExtensions::ToggleVisibilityForEach(foldoutTransforms, false);
    openFoldoutButton->OnClick().Add({this, &CollectionButtons::OnToggleFoldoutClicked});
    if (dimmerButton) dimmerButton->OnClick().Add({this, &CollectionButtons::OnToggleFoldoutClicked});
    claimChestButton->OnClick().Add({ownerView.Get(), &CollectionsView::OpenClaimChestPopup});
    infoButton->OnClick().Add({this, &CollectionButtons::OnInfoClicked});
    SetupChests();
    Refresh();
}

void CollectionButtons::SetupChests() {
    const Dictionary<std::string, Ptr<CatalogItemsVO>> offers = SelectedSeason()->StarExchangeCatalogItems();
    List<std::string> chestIds = offers.Keys();
    chestIds.Sort([&](const std::string& a, const std::string& b) { return offers[a]->Cost1Amount < offers[b]->Cost1Amount; });
    chestPurchases = chestIds.Select([&](const std::string& id) { return offers[id]; });
    chestIds.Reverse();
    for (const std::string& id : chestIds) {
        const Ref<StarLevelChest> chest = chests.Add(starLevelChestTemplate->Instantiate<StarLevelChest>(starLevelChestContainer));
        chest->OwnerSceneObject().SetName(offers[id]->Id);
        chest->Populate(this, offers[id], id);
    }

    const auto settings = GameSettings<CollectionsSettings>();
    const std::string iconId = SelectedSeason()->CollectionTO().IsMiniCollection() ? settings.MiniCollectionChestButtonIconId()
                                                                                   : settings.CollectionChestButtonIconId();
    if (!iconId.empty()) ImageExtension::LoadSprite(claimChestIcon, iconId);
}

void CollectionButtons::Refresh() {
    const CardCollectionSeason& season = *SelectedSeason();
    selectedCatalogItem = nullptr;
    for (const Ptr<CatalogItemsVO>& offer : chestPurchases)
        if (offer->Cost1Amount <= season.Stars()) selectedCatalogItem = offer;
    ComputeProgressBar();
    if (ownerView->AutoUpdateButtonStats()) {
        starsText->SetText(FormatCount(season.Stars()));
        starsAnimator->SetBool("IsEnough", bool(selectedCatalogItem));
        chestsText->SetText(FormatCount(season.Chests()));
        chestsAnimator->SetBool("HasChests", season.Chests() > 0);
        // The chests' button is in the middle of the album's picture. When the player has claimed the prizes of all books, it moves aside,
        // so that he sees the finished picture.
        const bool standsAside = season.NumberOfClaimedBooks() >= season.CollectionTO().CollectionBookList.Count();
        chestsAnimator->SetBool("StandsAside", standsAside);
        ownerView->ToggleChestLight(season.Chests() > 0 && !standsAside);
    }
    for (const Ref<StarLevelChest>& chest : chests) chest->SetSelected(chest->CatalogItem() == selectedCatalogItem);

    countdownTimer->Populate(season.PlayerTO()->NextStarRedemptionDateTime());
    awaitsCooldown |= !claimChestButton->Interactable();
    ToggleClaimButtons(true);
}

void CollectionButtons::OnUpdate() {
    if (!awaitsCooldown) return;
    awaitsCooldown = !SelectedSeason()->IsChestCollectionReady();
    claimChestButton->SetInteractable(!awaitsCooldown);
    if (!awaitsCooldown)
        for (const Ref<StarLevelChest>& chest : chests) chest->SetAnimators();
}

void CollectionButtons::ComputeProgressBar() {
    progressBar->SetProgress(
        ProgressOf(chestPurchases.Select([](const auto& offer) { return offer->Cost1Amount; }), SelectedSeason()->Stars()));
}

void CollectionButtons::ToggleClaimButtons(bool isInteractable) {
    claimChestButton->SetInteractable(isInteractable);
    openFoldoutButton->SetInteractable(isInteractable);
}

void CollectionButtons::Exchange(const CatalogItemsVO& offer) {
    ToggleClaimButtons(false);
    CloseFoldout();
    CollectionsManager::Current()->ExchangeStars(offer.Id, SelectedSeason(), {this, &CollectionButtons::Refresh});
}

void CollectionButtons::OnToggleFoldoutClicked() {
    const bool wasOpen = IsFoldoutOpen();
    if (wasOpen) foldoutTransforms.First()->Get<Afterimage>()->Leave();
    SceneObjectExtensions::ToggleVisibilityForEach(foldoutTransforms, !wasOpen);
    for (const Ref<StarLevelChest>& chest : chests) chest->SetAnimators();
    ComputeProgressBar();
    ownerView->HomeView()->TopBarHost()->TopBarView()->ToggleAllButtons(wasOpen);
    collectMoreTextField->OwnerSceneObject().SetActive(!selectedCatalogItem);
    timerTextField->OwnerSceneObject().SetActive(bool(selectedCatalogItem));
}

void CollectionButtons::CloseFoldout() {
    if (IsFoldoutOpen()) OnToggleFoldoutClicked();
}

void CollectionButtons::OnInfoClicked() {
    ownerView->HomeView()->Windows().ShowFUE(GameSettings<CollectionsSettings>().CollectionsStarsFUEPopupId(),
                                             GameSettings<CollectionsSettings>().CardCollectionStarsFUEKey());
}

// First closes the list of chests that the player can get for his stars, as this enables the top bar's buttons again.
void CollectionButtons::Destroy() {
    CloseFoldout();
    Base::Destroy();
}

}
