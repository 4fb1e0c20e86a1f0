#pragma once
// A card album consists of books, each a set of cards with a prize. These are the views of a book: its cover on the album's main page, its
// own page, and the container in which the player leafs through all pages.
#include "engine/core/Routine.h"
#include "game/features/collections/album/CollectionsItemTile.h"

namespace Com::Velquor {
class Button;
class Pager;
class Template;
}

namespace Com::Velquor::Pelmont {
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class CollectionsView;
class PrizeBanner;

// The cover of a book, with how many of its cards the player has.
class CollectionsZoneTile : public BaseViewComponent {
public:
    void Populate(Ref<CollectionsView> album);
    void Refresh();

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && !bookReference.id.empty(); }

private:
    void OnSelectClicked();

    Ref<CollectionsView> ownerView;

    Ref<Button> selectButton;
    Ref<BaseProgressBar> progressBar;
    Ref<Label> progressText;
    AlbumRowReference bookReference;
    List<Ref<SceneObject>> visibleWhenInProgress, visibleWhenClaimable, visibleWhenClaimed, visibleWhenLocked;

    OPTIONAL(visibleWhenInProgress, visibleWhenClaimable, visibleWhenClaimed, visibleWhenLocked)
    FIELDS(CollectionsZoneTile, BaseViewComponent, selectButton, progressBar, progressText, bookReference, visibleWhenInProgress,
           visibleWhenClaimable, visibleWhenClaimed, visibleWhenLocked)
};

// The page of a book: its cards, its prize, and a scene to which each card that the player gets adds something.
class CollectionsZoneView : public BaseViewComponent {
public:
    void Populate(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> shownBook);
    void Refresh();
    // Hides the page's cards and its scenery while the page is outside of the screen, to save time.
    void Cull();
    const Ptr<CardCollectionBookVO>& Book() const { return book; }

protected:
    void OnEnable() override { SetSceneAnimators(); }

private:
    void SetSceneAnimators();

    Ptr<CardCollectionSeason> selectedSeason;
    Ptr<CardCollectionBookVO> book;

    List<Ref<CollectionsItemTile>> zoneItems;
    List<Ref<Animator>> baseSceneItems;
    Ref<PrizeBanner> prizeBanner;
    List<Ref<SceneObject>> visibleWhenInProgress;
    Ref<SceneObject> sceneItemParent, cullingTransform;

    OPTIONAL(baseSceneItems, visibleWhenInProgress)
    FIELDS(CollectionsZoneView, BaseViewComponent, zoneItems, baseSceneItems, prizeBanner, visibleWhenInProgress, sceneItemParent,
           cullingTransform)
};

// The pages of the album's books, except those that are still locked. They are created one by one while the container is hidden, so that no
// frame takes long.
class CollectionsZoneContainerView : public BaseViewComponent {
public:
    // `onLoaded` gets whether the pages could be created.
    void Populate(Ref<CollectionsView> album, const CardCollectionSeasonVO& season, Delegate<void(bool)> onLoaded);
    void LoadZone(const std::string& bookId);
    bool Loaded() const { return isLoaded; }
    const List<Ref<CollectionsZoneView>>& Zones() const { return zones; }
    void Destroy() override;

protected:
    void OnLateUpdate() override;

private:
    Routine MakingPages(List<Ptr<CardCollectionBookVO>> books, Delegate<void(bool)> onLoaded);
    void InstantiateZoneView(const Ptr<CardCollectionBookVO>& book);

    Ref<CollectionsView> ownerView;
    List<Ref<CollectionsZoneView>> zones;
    Running making;
    bool isLoaded = false;

    Ref<Button> infoButton, closeButton;
    Ref<Label> headerText;
    Ref<Pager> scroller;
    Ref<SceneObject> paginationParent, zonesContainer;
    Ptr<Template> paginationButtonTemplate;

    FIELDS(CollectionsZoneContainerView, BaseViewComponent, infoButton, closeButton, headerText, scroller, paginationParent, zonesContainer,
           paginationButtonTemplate)
};

}
