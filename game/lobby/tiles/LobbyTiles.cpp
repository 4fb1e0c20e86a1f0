#include "game/lobby/tiles/LobbyTiles.h"

#include "game/casino/modules/PlayerHomeModule.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/tiles/SharedTileFrame.h"
#include "game/lobby/tiles/SharedTileHolder.h"

namespace Com::Velquor::Corvane::LobbyTiles {

List<LobbyTileAssets> Assets() {
    return GameEngine::GetVOList<GameLauncherVO>().Select([](const Ptr<GameLauncherVO>& row) {
        return LobbyTileAssets{row->TileAnimationV2AssetId(), row->TickerAssetId(ITileInfoExtensions::IsLobbyHalfSized(*row))};
    });
}

void CreateSharedPools(int tileCount) {
    PlayerHomeModule::CreateSceneObjectPool<SharedTileFrame>(tileCount, "SharedTileFrame");
    PlayerHomeModule::CreateSceneObjectPool<SharedTileHolder>(tileCount, "SharedTileHolder");
}

void LoadAnimation(const std::string& assetId, Ref<SceneObject> anchor) {
    const auto place = [anchor](const Ptr<IGameAsset>& asset) {
        anchor->RemoveAllChildren();
        asset->GetSceneObjectInstance(anchor);
    };
    const auto warn = [assetId] { GameEngine::LogWarning("Failed to load tile animation asset [{0}]", assetId); };
    GameEngine::AssetsManager()->LoadAsset(assetId, {anchor.Get(), place}, {anchor.Get(), warn});
}

}
