/*
 * Declares the two halves of a machine's tile: the loader, which is there from the start, and the
 * picture component, which arrives with the loaded asset and is filled by the loader from the same
 * row. The owning list starts the loading and can read from the loader how far it has come. The
 * loader keeps a reference to the list, to which it passes the player's taps.
 */
#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
}

namespace Com::Velquor::Pelmont {
class IGameAsset;
}

namespace Com::Velquor::Corvane {

class GamesListView;
class BaseProgressiveView;
class SlotGameTileMysteryAddonView;
class TilePlayButton;
struct GameLauncherVO;

// A machine's picture in GamesListView. It loads its animation itself.
class GameTileGraphicViewComponent : public BaseViewComponent {
public:
    void Populate(const GameLauncherVO& row);

protected:
    // With hasNoSdHdContent set, the component counts as valid at once and the base class's check
    // is not run.
    bool IsValidComponent() override { return hasNoSdHdContent || Base::IsValidComponent(); }

private:
    bool hasNoSdHdContent = false;
    Ref<SceneObject> animationParent;
    Ref<TilePlayButton> play;

    FIELDS(GameTileGraphicViewComponent, BaseViewComponent, hasNoSdHdContent, animationParent, play)
};

// A machine's tile in GamesListView. It shows a spinner until its picture is loaded; without a picture it can't be tapped.
class GenericGameTileLoaderView : public BaseViewComponent, public ICullible {
public:
    void Populate(Ref<GamesListView> owner, Ptr<GameLauncherVO> row, bool startLoading, bool async);
    // Needs an earlier Populate. Calls after the first do nothing.
    void StartLoading();
    void RefreshVisibility() override;

    const Ptr<GameLauncherVO>& LauncherVO() const { return launcherVO; }
    // Turns true when the picture is requested, not when it arrives. A tile can therefore be
    // started and still have no GraphicsSceneObject.
    bool LoadStarted() const { return loadStarted; }
    Ref<SceneObject> GraphicsSceneObject() const { return graphicsSceneObject; }

private:
    void OnAssetLoaded(const Ptr<IGameAsset>& asset);
    void ShowArt(Ref<SceneObject> art);
    bool ShowTicker();
    void OnTileClick();

    Ref<GamesListView> ownerView;
    // Kept after Populate because the picture, the ticker and the tap handler read it later.
    Ptr<GameLauncherVO> launcherVO;
    // Empty until ShowArt receives a picture.
    Ref<SceneObject> graphicsSceneObject;
    bool loadAsync = false, loadStarted = false;

    Ref<SceneObject> tileContainer, spinner, graphicsContainer, comingSoonContainer, topContentContainer, tabContainer;
    Ref<Button> tileButton;
    List<Ref<Image>> borderGlowImages;
    // Held by its base type, as the tile needs no more than to show, hide and populate it.
    Ref<BaseProgressiveView> progressivesDisplayView;
    Ref<Label> jackpotTitleText, jackpotTickerText, mysteryConditionText, tabText;
    Ref<SlotGameTileMysteryAddonView> mysteryAddon;

    FIELDS(GenericGameTileLoaderView, BaseViewComponent, tileContainer, spinner, graphicsContainer, comingSoonContainer,
           topContentContainer, tabContainer, tileButton, borderGlowImages, progressivesDisplayView, jackpotTitleText, jackpotTickerText,
           mysteryConditionText, tabText, mysteryAddon)
};

}
