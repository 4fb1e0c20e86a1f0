/*
 * Shows one card of an album as a tile. `Populate` keeps the season, the card and the new mark,
 * fills in the images and texts, and ends with `Refresh`, which reads from the season whether the
 * card is owned and its book claimed. `Refresh` can run again alone when only that has changed.
 * `ActivateOnAppear` relies on the mark kept by the last `Populate`.
 */
#include "game/features/collections/album/CollectionsItemTile.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"

namespace Com::Velquor::Corvane {

COMPONENT(CollectionsItemTile)

bool CollectionsItemTile::IsValidComponent() {
    for (const Ref<Animator>& item : sceneItemAnimators) {
        const Vec2 scale = item ? item->OwnerSceneObject().Scale() : Vec2{1, 1};
        // Both axes may be off by up to 0.001: a scale of 1.0005 passes, 1.01 fails.
        if (std::abs(scale.x - 1) <= 0.001f && std::abs(scale.y - 1) <= 0.001f) continue;
        GameEngine::LogWarning("Scene Item doesn't have the scale of 1, animator will reset it to one and will look bad in game");
        return false;
    }
    // `Refresh` compares each star's index with the rarity, so there must be a star for each of
    // the five rarities.
    return Base::IsValidComponent() && starAnimators.Count() == CollectionCardVO::Rarities && !(hasCardReference && card.id.empty());
}

void CollectionsItemTile::Populate(Ptr<CardCollectionSeason> season) {
    Populate(std::move(season), GameEngine::GetVO<CollectionCardVO>(card.id), {});
}

void CollectionsItemTile::Populate(Ptr<CardCollectionSeason> season, Ptr<CollectionCardVO> shown, const Marks& marks) {
    selectedSeason = std::move(season);
    cardVO = std::move(shown);
    isNew = marks.showNew;
    // Without `loadImage`, the tile's main image is left as it was.
    if (marks.loadImage) ImageExtension::LoadSprite(mainImage, cardVO->Asset);
    ImageExtension::LoadSprite(rarityImage, Format("albumCard{0}", cardVO->Rarity));
    titleText->SetText(GetLocalizedString(cardVO->Title));
    if (tagParent) tagParent->SetActive(marks.showTag);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenNew, marks.showNew);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenRecycled, marks.showRecycled);
    if (plusStarsText) plusStarsText->SetText(Format(GetLocalizedString("PlusNumber"), cardVO->Rarity));
    Refresh();
}

void CollectionsItemTile::Refresh() {
    if (!cardVO) return;
    const bool isOwned = selectedSeason->IsCardOwned(*cardVO), isClaimed = selectedSeason->IsBookClaimed(cardVO->CollectionBookId);
    cardAnimator->SetBool("InactiveToggle", isOwned);
    for (const Ref<Animator>& item : sceneItemAnimators) item->SetBool("SceneItemState", isOwned);
    // With rarity 3, the stars 0 to 2 are active and 3 and 4 are off. Once the book is claimed,
    // all stars are off and `collectionTextTransform` is shown instead.
    for (int i = 0; i < starAnimators.Count(); ++i) {
        starAnimators[i]->OwnerSceneObject().SetActive(!isClaimed && i < cardVO->Rarity);
        starAnimators[i]->SetBool("IsVisible", isOwned && i < cardVO->Rarity);
        starAnimators[i]->SetBool("IsHighlighted", isOwned);
    }
    collectionTextTransform->SetActive(isClaimed);
}

void CollectionsItemTile::ActivateOnAppear() { SceneObjectExtensions::ToggleVisibilityForEach(activateOnCardsAppearWhenNew, isNew); }

void CollectionsItemTile::OnHide() { SceneObjectExtensions::ToggleVisibilityForEach(activateOnCardsAppearWhenNew, false); }

}
