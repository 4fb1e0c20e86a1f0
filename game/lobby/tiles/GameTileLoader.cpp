#include "game/lobby/tiles/GameTileLoader.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(GameTileLoader)

void GameTileLoader::Populate(Ptr<ITileInfo> info, bool isHalf, bool async, Callback whenLoaded) {
    tileInfo = std::move(info);
    onTileLoaded = std::move(whenLoaded);
    requestedAnimationData = ShouldLoadAnimation();
    assetIds = {tileInfo->TileAssetId(isHalf)};
    if (const std::string ticker = tileInfo->TickerAssetId(isHalf); !ticker.empty()) assetIds.Add(ticker);
    if (requestedAnimationData) assetIds.Add(tileInfo->TileAnimationV2AssetId());
    if (!async) StartLoading();
}

bool GameTileLoader::ShouldLoadAnimation() const {
    const std::string& assetId = tileInfo->TileAnimationV2AssetId();
    return !GameEngine::IsPossiblyLowEndDevice() && !assetId.empty() && GameEngine::AssetsManager()->IsAssetCached(assetId);
}

bool GameTileLoader::IsLoaded() const {
    return assetIds.All([](const std::string& id) { return GameEngine::AssetsManager()->IsAssetLoaded(id); });
}

void GameTileLoader::StartLoading() {
    if (!onTileLoaded) return;
    loadStarted = true;
    if (IsLoaded()) return OnAssetsLoaded();
    GameEngine::AssetsManager()->LoadAssetsBatch(assetIds, {this, &GameTileLoader::OnAssetsLoaded},
                                                 {this, &GameTileLoader::OnAssetsFailed});
}

void GameTileLoader::OnAssetsFailed() {
    GameEngine::LogError("Failed to load assets for GameTile : {0}", tileInfo->TileId());
    loadStarted = false;
    CallAfter(secondsToRetry, {this, &GameTileLoader::StartLoading});
    secondsToRetry *= 2;
}

}
