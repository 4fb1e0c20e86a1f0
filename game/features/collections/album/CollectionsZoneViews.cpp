/*
 * Shows the books of an album, both as covers on the main page and as pages to leaf through. A tap
 * on a cover goes to the album view, which shows the container and has it jump to that book's
 * page. The container's routine loads the assets of the books that aren't locked, creates one page
 * after another and reports back through its callback. Covers and pages read their state from the
 * shared season on each refresh and keep no counts of their own.
 */
#include "game/features/collections/album/CollectionsZoneViews.h"

#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Pager.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/views/ReadAhead.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/features/collections/album/CollectionsView.h"
#include "game/features/collections/album/PrizeBanner.h"
#include "game/slots/info/BaseSlotsInfoScreenView.h"

namespace Com::Velquor::Corvane {

COMPONENT(CollectionsZoneTile)
COMPONENT(CollectionsZoneView)
COMPONENT(CollectionsZoneContainerView)

void CollectionsZoneTile::Populate(Ref<CollectionsView> album) {
    ownerView = std::move(album);
    selectButton->OnClick().Add({this, &CollectionsZoneTile::OnSelectClicked});
    Refresh();
}

void CollectionsZoneTile::Refresh() {
    const CardCollectionSeason& season = *ownerView->SelectedSeason();
    const std::string& id = bookReference.id;
    const int owned = season.NumberOfOwnedCardsInBook(id), total = season.NumberOfCardsInBook(id);
    const bool isClaimed = season.IsBookClaimed(id);
    // The conversion to float keeps the fraction: 3 of 9 cards give about 0.33, where whole
    // numbers would give 0. A book without cards leaves the bar untouched instead of dividing by
    // zero.
    if (total > 0) progressBar->SetProgress(float(owned) / float(total));
    progressText->SetText(Format(GetLocalizedString("CollectionsCardsProgress"), owned, total));
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenClaimed, isClaimed);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenInProgress, !isClaimed);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenClaimable, !isClaimed && owned == total);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenLocked, season.IsBookLocked(id));
}

void CollectionsZoneTile::OnSelectClicked() { ownerView->OpenZoneContainerView(bookReference.id); }

void CollectionsZoneView::Populate(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> shownBook) {
    selectedSeason = std::move(season);
    book = std::move(shownBook);
    for (const Ref<CollectionsItemTile>& tile : zoneItems) tile->Populate(selectedSeason);
    prizeBanner->Populate(selectedSeason, book);
    Refresh();
}

void CollectionsZoneView::Refresh() {
    SetSceneAnimators();
    for (const Ref<CollectionsItemTile>& tile : zoneItems) tile->Refresh();
    prizeBanner->Refresh();
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenInProgress, !selectedSeason->IsBookClaimed(book->Id));
}

// The flag is set on active animators only, so it has to be set again when the scenery is switched
// on, as OnEnable and Cull do.
void CollectionsZoneView::SetSceneAnimators() {
    for (const Ref<Animator>& item : baseSceneItems)
        if (item) item->SetBoolIfActive("SceneItemState", true);
}

void CollectionsZoneView::Cull() {
    const bool isOnScreen = Camera::IsAnyCornerVisible(*cullingTransform);
    // Cull is called on every late update, so it acts only when the page enters or leaves the
    // screen. The active state of the scenery serves as the memory of the last result, and the
    // cards follow it.
    if (isOnScreen == sceneItemParent->IsActive()) return;
    sceneItemParent->SetActive(isOnScreen);
    SetSceneAnimators();
    SceneObjectExtensions::ToggleVisibilityForEach(zoneItems, isOnScreen);
}

void CollectionsZoneContainerView::Populate(Ref<CollectionsView> album, const CardCollectionSeasonVO& season,
                                            Delegate<void(bool)> onLoaded) {
    ownerView = std::move(album);
    infoButton->OnClick().Add({ownerView.Get(), &CollectionsView::OnInfoClicked});
    closeButton->OnClick().Add({ownerView.Get(), &CollectionsView::CloseZoneContainerView});
    scroller->OnPageChanged().Add({this, [] { AudioUtils::PlaySwipeSound(); }});
    headerText->SetText(GetLocalizedString(season.Title));

    const Ptr<CardCollectionTimeLinesTO> timeline = ownerView->SelectedSeason()->CollectionTO().ActiveTimeline();
    const auto books = season.Books().Where([&](const auto& book) { return !timeline || !timeline->LockedBooks.Contains(book->Id); });
    making = Routines::Start(MakingPages(books, std::move(onLoaded)));
}

// Both parameters are taken by value, because the routine goes on after Populate has returned, and
// references to its locals would dangle.
Routine CollectionsZoneContainerView::MakingPages(List<Ptr<CardCollectionBookVO>> books, Delegate<void(bool)> onLoaded) {
    constexpr double SecondsPerPage = 0.25;
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    const List<std::string> assetIds = books.Select([](const auto& book) { return book->Asset; });
    if (Answer<> loaded; !assetIds.All([&](const std::string& id) { return assets->IsAssetLoaded(id); })) {
        assets->LoadAssetsBatch(assetIds, loaded, {});
        co_await loaded;
        if (!loaded.HasCome()) {
            GameEngine::LogError("Failed to load zones ");
            co_return onLoaded(false);
        }
    }

    for (const Ptr<CardCollectionBookVO>& book : books) {
        // Spreads the pages out at one per quarter of a second, so 12 books take at least 3
        // seconds. Once a book is awaited, the time limit is dropped and one frame per page is
        // enough, unless ReadAhead asks for more.
        const double due = Clock::Time() + SecondsPerPage;
        do co_await NextFrame{};
        while (Clock::Time() < due && !ownerView->IsBookAwaited());
        while (ReadAhead(book->Asset)) co_await NextFrame{};
        InstantiateZoneView(book);
    }
    co_await NextFrame{};
    // Must be set before the callback. OnZonesLoaded opens the awaited book through
    // OpenZoneContainerView, which would otherwise find the container unloaded and go on waiting
    // behind the spinner.
    isLoaded = true;
    onLoaded(true);
}

void CollectionsZoneContainerView::InstantiateZoneView(const Ptr<CardCollectionBookVO>& book) {
    // The count is read before the page is added, so the first dot gets 0 and each dot has the
    // same index as its page.
    const Ref<PaginationButtonView> dot = paginationButtonTemplate->Instantiate<PaginationButtonView>(paginationParent);
    dot->OwnerSceneObject().SetName("PaginationButton_" + ToText(zones.Count()));
    dot->Populate(scroller, zones.Count(), AudioUtils::SwipeSoundId());

    const auto page = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<CollectionsZoneView>(book->Asset);
    page->OwnerSceneObject().SetParentAndResetTransform(zonesContainer);
    page->Populate(ownerView->SelectedSeason(), book);
    zones.Add(page);
}

void CollectionsZoneContainerView::LoadZone(const std::string& bookId) {
    const int page = zones.FindIndex([&](const Ref<CollectionsZoneView>& zone) { return zone->Book()->Id == bookId; });
    scroller->RefreshPages();
    if (page >= 0) scroller->GoToPage(page, false);
}

void CollectionsZoneContainerView::OnLateUpdate() {
    for (const Ref<CollectionsZoneView>& zone : zones) zone->Cull();
}

void CollectionsZoneContainerView::Destroy() {
    // Stopped first, so that the routine can't wake up later and add pages to a destroyed
    // container.
    making.Stop();
    Base::Destroy();
}

}
