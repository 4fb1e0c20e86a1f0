#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

// Takes a tile's place while the tile's assets load. After a failure it tries again, as the connection may only have been interrupted.
class GameTileLoader : public BaseViewComponent {
public:
    using Callback = Delegate<void(Ref<GameTileLoader>)>;

    void Populate(Ptr<ITileInfo> info, bool isHalf, bool async, Callback whenLoaded);
    void StartLoading();
    void StopLoading() { onTileLoaded = nullptr; }

    const Ptr<ITileInfo>& TileInfo() const { return tileInfo; }
    const std::string& TileAssetId() const { return assetIds.First(); }
    bool RequestedAnimationData() const { return requestedAnimationData; }
    bool LoadStarted() const { return loadStarted; }
    bool IsLoading() const { return loadStarted && onTileLoaded; }
    bool IsLoaded() const;

private:
    // Whether to load the tile's animation: only if it needn't be downloaded.
    bool ShouldLoadAnimation() const;
    void OnAssetsLoaded() { std::exchange(onTileLoaded, nullptr)(this); }
    void OnAssetsFailed();

    Ptr<ITileInfo> tileInfo;
    List<std::string> assetIds;
    Callback onTileLoaded;
    bool requestedAnimationData = false, loadStarted = false;
    double secondsToRetry = 4;

    FIELDS(GameTileLoader, BaseViewComponent)
};

}
