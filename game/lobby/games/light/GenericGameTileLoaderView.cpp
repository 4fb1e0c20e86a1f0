/*
 * Builds a lobby tile in two stages. Populate fills in what the row alone can tell and leaves a
 * spinner turning; OnAssetLoaded later brings the picture, and ShowArt then turns on the badges,
 * the jackpot line and the click handler. StartLoading links the two stages, called either by
 * Populate itself or from outside, and it reads the owner and the row, so Populate must come
 * first. RefreshVisibility works apart from the loading and switches the tile's contents by their
 * place on the screen.
 */
#include "game/lobby/games/light/GenericGameTileLoaderView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/games/light/GamesListView.h"
#include "game/lobby/jackpots/BaseProgressiveView.h"
#include "game/lobby/tiles/LobbyTiles.h"
#include "game/lobby/tiles/SlotGameTileMysteryAddonView.h"
#include "game/lobby/tiles/TilePlayButton.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane {

COMPONENT(GameTileGraphicViewComponent)
COMPONENT(GenericGameTileLoaderView)

void GameTileGraphicViewComponent::Populate(const GameLauncherVO& row) {
    play->Populate();
    // A parent that already has a child is left alone, so a second Populate does not stack another
    // animation on the first.
    if (animationParent && animationParent->ChildCount() == 0) LobbyTiles::LoadAnimation(row.TileAnimationAssetId, animationParent);
}

void GenericGameTileLoaderView::Populate(Ref<GamesListView> owner, Ptr<GameLauncherVO> row, bool startLoading, bool async) {
    OwnerSceneObject().SetName(row->CasinoGame + "TileLoader");
    ownerView = std::move(owner);
    launcherVO = std::move(row);
    loadAsync = async;

    spinner->SetActive(true);
    progressivesDisplayView->Hide();
    // These stay hidden until ShowArt decides on each of them, so no badge floats over a tile that
    // has no picture yet.
    SceneObjectExtensions::ToggleVisibilityForEach(List{graphicsContainer, comingSoonContainer, tabContainer, topContentContainer}, false);
    for (const Ref<Image>& glow : borderGlowImages) glow->SetColor(Color::Parse(launcherVO->TileGlowColor));
    FontExtensions::LoadMaterial(jackpotTitleText, launcherVO->TileJackpotText);
    for (const Ref<Label>& text : {jackpotTickerText, mysteryConditionText}) FontExtensions::LoadMaterial(text, launcherVO->TileTickerText);
    // A machine that is still to come keeps its tile and picture but can't be pressed.
    tileButton->SetInteractable(!launcherVO->ComingSoon);
    if (startLoading) StartLoading();
}

void GenericGameTileLoaderView::StartLoading() {
    // exchange returns the old value: the first call gets false and goes on, a later one gets true
    // and leaves. The list may thus ask again without a second request for the same picture.
    if (std::exchange(loadStarted, true)) return;
    // Pauses need both the wish passed to Populate and the list's present preference. The list is
    // asked here, when loading starts, so a tile that starts late follows the preference of that
    // moment.
    GameEngine::AssetsManager()->LoadAsset(launcherVO->TileAssetId_, {this, &GenericGameTileLoaderView::OnAssetLoaded}, {},
                                           loadAsync && ownerView->PreferAsyncLoading());
}

void GenericGameTileLoaderView::OnAssetLoaded(const Ptr<IGameAsset>& asset) {
    // The load can end after the tile has begun to go away. The test comes first so that no
    // picture is then created under a dying container.
    if (ownerView && !OwnerSceneObject().IsBeingDestroyed()) ShowArt(asset->GetSceneObjectInstance(graphicsContainer));
}

void GenericGameTileLoaderView::ShowArt(Ref<SceneObject> art) {
    // Without a picture the spinner keeps turning, and the steps below, the click handler among
    // them, are left out.
    if (!art) return;
    graphicsSceneObject = art;
    tileButton->SetOnClick({this, &GenericGameTileLoaderView::OnTileClick});
    spinner->SetActive(false);
    graphicsContainer->SetActive(true);
    if (const auto graphic = art->Get<GameTileGraphicViewComponent>()) graphic->Populate(*launcherVO);

    const bool hasTicker = ShowTicker(), hasTab = launcherVO->New || launcherVO->Featured;
    comingSoonContainer->SetActive(launcherVO->ComingSoon);
    tabContainer->SetActive(hasTab);
    // A machine that is both new and featured is labelled as new.
    tabText->SetText(GetLocalizedString(launcherVO->New ? "LobbyTileNew" : "LobbyTileFeatured"));
    topContentContainer->SetActive(hasTicker || hasTab);
    RefreshVisibility();
}

// Sets up the jackpot line and also reports whether the tile has one, which ShowArt needs for the
// top container. A line needs a game config, a machine that is already out, and a ticker type of
// Mystery or Standard.
bool GenericGameTileLoaderView::ShowTicker() {
    const auto config = launcherVO->BaseGameConfigVo();
    const SlotTileTickerTypeEnum type = launcherVO->TickerTypeEnum();
    const bool isHighRoller = CorvaneEngine::IsHighRoller(), isMystery = type == SlotTileTickerTypeEnum::Mystery;
    const bool hasTicker = config && !launcherVO->ComingSoon && (isMystery || type == SlotTileTickerTypeEnum::Standard);

    mysteryAddon->ToggleVisibility(hasTicker && isMystery && !isHighRoller);
    if (hasTicker && isMystery) mysteryAddon->Populate(launcherVO, MysteryProgressivesManager::CurrentSource());
    // The switch comes before Populate so that Populate has the last word: it hides the line again
    // while there is no jackpot or no amount. In the reverse order an empty line would be shown.
    progressivesDisplayView->ToggleVisibility(hasTicker);
    if (hasTicker)
        progressivesDisplayView->Populate(HighestMultiplierInRoom(*config), config, launcherVO->OverrideJpTitle, launcherVO->MysteryJPOnly);
    return hasTicker;
}

void GenericGameTileLoaderView::OnTileClick() {
    AudioUtils::PlayButtonSound();
    ownerView->OnTileClicked(launcherVO->CasinoGameEnum());
}

// One corner in view is enough to keep the contents on. The corners are those of the component's
// own object, while the switch acts on tileContainer.
void GenericGameTileLoaderView::RefreshVisibility() { tileContainer->SetActive(Camera::IsAnyCornerVisible(OwnerSceneObject())); }

}
