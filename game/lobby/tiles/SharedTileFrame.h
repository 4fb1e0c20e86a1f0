#pragma once
#include "framework/core/pooling/IPoolObject.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
class Sprite;
}

namespace Com::Velquor::Corvane {

class GameTile;
struct GameLauncherVO;

// The part that the tiles of all machines share: a button that opens the choice of bets, a heart with which the player marks his
// favourites, and a label such as "New".
class SharedTileFrame : public BaseViewComponent, public virtual IPoolObject {
public:
    void Populate(Ptr<GameLauncherVO> row, Ref<GameTile> owner);
    bool IsFavorite() const;

    void OnTakenFromPool() override {}
    void OnReturnedToPool() override;
    void Destroy() override { BaseViewComponent::Destroy(); }

private:
    void ShowLabel(const std::string& key);
    void OnSelect();
    void OnFavorite();
    void OnPointerDown();
    void OnPointerUp();

    Ref<GameTile> ownerView;
    Ptr<GameLauncherVO> lobbyTileVO;
    bool requiresUpdate = false;

    Ref<SceneObject> comingSoonTransform, labelTransform, updateTransform, heartTransform;
    Ref<Label> labelTxt;
    Ref<Image> labelPlate;
    // The pictures behind labels such as "NEW", by the key of the label's text. Behind any other label, the template's picture stays.
    Dictionary<std::string, Ptr<Sprite>> labelPlates;
    Ref<Button> favoriteButton, selectButton;

    FIELDS(SharedTileFrame, BaseViewComponent, comingSoonTransform, labelTransform, updateTransform, heartTransform, labelTxt, labelPlate,
           labelPlates, favoriteButton, selectButton)
};

}
