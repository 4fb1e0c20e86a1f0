/*
 * Lets a UI test decide when assets arrive, and sets up the services that views run on. While
 * `holdsLoads` is set, load calls wait in `held`, and `LetArrive` passes those for one asset on to
 * the base manager. `RegisterServices` swaps the assets service for this one, keeps it in
 * `assets`, and adds the screens and the loading screen.
 */
#include "tests/support/UITest.h"

#include "framework/ui/loading/BaseLoadingScreenManager.h"
#include "framework/ui/screens/BaseUIManager.h"

namespace Com::Velquor::Pelmont {

void HeldAssetsManager::LoadAsset(const std::string& assetId, LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad,
                                  bool loadSpriteAtlases) {
    if (holdsLoads) held.Add({assetId, onSuccess, onFail});
    else BaseAssetsManager::LoadAsset(assetId, onSuccess, onFail, asyncLoad, loadSpriteAtlases);
}

void HeldAssetsManager::LetArrive(const std::string& assetId) {
    const auto isWanted = [&](const Load& load) { return load.assetId == assetId; };
    const List<Load> arriving = held.Where(isWanted);
    // The loads leave `held` before the first of them runs, because a callback may ask for another
    // asset and so change the list.
    held.RemoveAll(isWanted);
    for (const Load& load : arriving) BaseAssetsManager::LoadAsset(assetId, load.onSuccess, load.onFail);
}

UITest::UITest() {
    UseCookedContent();
    RegisterServices();
}

void UITest::RegisterServices() {
    const auto made = Create<HeldAssetsManager>("http://cdn.test/", "AssetBundles/", "JSON/AssetsManifest/default_assets_manifest",
                                                TemporaryFolder() + "/assets_manifest.json");
    assets = made.Get();
    GameEngine::GameServicesManager()->UnregisterService<IAssetsManager>(true);
    GameEngine::RegisterService<IAssetsManager>(made);
    GameEngine::RegisterService<IUIManager>(Create<BaseUIManager>());
    GameEngine::RegisterService<ILoadingScreenManager>(Create<BaseLoadingScreenManager>());
}

}
