#pragma once
#include "framework/core/GameEngine.h"
#include "framework/core/modules/BaseGameModule.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/casino/modules/Lobby.h"

namespace Com::Velquor::Pelmont {
class BaseAvgFpsListener;
}

namespace Com::Velquor::Corvane {

// The module that is current while the player is in the lobby. It prepares what the tiles need, and resumes or suspends the lobby's
// controller.
class PlayerHomeModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "PlayerHomeModule";

    // Makes an object pool with `count` views of the asset, unless there is one for the class.
    template <class T> static void CreateSceneObjectPool(int count, const std::string& assetId) {
        const Ref<IObjectPoolManager> pools = GameEngine::ObjectPoolManager();
        if (pools->HasPool<T>()) return;
        const auto make = [assetId] { return Pooled(GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<T>(assetId)); };
        pools->CreatePool<T>({pools.Get(), make}, count, count);
    }
    // Makes `count` instances of the asset in advance, for views that the tiles share. Does nothing if the pool already exists, or if the
    // asset isn't loaded.
    static void CreateSceneObjectPool(const std::string& poolId, int count, const std::string& assetId);

    PlayerHomeModule() : BaseGameModule(ModuleNameString) {}

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;

private:
    void OnPreloadGameTileAnimations(const Ptr<IGameAssetsBatch>& batch);
    void OnPreloadFailed();
    void FinishLoading();
    void OnPlayerHomeReady();
    void WatchFrameRate();

    std::int64_t initTime = 0;
    bool isInitialization = false;
    Ref<IPlayerHomeController> playerHomeController;
    Ptr<BaseAvgFpsListener> avgFpsListener;
};

}
