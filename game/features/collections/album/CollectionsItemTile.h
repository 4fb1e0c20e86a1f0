#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/collections/CardCollectionSeason.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// Lets a template say which card or book a tile shows, by the id of the row.
struct AlbumRowReference {
    std::string id;

    FIELDS(AlbumRowReference, void, id)
};

// A card, on its book's page or from an opened chest. If the player doesn't have it, only its shadow is shown.
class CollectionsItemTile : public BaseViewComponent {
public:
    struct Marks {
        bool showTag = false, showNew = false, showRecycled = false, loadImage = false;
    };

    // Shows the card that the tile's template names.
    void Populate(Ptr<CardCollectionSeason> season);
    void Populate(Ptr<CardCollectionSeason> season, Ptr<CollectionCardVO> cardVO, const Marks& marks);
    void Refresh();
    void ActivateOnAppear();
    void OnHide();

protected:
    bool IsValidComponent() override;
    void OnEnable() override { Refresh(); }

private:
    Ptr<CardCollectionSeason> selectedSeason;
    Ptr<CollectionCardVO> cardVO;
    bool isNew = false;

    Ref<Animator> cardAnimator;
    Ref<Image> mainImage, rarityImage;
    List<Ref<Animator>> starAnimators, sceneItemAnimators;
    Ref<SceneObject> collectionTextTransform, tagParent;
    bool hasCardReference = true;
    AlbumRowReference card;
    List<Ref<SceneObject>> visibleWhenNew, visibleWhenRecycled, activateOnCardsAppearWhenNew;
    Ref<Label> titleText, plusStarsText;

    OPTIONAL(sceneItemAnimators, tagParent, visibleWhenNew, visibleWhenRecycled, activateOnCardsAppearWhenNew, plusStarsText)
    FIELDS(CollectionsItemTile, BaseViewComponent, cardAnimator, mainImage, rarityImage, starAnimators, sceneItemAnimators,
           collectionTextTransform, tagParent, hasCardReference, card, visibleWhenNew, visibleWhenRecycled, activateOnCardsAppearWhenNew,
           titleText, plusStarsText)
};

}
