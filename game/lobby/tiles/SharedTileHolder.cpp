#include "game/lobby/tiles/SharedTileHolder.h"

#include "engine/platform/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/lobby/games/GamesListViewV2.h"
#include "game/lobby/tiles/BaseLobbyTile.h"
#include "game/lobby/tiles/GameTileLoader.h"
#include "game/lobby/tiles/menu/MenuTiles.h"

namespace Com::Velquor::Corvane {

COMPONENT(SharedTileHolder)

// Decodes the pictures of all active objects below `parent`, so that showing them later takes no time.
static void PreparePicturesBelow(const SceneObject& parent) {
    for (SceneObject* child : parent.Children()) {
        if (!child->IsActive()) continue;
        for (Component* component : child->Components())
            if (const auto* image = dynamic_cast<const Image*>(component); image && image->ShownSprite())
                if (Texture* page = image->ShownSprite()->GetTexture()) page->Prepare();
        PreparePicturesBelow(*child);
    }
}

void SharedTileHolder::Populate(Ref<GamesListViewV2> owner, const List<Ptr<ITileInfo>>& tileInfos, bool async) {
    Unload();
    ownerView = std::move(owner);
    tileVOs = tileInfos;

    SceneObject& object = OwnerSceneObject();
    const bool isWide = !HalfSized() && !ContainsGame(CasinoGamesEnum::None);
    object.SetSize({isWide ? fullWidth : narrowWidth, object.Height()});
    std::string name = "SharedTileHolder_";
    for (const Ptr<ITileInfo>& info : tileVOs) {
        name += info->TileId() + "_";
        const auto loader = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<GameTileLoader>("SharedTileLoader");
        SceneObjectExtensions::SetParentAndResetTransform(loader, tileParent);
        loader->Populate(info, HalfSized(), async, {this, &SharedTileHolder::OnTileLoaded});
        if (async) loaders.Add(loader);
    }
    object.SetName(std::move(name));
}

bool SharedTileHolder::StartLoadingNextTile() {
    if (loaders.IsEmpty()) return false;
    if (const Ref<GameTileLoader> loader = loaders.TakeAt(0)) loader->StartLoading();
    else GameEngine::LogEntry("Loader was destroyed before trying to load assets");
    return true;
}

int SharedTileHolder::TilesUnderWay() const {
    int count = 0;
    for (const SceneObject* child : tileParent->Children()) {
        const Ref<GameTileLoader> loader = child->Get<GameTileLoader>();
        count += loader && loader->IsLoading();
    }
    return count;
}

void SharedTileHolder::OnTileLoaded(Ref<GameTileLoader> loader) {
    if (GameEngine::AssetsManager()->IsAssetLoaded(loader->TileAssetId()))
        startedRoutines.Add(GameEngine::ExecuteCoroutine(LoadGameTile(loader)));
    else
        GameEngine::LogEntry(
            "Unable to find game tile asset after OnTileLoaded called, object probably recycled. Not instantiating new tile.");
}

Routine SharedTileHolder::LoadGameTile(Ref<GameTileLoader> loader) {
    co_await EndOfFrame{};
    if (!loader || loader->OwnerSceneObject().IsBeingDestroyed()) co_return;

    const Ptr<ITileInfo> info = loader->TileInfo();
    const auto tile = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseLobbyTile>(loader->TileAssetId());
    SceneObjectExtensions::SetParentAndResetTransform(tile, tileParent);
    tile->OwnerSceneObject().SetSiblingIndex(loader->OwnerSceneObject().SiblingIndex());
    gameTiles.Add(tile);
    tile->Populate(ownerView, info, HalfSized(), loader->RequestedAnimationData());
    loader->Destroy();
    isNear = false;
    PreparePicturesIfNear();
    info->OnLoaded()(tile);
}

void SharedTileHolder::Unload() {
    for (Running& routine : startedRoutines) routine.Stop();
    for (const auto& loader : tileParent->GetAllInChildren<GameTileLoader>(Search::IncludeInactive)) loader->StopLoading();
    for (const Ref<BaseLobbyTile>& tile : gameTiles)
        if (tile) tile->PreDestroy();
    startedRoutines.Clear();
    loaders.Clear();
    gameTiles.Clear();
    tileParent->RemoveAllChildren();
}

void SharedTileHolder::OnReturnedToPool() {
    Unload();
    tileVOs.Clear();
    ownerView = nullptr;
}

bool SharedTileHolder::ContainsGame(CasinoGamesEnum game) const {
    return tileVOs.Any([&](const Ptr<ITileInfo>& info) { return info->CasinoGameEnum() == game; });
}

bool SharedTileHolder::HasGifts() const {
    return tileVOs.Any([](const Ptr<ITileInfo>& info) {
        const auto menuTile = Cast<MenuTileInfo>(info);
        if (!menuTile || !menuTile->ConfigTO) return false;
        const MenuTileType::Hooks* type = MenuTileType::Of(menuTile->ConfigTO->Id);
        return type && type->hasGifts && type->hasGifts(*menuTile->ConfigTO);
    });
}

void SharedTileHolder::RefreshVisibility() {
    tileParent->SetActive(Camera::IsAnyCornerVisible(OwnerSceneObject()));
    PreparePicturesIfNear();
}

// Prepares the pictures each time the tiles are about to scroll into view, as decoding a game's art takes most of a frame.
void SharedTileHolder::PreparePicturesIfNear() {
    const float fromMiddle = std::abs(OwnerSceneObject().WorldPosition().x) * CanvasUnitsPerWorldUnit;
    if (std::exchange(isNear, fromMiddle < 1.5f * Screen::ReferenceSize().x) || !isNear) return;
    PreparePicturesBelow(*tileParent);
}

}
