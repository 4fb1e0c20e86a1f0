#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/collections/CardCollectionSeason.h"

namespace Com::Velquor {
class Animator;
class Label;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
class BaseSkeletonAnimationControllerComponent;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class CollectionButtons;
class CollectionsChestPopup;
class CollectionsZoneContainerView;
class CollectionsZoneTile;
class PlayerHomeView;
class PrizeBanner;
class RewardPopup;

// The album of one season: a scene that grows with each claimed book, the covers of the books, and the season's prize. Its buttons, its
// pages and its popups are separate scene objects beside it, and are destroyed with it.
class CollectionsView : public BaseWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby, Ptr<CardCollectionSeason> season);
    void Refresh();
    void Destroy() override;

    void OpenClaimChestPopup();
    void CloseClaimChestPopup();
    void OpenZoneContainerView(const std::string& bookId);
    // Whether the player has chosen a book whose pages are still being created.
    bool IsBookAwaited() const { return !awaitedBookId.empty(); }
    void CloseZoneContainerView();
    void OnInfoClicked();
    void ToggleChestLight(bool isOn) { chestLight->SetActive(isOn); }

    const Ref<PlayerHomeView>& HomeView() const { return homeView; }
    const Ptr<CardCollectionSeason>& SelectedSeason() const { return selectedSeason; }
    // False while the player chooses a chest to open. The buttons then keep showing the old numbers of chests and stars. He gets stars for
    // cards that he already has, so a new number would tell him about the cards too early.
    bool AutoUpdateButtonStats() const;

private:
    template <class View> Ref<View> MakeBeside(const std::string& assetId);
    void Listen(bool isOn);
    void CloseIfOver();
    void CreateZoneContainerView();
    void OnZonesLoaded(bool isLoaded);
    void ToggleMainPage(bool isShown);
    void PlaySceneAnimation(bool isClaim);
    void OnCardsCollected(const Ptr<IGameEvent>& event);
    void OnRewardPopupClosed();
    void OnCollectionsReward(const Ptr<IGameEvent>& event);
    void OnPrestigeClicked();

    Ref<PlayerHomeView> homeView;
    Ptr<CardCollectionSeason> selectedSeason;
    Ref<CollectionsZoneContainerView> zoneContainerView;
    Ref<CollectionsChestPopup> collectionsChestPopup;
    Ref<CollectionButtons> collectionButtons;
    Ref<RewardPopup> rewardPopup;
    std::string awaitedBookId;
    Latch::Hold spinner;

    Ref<BaseCountdownTimer> countdownTimer;
    Ref<Animator> countdownAnimator;
    Ref<Label> countdownCaption;
    Ref<PrizeBanner> prizeBanner;
    List<Ref<CollectionsZoneTile>> zoneTiles;
    Ref<Button> infoButton, prestigeButton;
    Ref<BaseTooltip> prestigeTooltip;
    Ref<BaseSkeletonAnimationControllerComponent> sceneAnimation;
    Ref<SceneObject> chestLight;
    List<Ref<SceneObject>> visibleWhenCollectionClaimed, visibleWhenCollectionInProgress, visibleWhenNotPrestige, visibleWhenPrestige;

    OPTIONAL(visibleWhenCollectionClaimed, visibleWhenCollectionInProgress, visibleWhenNotPrestige, visibleWhenPrestige)
    FIELDS(CollectionsView, BaseWindowView, countdownTimer, countdownAnimator, countdownCaption, prizeBanner, zoneTiles, infoButton,
           prestigeButton, prestigeTooltip, sceneAnimation, chestLight, visibleWhenCollectionClaimed, visibleWhenCollectionInProgress,
           visibleWhenNotPrestige, visibleWhenPrestige)
};

}
