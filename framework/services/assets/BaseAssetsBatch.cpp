/*
 * Loads a list of assets through the manager and gives one answer for the whole list. Load asks
 * for each id, and OnAssetLoaded counts the answers and reports success at the last one. The first
 * failure goes through Fail, which unloads the assets, reports and destroys the batch. Once
 * isDestroyed is set, later answers have no effect.
 */
#include "framework/services/assets/BaseAssetsBatch.h"

#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Pelmont {

void BaseAssetsBatch::Load(LoadAssetsBatchDelegate onSuccess, LoadAssetsBatchDelegate onFail, bool loadSpriteAtlas) {
    const auto self = PtrTo(this);
    if (IsLoaded()) return onSuccess(self);

    onBatchSuccess = std::move(onSuccess);
    onBatchFail = std::move(onFail);
    // Runs over a copy, because an asset can answer inside LoadAsset, and a failure then clears
    // assetsIDsList through Destroy.
    for (const auto& id : List<std::string>(assetsIDsList)) {
        manager->LoadAsset(id, {this, &BaseAssetsBatch::OnAssetLoaded}, {this, &BaseAssetsBatch::OnAssetFailed}, false, loadSpriteAtlas);
        // Fails the batch for an empty id: `LoadAsset` calls nothing back for it, so the batch would never end.
        if (id.empty()) Fail(id);
    }
}

void BaseAssetsBatch::OnAssetLoaded(const Ptr<IGameAsset>& asset) {
    if (isDestroyed) return;
    // For three ids the count goes 1, 2, 3, and the test below lets the third answer through.
    loadedAssetsIDsList.Add(asset->AssetId());
    if (!IsLoaded()) return;

    const auto self = PtrTo(this);
    onBatchFail = {};
    std::exchange(onBatchSuccess, {})(self);
    manager->OnAssetsBatchLoaded(*this, true);
}

void BaseAssetsBatch::OnAssetFailed(const Ptr<IGameAsset>& asset) { Fail(asset->AssetId()); }

// Takes the id by value, since unloading may destroy the asset that owns the string.
void BaseAssetsBatch::Fail(std::string assetId) {
    if (std::exchange(isDestroyed, true)) return;
    const auto self = PtrTo(this);
    GameEngine::LogError("Loading batch [Batch id: {0}] failed. Failed to load asset [{1}].", batchId, assetId);
    // Comes before the callback, so that the callback can request the same ids anew; hasGivenBack
    // then keeps Destroy from unloading those.
    UnloadAllAssets();
    hasGivenBack = true;
    onBatchSuccess = {};
    std::exchange(onBatchFail, {})(self);
    manager->OnAssetsBatchLoaded(*this, false);
    Destroy();
}

AssetObject BaseAssetsBatch::GetObject(const std::string& assetId, const AssetObject& wanted) {
    if (!assetsIDsList.Contains(assetId)) {
        if (!manager->IsAssetLoaded(assetId)) {
            GameEngine::LogError("Asset [{0}] is not in the batch and is not loaded by AssetsManager", assetId);
            return {};
        }
        GameEngine::LogWarning("Asset [{0}] is not in the batch but is loaded by AssetsManager, grabbing from AssetsManager instead.",
                               assetId);
    }
    return manager->GetLoadedObject(assetId, wanted);
}

Ref<SceneObject> BaseAssetsBatch::GetSceneObjectInstance(const std::string& assetId) {
    return manager->InstantiateSceneObjectFromAvailableSources(assetId);
}

void BaseAssetsBatch::UnloadAllAssets() {
    if (hasGivenBack || !manager) return;
    // Passing the batch's own delegates takes it off the waiting lists, and an asset that others
    // still wait for stays.
    for (const auto& id : List<std::string>(assetsIDsList))
        manager->UnloadAsset(id, {this, &BaseAssetsBatch::OnAssetLoaded}, {this, &BaseAssetsBatch::OnAssetFailed});
}

void BaseAssetsBatch::Destroy() {
    onBatchSuccess = onBatchFail = {};
    isDestroyed = true;
    UnloadAllAssets();
    loadedAssetsIDsList.Clear();
    assetsIDsList.Clear();
}

}
