#pragma once
#include "framework/core/pooling/IPoolObject.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

class GameTileLoader;
class GamesListViewV2;

// One column of the strip: a full tile, or two half ones. A loader keeps each tile's place until its assets are there.
class SharedTileHolder : public BaseViewComponent, public virtual IPoolObject, public ICullible {
public:
    // With `async` the loaders wait for `StartLoadingNextTile`.
    void Populate(Ref<GamesListViewV2> owner, const List<Ptr<ITileInfo>>& tileInfos, bool async);
    bool StartLoadingNextTile();
    // Assets that are still on their way make no tile any more.
    void Unload();

    const List<Ptr<ITileInfo>>& TileVOs() const { return tileVOs; }
    bool HalfSized() const { return tileVOs.Count() > 1; }
    bool ContainsGame(CasinoGamesEnum game) const;
    // Whether something waits for the player behind one of its tiles.
    bool HasGifts() const;
    bool NeedToStartLoading() const { return !loaders.IsEmpty(); }
    bool PriorityLoad() const { return NeedToStartLoading() && tileParent->IsActiveInHierarchy(); }
    bool AllTilesLoaded() const { return loaders.IsEmpty(); }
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
    List<Ref<GameTileLoader>> loaders; // those that wait for their start
    List<Ref<BaseLobbyTile>> gameTiles;
    List<Running> startedRoutines;
    bool isNear = false; // to the screen, with its pictures prepared

    Ref<SceneObject> tileParent;
    float narrowWidth = 0, fullWidth = 0; // a game's full tile alone is wide

    FIELDS(SharedTileHolder, BaseViewComponent, tileParent, narrowWidth, fullWidth)
};

}
