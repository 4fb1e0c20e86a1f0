#include "game/lobby/tiles/SharedTileFrame.h"

#include "engine/platform/Device.h"
#include "engine/render/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/CorvaneEngine.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/games/GamesListViewV2.h"
#include "game/lobby/tiles/GameTile.h"

namespace Com::Velquor::Corvane {

COMPONENT(SharedTileFrame)

void SharedTileFrame::Populate(Ptr<GameLauncherVO> row, Ref<GameTile> owner) {
    lobbyTileVO = std::move(row);
    ownerView = std::move(owner);
    requiresUpdate = ITileInfoExtensions::RequiresUpdate(*lobbyTileVO);

    comingSoonTransform->SetActive(lobbyTileVO->ComingSoon);
    updateTransform->SetActive(requiresUpdate);
    ShowLabel(requiresUpdate ? "" : ITileInfoExtensions::LobbyLabel(*lobbyTileVO));
    heartTransform->SetActive(IsFavorite());

    favoriteButton->OwnerSceneObject().SetActive(!lobbyTileVO->ComingSoon);
    favoriteButton->OnClick().Add({this, &SharedTileFrame::OnFavorite});
    selectButton->SetInteractable(!lobbyTileVO->ComingSoon);
    selectButton->OnClick().Add({this, &SharedTileFrame::OnSelect});
    const auto presses = selectButton->OwnerSceneObject().GetOrAdd<PointerRelay>();
    presses->Down.Add({this, &SharedTileFrame::OnPointerDown});
    presses->Up.Add({this, &SharedTileFrame::OnPointerUp});
}

void SharedTileFrame::ShowLabel(const std::string& key) {
    const std::string text = !key.empty() && HasLocalizedString(key) ? GetLocalizedString(key) : "";
    labelTxt->SetText(text);
    labelPlate->SetOverrideSprite(labelPlates.Get(key));
    labelTransform->SetActive(!text.empty());
}

bool SharedTileFrame::IsFavorite() const { return ownerView->OwnerGamesListView()->IsFavorite(*lobbyTileVO); }

void SharedTileFrame::OnSelect() {
    if (requiresUpdate) Device::OpenAddress(CorvaneEngine::UpdateGameLink());
    else ownerView->OwnerGamesListView()->OpenGameLauncher(lobbyTileVO->CasinoGameEnum());
}

void SharedTileFrame::OnFavorite() {
    Taps::Renew(favoriteButton->OwnerSceneObject());
    ownerView->OwnerGamesListView()->ToggleFavorite(*lobbyTileVO);
    heartTransform->SetActive(IsFavorite());
}

void SharedTileFrame::OnPointerDown() {
    if (selectButton->Interactable()) ownerView->ShowPressed(true);
}

void SharedTileFrame::OnPointerUp() {
    if (ownerView) ownerView->ShowPressed(false);
}

void SharedTileFrame::OnReturnedToPool() {
    ownerView = nullptr;
    lobbyTileVO = nullptr;
    requiresUpdate = false;
    favoriteButton->OnClick().Remove({this, &SharedTileFrame::OnFavorite});
    selectButton->OnClick().Remove({this, &SharedTileFrame::OnSelect});
    heartTransform->SetActive(false);
}

}
