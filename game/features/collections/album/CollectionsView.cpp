/*
 * Runs the main page of a season's album and decides when its sibling views appear. Populate wires
 * everything up and starts creating the book pages in the background; from then on, taps, storage
 * events and collection events drive it. A tapped book opens at once if the pages are ready,
 * otherwise its id waits in awaitedBookId until OnZonesLoaded. A claimed prize brings the player
 * back to the main page, where the picture may grow before the paused store rewards are let go.
 */
#include "game/features/collections/album/CollectionsView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageEvent.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/features/collections/album/CollectionsZoneViews.h"
#include "game/features/collections/album/PrizeBanner.h"
#include "game/features/collections/album/chests/CollectionButtons.h"
#include "game/features/collections/album/chests/CollectionsChestPopup.h"
#include "game/features/collections/album/chests/RewardPopup.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/BaseTooltip.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(CollectionsView)

using SceneObjectExtensions::ToggleVisibilityForEach;

// The new view becomes a sibling of the album, not a child. Hiding the album therefore doesn't
// hide it, and Destroy has to remove it separately.
template <class View> Ref<View> CollectionsView::MakeBeside(const std::string& assetId) {
    const Ref<View> view = PlayerHomeView::GetViewFromAvailableResources<View>(assetId);
    view->OwnerSceneObject().SetName(assetId);
    view->OwnerSceneObject().SetParentAndResetTransform(OwnerSceneObject().Parent());
    return view;
}

void CollectionsView::Populate(Ref<PlayerHomeView> lobby, Ptr<CardCollectionSeason> season) {
    homeView = std::move(lobby);
    selectedSeason = season;
    Listen(true);
    prizeBanner->Populate(season);
    for (const Ref<CollectionsZoneTile>& tile : zoneTiles) tile->Populate(this);
    infoButton->OnClick().Add({this, &CollectionsView::OnInfoClicked});
    PlaySceneAnimation(false);
    collectionButtons = MakeBeside<CollectionButtons>("CollectionsButtons");
    collectionButtons->Populate(this);
    // The pages are requested before any book is tapped, so a tap that comes after they are ready
    // opens its book without a wait.
    CreateZoneContainerView();

    const CardCollectionSeasonTO& record = season->CollectionTO();
    // A mini collection counts down to the end of its active timeline. Without one, and for other
    // seasons, the end of the season itself is used.
    const Ptr<CardCollectionTimeLinesTO> timeline = record.IsMiniCollection() ? record.ActiveTimeline() : nullptr;
    countdownTimer->Populate(timeline ? timeline->EndDateTime() : record.EndDateTime());
    countdownCaption->SetText(GetLocalizedString(record.CountdownCaption()));
    countdownAnimator->SetBool("IsVisible", true);

    prestigeButton->OnClick().Add({this, &CollectionsView::OnPrestigeClicked});
    prestigeTooltip->Populate("");
    ToggleVisibilityForEach(visibleWhenNotPrestige, !season->IsPrestige());
    ToggleVisibilityForEach(visibleWhenPrestige, season->IsPrestige());
    if (season->IsPrestige()) sceneAnimation->SetSkin("Prestige");
    if (season->EligibleForPrestige()) prestigeTooltip->ToggleTooltip(true);
    CollectionsManager::TellOfUnseenCards(*season);
}

void CollectionsView::Listen(bool isOn) {
    ToggleListener(isOn, CollectionsEvents::CardsCollected, {this, &CollectionsView::OnCardsCollected});
    ToggleListener(isOn, CollectionsEvents::CollectionReward, {this, &CollectionsView::OnCollectionsReward});
    for (const char* event : {CollectionsEvents::CollectionEnded, CollectionsEvents::CollectionTimelineEnded})
        ToggleListener(isOn, event, {this, &CollectionsView::CloseIfOver});
    ToggleListener(isOn, BaseStorageEvent::OnItemStored, {this, &CollectionsView::Refresh});
}

// Closes the album when its season has ended, as the records may already be those of the next season.
void CollectionsView::CloseIfOver() {
    if (countdownTimer->Expired()) Close();
}

// Brings the parts in line with the season's present numbers. The pages are absent after a failed
// load, and the chest popup exists only once it has been opened, hence the checks.
void CollectionsView::Refresh() {
    for (const Ref<CollectionsZoneTile>& tile : zoneTiles) tile->Refresh();
    if (zoneContainerView)
        for (const Ref<CollectionsZoneView>& page : zoneContainerView->Zones()) page->Refresh();
    prizeBanner->Refresh();
    collectionButtons->Refresh();
    if (collectionsChestPopup) collectionsChestPopup->RefreshCounts();
}

void CollectionsView::Destroy() {
    if (OwnerSceneObject().IsBeingDestroyed()) return;
    for (const Ref<BaseViewComponent>& view :
         List<Ref<BaseViewComponent>>{zoneContainerView, collectionsChestPopup, collectionButtons, rewardPopup})
        if (view) view->Destroy();
    // Dropping the hold gives back the blocker spinner if the player leaves while a book is still
    // awaited.
    spinner = nullptr;
    Listen(false);
    // A claim pauses the store rewards until the picture is done. Resuming them here keeps an
    // early close of the album from leaving them paused.
    if (const Ref<CollectionsManager> manager = CollectionsManager::Current()) manager->ResumeStoreRewards();
    Base::Destroy();
}

// Shows the album's large picture, which grows with each book whose prize the player has claimed. After a claim, the picture grows first,
// and then the coins of the prize fly.
void CollectionsView::PlaySceneAnimation(bool isClaim) {
    const CardCollectionSeason& season = *selectedSeason;
    const int claimed = season.NumberOfClaimedBooks();
    const bool isVault = season.IsCollectionClaimed();
    // After a claim the picture grows if the season prize is claimed or some books are still
    // unclaimed. With 12 books, claiming the third gives 3 < 12, so it grows. Claiming the twelfth
    // gives 12 < 12, so it goes straight to idle, and the next growth comes with the season prize.
    const bool grows = isClaim && (isVault || claimed < season.CollectionTO().CollectionBookList.Count());
    // While the picture grows, the objects for an unfinished collection stay visible even if the
    // season prize is already claimed. The second call, after the growth, swaps them.
    ToggleVisibilityForEach(visibleWhenCollectionClaimed, isVault && !grows);
    ToggleVisibilityForEach(visibleWhenCollectionInProgress, !isVault || grows);
    prestigeButton->OwnerSceneObject().SetActive(season.EligibleForPrestige());

    // Builds names such as Unlocked03 for growth, Unlocked03Idle for rest and VaultCompleteIdle
    // for a claimed season. If the wanted animation can't be played, growth falls back to
    // Unlocked01 and rest to Unlocked00Idle.
    const std::string wanted = (isVault ? "VaultComplete" : "Unlocked" + ToText(claimed, "00")) + (grows ? "" : "Idle");
    const std::string name = sceneAnimation->CanPlayAnimation(wanted) ? wanted : grows ? "Unlocked01" : "Unlocked00Idle";
    if (!sceneAnimation->CanPlayAnimation(name)) return GameEngine::LogEntry("Unable to find Animation {0} on Scene Animation", wanted);
    // When the growth ends, the method calls itself with false. That makes grows false, so the
    // second pass takes the idle branch, which passes on the callback that resumes the store
    // rewards.
    if (grows) sceneAnimation->Play(name, {}, {this, [this] { PlaySceneAnimation(false); }});
    else sceneAnimation->Play(name, {}, {CollectionsManager::Current().Get(), &CollectionsManager::ResumeStoreRewards}, true);
}

void CollectionsView::OnCollectionsReward(const Ptr<IGameEvent>& event) {
    const Ptr<CollectionsEvent> claim = Cast<CollectionsEvent>(event);
    if (!claim) return GameEngine::LogError("Unexpected Event Type in CollectionsView.OnCollectionsReward");
    // The book's page is closed first, because the picture that is about to change is on the main
    // page.
    CloseZoneContainerView();
    if (const Ptr<CardCollectionSeasonVO> row = selectedSeason->CollectionVO())
        AudioUtils::PlayAudioClip(claim->collectionBookVO ? row->BookClaimSFXId : row->CollectionClaimSFXId);
    PlaySceneAnimation(true);
    Refresh();
}

void CollectionsView::OpenClaimChestPopup() {
    if (collectionsChestPopup) {
        collectionsChestPopup->Show();
        return collectionsChestPopup->ResetSelectedChest();
    }
    collectionsChestPopup = MakeBeside<CollectionsChestPopup>("CollectionsChestPopup");
    collectionsChestPopup->Populate(this);
}

void CollectionsView::CloseClaimChestPopup() {
    if (collectionsChestPopup) collectionsChestPopup->Hide();
}

bool CollectionsView::AutoUpdateButtonStats() const {
    return !collectionsChestPopup || !collectionsChestPopup->OwnerSceneObject().IsActive();
}

void CollectionsView::OnCardsCollected(const Ptr<IGameEvent>& event) {
    const Ptr<CollectionsEvent> chest = Cast<CollectionsEvent>(event);
    if (!chest) return;
    CloseClaimChestPopup();
    if (!rewardPopup) {
        rewardPopup = MakeBeside<RewardPopup>(selectedSeason->CollectionTO().IsMiniCollection() ? "MiniCollectionRewardsPopup"
                                                                                                : "CollectionsRewardsPopup");
        rewardPopup->Populate(this, {this, &CollectionsView::OnRewardPopupClosed});
    }
    rewardPopup->Show();
    // New cards go first and cards already owned follow, so 2 new and 3 owned give a list of five.
    // The new ones are also passed separately, so the popup can tell them apart.
    CollectionsEvent::Cards cards = chest->NewCards;
    cards.AddRange(chest->OwnedCards);
    rewardPopup->StartAnimation(chest->ClaimedChestId, cards, chest->NewCards);
}

void CollectionsView::OnRewardPopupClosed() {
    CollectionsManager::ForgetUnseenCards(*selectedSeason);
    Refresh();
}

void CollectionsView::CreateZoneContainerView() {
    zoneContainerView = MakeBeside<CollectionsZoneContainerView>("CollectionsZoneView");
    zoneContainerView->Hide();
    zoneContainerView->Populate(this, *selectedSeason->CollectionVO(), {this, &CollectionsView::OnZonesLoaded});
}

// Called when the pages of the album's books have been loaded. Opens the book that the player has tapped. If loading has failed, his next
// tap tries again.
void CollectionsView::OnZonesLoaded(bool isLoaded) {
    spinner = nullptr;
    // Clears the awaited id while reading it, so IsBookAwaited is false again whether or not the
    // loading succeeded.
    const std::string bookId = std::exchange(awaitedBookId, {});
    // The member is emptied as well as destroyed, since OpenZoneContainerView creates a new
    // container only when it finds none.
    if (!isLoaded) std::exchange(zoneContainerView, {})->Destroy();
    else if (!bookId.empty()) OpenZoneContainerView(bookId);
}

void CollectionsView::OpenZoneContainerView(const std::string& bookId) {
    if (zoneContainerView && zoneContainerView->Loaded()) {
        ToggleMainPage(false);
        zoneContainerView->LoadZone(bookId);
        return CollectionsManager::Current()->ResumeStoreRewards();
    }
    spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    // MakingPages checks for this id and stops pacing itself, so the remaining pages come sooner.
    // A second tap during the wait replaces the id, and the latest book wins.
    awaitedBookId = bookId;
    if (!zoneContainerView) CreateZoneContainerView();
}

void CollectionsView::CloseZoneContainerView() { ToggleMainPage(true); }

// Switches between the album's main page and the pages of its books. The old page must be hidden before the new one is shown, as it fades
// out as a picture of the screen (`Afterimage`).
void CollectionsView::ToggleMainPage(bool isShown) {
    if (isShown && zoneContainerView) zoneContainerView->Hide();
    ToggleVisibility(isShown);
    collectionButtons->ToggleVisibility(isShown);
    if (!isShown) zoneContainerView->Show();
    countdownAnimator->SetBool("IsVisible", isShown);
    if (isShown) collectionButtons->Refresh(); // the buttons' animators begin anew whenever they are shown, so set their states again
}

void CollectionsView::OnInfoClicked() {
    const auto settings = GameSettings<CollectionsSettings>();
    if (selectedSeason->CollectionTO().IsMiniCollection())
        homeView->Windows().ShowFUE(settings.MiniCollectionsFUEPopupId(), settings.MiniCardCollectionFUEKey());
    else homeView->Windows().ShowFUE(settings.CollectionsFUEPopupId(), settings.CardCollectionFUEKey());
}

void CollectionsView::OnPrestigeClicked() {
    if (!selectedSeason->EligibleForPrestige()) return;
    // Only the primary button starts the prestige. Every other result leaves the season as it is.
    const auto onAnswer = [this](int result, const JsonValue&) {
        if (result == ModalPopupResultCode::PrimaryAction) CollectionsManager::Current()->PrestigeActiveSeason(selectedSeason);
    };
    ShowMessageBox({.title = "CollectionsPrestigeHeader",
                    .content = "CollectionsPrestigeDescription",
                    .confirmText = "Okay",
                    .cancelText = "Cancel",
                    .resultCallback = {this, onAnswer},
                    .showCloseButton = true});
}

}
