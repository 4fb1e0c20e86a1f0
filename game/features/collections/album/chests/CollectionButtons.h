#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/collections/CardCollectionSeason.h"

namespace Com::Velquor {
class Animator;
class Button;
class Image;
class Label;
class Template;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
class BaseProgressBar;
class BaseStorageItemView;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class CollectionButtons;
class CollectionsView;

// A chest that the player can get for stars.
class StarLevelChest : public BaseViewComponent {
public:
    void Populate(Ref<CollectionButtons> bar, Ptr<CatalogItemsVO> offer, const std::string& chestId);
    void SetSelected(bool value);
    void SetAnimators();
    const Ptr<CatalogItemsVO>& CatalogItem() const { return catalogItem; }

private:
    void OnClaimClicked();

    Ref<CollectionButtons> ownerView;
    Ptr<CatalogItemsVO> catalogItem;
    std::int64_t starCost = 0;
    bool isSelected = false;

    Ref<Button> claimButton;
    Ref<BaseTooltip> claimTooltip;
    Ref<Label> starCostTextField;
    List<Ref<SceneObject>> visibleWhenCanAfford;
    Ref<Animator> chestAnimator, starAnimator;
    List<Ref<BaseStorageItemView>> chestStorageItemViews, coinStorageItemViews;

    OPTIONAL(visibleWhenCanAfford, coinStorageItemViews)
    FIELDS(StarLevelChest, BaseViewComponent, claimButton, claimTooltip, starCostTextField, visibleWhenCanAfford, chestAnimator,
           starAnimator, chestStorageItemViews, coinStorageItemViews)
};

// The album's two buttons. One opens the popup in which the player opens his chests. The other shows the chests that he can get for stars.
class CollectionButtons : public BaseViewComponent {
public:
    // How much of the progress bar is filled for a player with that many stars, from 0 to 1. `prices` are the chests' prices in stars, the
    // lowest first. On the bar, the distance from one price to the next is always the same.
    static float ProgressOf(const List<std::int64_t>& prices, std::int64_t stars);

    void Populate(Ref<CollectionsView> album);
    void Refresh();
    void Exchange(const CatalogItemsVO& offer);
    const Ptr<CardCollectionSeason>& SelectedSeason() const;
    void Destroy() override;

protected:
    void OnUpdate() override;

private:
    void SetupChests();
    void ComputeProgressBar();
    void ToggleClaimButtons(bool isInteractable);
    void OnToggleFoldoutClicked();
    void CloseFoldout();
    void OnInfoClicked();
    bool IsFoldoutOpen() const { return foldoutTransforms.First()->IsActive(); }

    Ref<CollectionsView> ownerView;
    List<Ref<StarLevelChest>> chests;
    List<Ptr<CatalogItemsVO>> chestPurchases; // the cheapest first
    Ptr<CatalogItemsVO> selectedCatalogItem;  // the most expensive one that the player can afford
    bool awaitsCooldown = false;

    Ref<Button> infoButton, dimmerButton, openFoldoutButton, claimChestButton;
    Ref<Image> claimChestIcon;
    Ref<Animator> starsAnimator, chestsAnimator;
    Ref<BaseCountdownTimer> countdownTimer;
    Ref<Label> timerTextField, collectMoreTextField, starsText, chestsText;
    Ref<BaseProgressBar> progressBar;
    List<Ref<SceneObject>> foldoutTransforms;
    Ptr<Template> starLevelChestTemplate;
    Ref<SceneObject> starLevelChestContainer;

    OPTIONAL(dimmerButton)
    FIELDS(CollectionButtons, BaseViewComponent, infoButton, dimmerButton, openFoldoutButton, claimChestButton, claimChestIcon,
           starsAnimator, chestsAnimator, countdownTimer, timerTextField, collectMoreTextField, starsText, chestsText, progressBar,
           foldoutTransforms, starLevelChestTemplate, starLevelChestContainer)
};

}
