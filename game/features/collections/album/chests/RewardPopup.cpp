#include "game/features/collections/album/chests/RewardPopup.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/features/collections/album/CollectionsView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ChestTapView)
COMPONENT(RewardPopup)

void RewardPopup::Populate(Ref<CollectionsView> album, Delegate<void()> whenClaimed) {
    ownerView = std::move(album);
    onClaim = std::move(whenClaimed);
    closeButton->OnClick().Add({this, &RewardPopup::OnClosedClicked});
    claimButton->OnClick().Add({this, &RewardPopup::OnClaimedClicked});
}

void RewardPopup::StartAnimation(const std::string& claimedChestId, const Cards& collectedCards, const Cards& newCards) {
    closeButton->SetInteractable(false);
    for (const Ref<ChestTapView>& area : chestTapViews) area->Populate({this, &RewardPopup::OnChestButtonClicked});
    SceneObjectExtensions::ToggleVisibilityForEach(cachedCards, false);
    SceneObjectExtensions::ToggleVisibilityForEach(chestAnimators, false);
    chest =
        chestAnimators.Find([&](const Ref<Animator>& each) { return each->OwnerSceneObject().Name().ends_with(claimedChestId.back()); });
    if (!chest) chest = chestAnimators.First();
    chest->OwnerSceneObject().SetActive(true);
    chest->SetBool("Chest", false);

    for (int i = 0; i < cardSlots.Count(); ++i) cardSlots[i]->SetActive(i < collectedCards.Count());
    for (int i = 0; i < collectedCards.Count(); ++i) {
        if (!cachedCards.HasIndex(i))
            cachedCards.Add(
                collectionsTileItemTemplate->Instantiate<CollectionsItemTile>(cardTileTransforms[i % cardTileTransforms.Count()]));
        const bool isNew = newCards.Contains(collectedCards[i]);
        cachedCards[i]->Show();
        cachedCards[i]->OnHide();
        cachedCards[i]->Populate(ownerView->SelectedSeason(), collectedCards[i],
                                 {.showTag = true, .showNew = isNew, .showRecycled = !isNew, .loadImage = true});
    }
    autoOpenTimedTask =
        CallAfter(GameSettings<CollectionsSettings>().CollectionsAutoOpenInMS() / 1000.0, {this, &RewardPopup::OnChestButtonClicked});
}

void RewardPopup::OnChestButtonClicked() {
    if (chest->GetBool("Chest")) return;
    chest->SetBool("Chest", true);
    AudioUtils::PlayAudioClip(GameSettings<CollectionsSettings>().CollectionsLootboxSFXId());
    autoOpenTimedTask.Stop();
}

void RewardPopup::ChestDisappear() {
    rewardsAnimator->SetBool("Rewards", true);
    closeButton->SetInteractable(true);
}

void RewardPopup::OnCardsAppear() {
    for (const Ref<CollectionsItemTile>& tile : cachedCards) tile->ActivateOnAppear();
    autoClaimTimedTask =
        CallAfter(GameSettings<CollectionsSettings>().CollectionsAutoClaimInMS() / 1000.0, {this, &RewardPopup::OnClaimedClicked});
}

void RewardPopup::OnClaimedClicked() {
    Hide();
    for (const Ref<CollectionsItemTile>& tile : cachedCards) tile->OnHide();
    if (ownerView->SelectedSeason()->Chests() > 0) ownerView->OpenClaimChestPopup();
}

void RewardPopup::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    if (isVisible) return;
    onClaim();
    CancelTasks();
}

void RewardPopup::CancelTasks() {
    autoOpenTimedTask.Stop();
    autoClaimTimedTask.Stop();
}

}
