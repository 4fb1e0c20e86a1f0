#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/collections/CardCollectionSeason.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// The row that a template's tile stands for.
struct AlbumRowReference {
    std::string id;

    FIELDS(AlbumRowReference, void, id)
};

// One card, on its page or fresh from a chest. A card that the player lacks is a shadow.
class CollectionsItemTile : public BaseViewComponent {
public:
    struct Marks {
        bool showTag = false, showNew = false, showRecycled = false, loadImage = false;
    };

    // Shows the card that its template names.
    void Populate(Ptr<CardCollectionSeason> season);
    void Populate(Ptr<CardCollectionSeason> season, Ptr<CollectionCardVO> cardVO, const Marks& marks);
    void Refresh();
    void ActivateOnAppear();
    void OnHide();
    const Ptr<CollectionCardVO>& CardVO() const { return cardVO; }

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
