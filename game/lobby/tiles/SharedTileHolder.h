#pragma once
#include "framework/core/pooling/IPoolObject.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

class GameTileLoader;
class GamesListViewV2;

// One column of the lobby's row of tiles, with a full tile or two half ones. A GameTileLoader takes each tile's place until the tile's
// assets are loaded.
class SharedTileHolder : public BaseViewComponent, public virtual IPoolObject, public ICullible {
public:
    // With `async`, each tile's assets load only after a call of StartLoadingNextTile.
    void Populate(Ref<GamesListViewV2> owner, const List<Ptr<ITileInfo>>& tileInfos, bool async);
    bool StartLoadingNextTile();
    // Removes the tiles. Assets that are still loading make no tiles any more.
    void Unload();

    const List<Ptr<ITileInfo>>& TileVOs() const { return tileVOs; }
    bool HalfSized() const { return tileVOs.Count() > 1; }
    bool ContainsGame(CasinoGamesEnum game) const;
    // Whether a gift waits for the player behind one of the tiles.
    bool HasGifts() const;
    bool NeedToStartLoading() const { return !loaders.IsEmpty(); }
    bool PriorityLoad() const { return NeedToStartLoading() && tileParent->IsActiveInHierarchy(); }
    int TilesUnderWay() const;

    void RefreshVisibility() override;
    void OnTakenFromPool() override {}
    void OnReturnedToPool() override;
    void Destroy() override { BaseViewComponent::Destroy(); }

private:
    void OnTileLoaded(Ref<GameTileLoader> loader);
    Routine LoadGameTile(Ref<GameTileLoader> loader);
    void PreparePicturesIfNear();

    Ref<GamesListViewV2> ownerView;
    List<Ptr<ITileInfo>> tileVOs;
    List<Ref<GameTileLoader>> loaders; // the tiles that StartLoadingNextTile has still to load
    List<Ref<BaseLobbyTile>> gameTiles;
    List<Running> startedRoutines;
    bool isNear = false; // whether this column of tiles is so close to the screen that its pictures were prepared

    Ref<SceneObject> tileParent;
    float narrowWidth = 0, fullWidth = 0; // the width of this column of tiles: `fullWidth` for a full-sized game tile, else `narrowWidth`

    FIELDS(SharedTileHolder, BaseViewComponent, tileParent, narrowWidth, fullWidth)
};

}
