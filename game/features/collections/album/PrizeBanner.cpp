/*
 * Shows a prize and whether it can be claimed, and starts the claim. Whether selectedBook is set
 * decides the source: with it, state and coins come from the book, without it from the season.
 * After a claim the banner doesn't update itself but relies on its owner to call Refresh.
 */
#include "game/features/collections/album/PrizeBanner.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/features/collections/CollectionsManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(PrizeBanner)

void PrizeBanner::Populate(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> book) {
    selectedSeason = std::move(season);
    selectedBook = std::move(book);
    claimButton->OnClick().Add({this, &PrizeBanner::OnClaimClicked});
    Refresh();
}

void PrizeBanner::Refresh() {
    const CardCollectionSeason& season = *selectedSeason;
    if (!selectedBook && !season.CollectionVO()) return;
    const bool isComplete = selectedBook ? season.IsBookCompleted(selectedBook->Id) : season.IsCollectionComplete();
    const bool isClaimed = selectedBook ? season.IsBookClaimed(selectedBook->Id) : season.IsCollectionClaimed();
    grandPrizeText->SetText(
        FormatCount(selectedBook ? selectedBook->RegularCurrencyReward() : season.CollectionVO()->RegularCurrencyReward()));
    // After the claim, the objects for a complete prize stay visible and only the claimable ones
    // go.
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenClaimable, isComplete && !isClaimed);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenComplete, isComplete);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenInProgress, !isComplete);
}

// Claims the prize of the open book or of the whole album. The album's picture then grows, and only after that do the coins fly to the
// counter.
void PrizeBanner::OnClaimClicked() {
    const Ref<CollectionsManager> manager = CollectionsManager::Current();
    // Paused before the claim, so that its coins are held back from the start. CollectionsView
    // sees to it that they are resumed.
    manager->PauseStoreRewards();
    if (selectedBook) manager->ClaimBookReward(selectedSeason, selectedBook);
    else if (selectedSeason->CollectionVO()) manager->ClaimSeasonReward(selectedSeason);
}

}
