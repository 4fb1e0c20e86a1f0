#pragma once
// A book of the album in its three forms: the tile on the main page, the page, and the pager that holds the pages.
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

// A book's cover, with how far the player is.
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

// A book's page: its cards, its prize, and a scene in which every card that the player owns appears.
class CollectionsZoneView : public BaseViewComponent {
public:
    void Populate(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> shownBook);
    void Refresh();
    // Puts scene and cards to sleep while the page is off the screen.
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

// The pages of the open books. They are made one by one while it is still hidden, so that opening the album stalls no frame.
class CollectionsZoneContainerView : public BaseViewComponent {
public:
    // `onLoaded` learns whether there are pages.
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
