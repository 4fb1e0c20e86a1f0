#pragma once
#include "engine/core/Routine.h"
#include "engine/ui/controls/Pointer.h"
#include "game/features/collections/album/CollectionsItemTile.h"

namespace Com::Velquor {
class Button;
class Template;
}

namespace Com::Velquor::Corvane {

class CollectionsView;

// The part of a chest on which the player taps to open it. Only the first tap counts.
class ChestTapView : public BaseViewComponent, public IPressHandler {
public:
    void Populate(Delegate<void()> whenTapped) { onTapped = std::move(whenTapped); }
    void OnPointerClick(const PointerEvent&) override { std::exchange(onTapped, {})(); }

private:
    Delegate<void()> onTapped;

    FIELDS(ChestTapView, BaseViewComponent)
};

// Shows how a chest is opened: it falls into view and bursts, and its cards turn over one by one. If the player doesn't tap, all that goes
// on by itself.
class RewardPopup : public BaseViewComponent {
public:
    using Cards = List<Ptr<CollectionCardVO>>;

    void Populate(Ref<CollectionsView> album, Delegate<void()> onClaim);
    void StartAnimation(const std::string& claimedChestId, const Cards& collectedCards, const Cards& newCards);
    void ToggleVisibility(bool isVisible) override;

private:
    void CancelTasks();
    void OnChestButtonClicked();
    void ChestDisappear();
    void OnCardsAppear();
    void OnClaimedClicked();
    void OnClosedClicked() { Hide(); }

    Ref<CollectionsView> ownerView;
    Delegate<void()> onClaim;
    Ref<Animator> chest;
    List<Ref<CollectionsItemTile>> cachedCards;
    Running autoOpenTimedTask, autoClaimTimedTask;

    List<Ref<Animator>> chestAnimators; // one for each kind of chest: "chest3" for the id "CardChest3"
    Ref<Animator> rewardsAnimator;
    List<Ref<ChestTapView>> chestTapViews;
    Ref<Button> closeButton, claimButton;
    List<Ref<SceneObject>> cardSlots, cardTileTransforms;
    Ptr<Template> collectionsTileItemTemplate;

    CALLS(RewardPopup, ChestDisappear, OnCardsAppear)
    FIELDS(RewardPopup, BaseViewComponent, chestAnimators, rewardsAnimator, chestTapViews, closeButton, claimButton, cardSlots,
           cardTileTransforms, collectionsTileItemTemplate)
};

}
