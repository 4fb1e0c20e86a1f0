/*
 * Keeps tables of requested assets, loaded bundles and running batches, and serves asset objects
 * from them. LoadAsset puts a BaseAsset into assetsDic and lets it load itself; the asset reports
 * back through OnAssetLoadCallback and leaves the table through OnAssetUnloadedFromMemory.
 * GetLoadedObject looks in the asset table first and then in bundles that are already loaded.
 * Finished loads and batches also check the queue of lazy bundles. OnCreated subscribes to the
 * sprite atlas events, and Destroy unsubscribes and empties the tables.
 */
#include "framework/services/assets/BaseAssetsManager.h"

#include "engine/net/Url.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/AssetObjects.h"
#include "framework/services/assets/BaseAsset.h"
#include "framework/services/assets/BaseAssetsBatch.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/bundles/BaseAssetBundleCacheManager.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

namespace {

// Gives null for an empty id, and also while there is no config service to ask, so callers need
// just one test.
template <class Row> Ptr<Row> FindRow(const std::string& id) {
    return id.empty() || !GameEngine::HasService<IGameConfigManager>() ? nullptr : GameEngine::GetVO<Row>(id);
}

// An asset row wins over an atlas row with the same id. Audio rows aren't tried, unlike in
// BaseAsset's constructor.
Ptr<IAssetManifestVO> AssetOrAtlasRow(const std::string& id) {
    const auto row = FindRow<IAssetManifestVO>(id);
    return row ? row : FindRow<ISpriteAtlasManifestVO>(id);
}

}

BaseAssetsManager::BaseAssetsManager(std::string cdnBaseURL, std::string localResourcesAssetsBundleRoot,
                                     std::string defaultAssetsManifestPath, std::string persistentAssetsManifestPath)
    : cdnBaseURL(std::move(cdnBaseURL)), localResourcesAssetsBundleRoot(std::move(localResourcesAssetsBundleRoot)),
      defaultAssetsManifestPath(std::move(defaultAssetsManifestPath)),
      persistentAssetsManifestPath(std::move(persistentAssetsManifestPath)), cacheManager(Create<BaseAssetBundleCacheManager>()) {}

void BaseAssetsManager::OnCreated() {
    if (!defaultAssetsManifestPath.empty() && !persistentAssetsManifestPath.empty()) InitAssetsManifest();
    GameEngine::LogEntry("Initializing IAssetsManager with CDN [{0}]", Url::Mask(cdnBaseURL));
    SpriteAtlas::Requested().Add({this, &BaseAssetsManager::SpriteAtlasManagerOnAtlasRequested});
    SpriteAtlas::Registered().Add({this, &BaseAssetsManager::SpriteAtlasManagerOnAtlasRegistered});
}

void BaseAssetsManager::Destroy() {
    if (std::exchange(isDestroyed, true)) return;
    // These must match the two Add calls in OnCreated, or the atlas events would still call a
    // destroyed service.
    SpriteAtlas::Requested().Remove({this, &BaseAssetsManager::SpriteAtlasManagerOnAtlasRequested});
    SpriteAtlas::Registered().Remove({this, &BaseAssetsManager::SpriteAtlasManagerOnAtlasRegistered});
    lazyLoadBundleList.Clear();
    // Batches go first, while their assets are still in assetsDic for UnloadAsset to find. Both
    // tables are emptied before their entries are destroyed, so that calls back into the service
    // don't change a table that is being walked through.
    for (const auto& batch : std::exchange(loadingAssetsBatchDic, {}).Values()) batch->Destroy();
    for (const auto& asset : std::exchange(assetsDic, {}).Values()) asset->Destroy();
    UnloadAllAssetsBundles(true);
}

Ptr<BaseAsset> BaseAssetsManager::LoadedAsset(const std::string& assetId) const {
    const auto asset = assetsDic.Get(assetId);
    return asset && asset->IsLoaded() ? asset : nullptr;
}

List<std::string> BaseAssetsManager::AssetIds(bool areLoaded) const {
    return assetsDic.Keys().Where([&](const std::string& id) { return assetsDic[id]->IsLoaded() == areLoaded; });
}

bool BaseAssetsManager::IsAssetLoaded(const std::string& assetId) const {
    if (isDestroyed) {
        GameEngine::LogError(
            "Base Assets Manager is not initialized. assetDic is somehow null, was probably destroyed before this was called.");
        return false;
    }
    if (LoadedAsset(assetId)) return true;
    if (!GameEngine::HasService<IGameConfigManager>()) return false;
    const auto row = AssetOrAtlasRow(assetId);
    if (!row) GameEngine::LogWarning("Unable to find VO for assetId:" + assetId);
    // This can be true although nobody called LoadAsset: a loaded bundle is enough, since
    // GetLoadedObject also looks for the object there.
    return row && IsBundleLoaded(row->BundleId());
}

bool BaseAssetsManager::IsAssetCached(const std::string& assetId) const {
    if (assetsDic.Contains(assetId)) return true;
    const auto row = FindRow<IAssetManifestVO>(assetId);
    return row && BaseAssetBundle::IsBundleCached(row->BundleId());
}

void BaseAssetsManager::LoadAsset(const std::string& assetId, LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad,
                                  bool loadSpriteAtlases) {
    if (assetId.empty()) return GameEngine::LogError("Attempting to load asset with no id");
    auto asset = assetsDic.Get(assetId);
    if (!asset) {
        asset = Create<BaseAsset>(assetId, this, BaseAsset::ManagerCallback{this, &BaseAssetsManager::OnAssetLoadCallback});
        // The entry must be there before Load starts, because a built-in asset can answer inside
        // Load, and its callback may then ask GetLoadedObject for it.
        assetsDic.Set(assetId, asset);
    }
    if (asset->IsLoaded()) onSuccess(asset);
    else asset->Load(std::move(onSuccess), std::move(onFail), asyncLoad, loadSpriteAtlases);
}

void BaseAssetsManager::OnAssetLoadCallback(const Ptr<IGameAsset>& asset, bool isLoaded) {
    if (isLoaded && asset->AssetType() == AssetTypeEnum::SpriteAtlas) {
        // Hands a loaded atlas to the same handler as the Registered event, so both ways of
        // getting an atlas end in one place.
        if (const auto atlas = asset->GetAsset<SpriteAtlas>()) SpriteAtlasManagerOnAtlasRegistered(atlas);
        else GameEngine::LogWarning("Was not able to load Sprite Atlas from GameAsset of type SpriteAtlas");
    }
    CheckLazyLoadingQueue();
}

// Drops the callbacks but lets the load go on, and the asset stays in the table.
void BaseAssetsManager::RemoveOnLoadListeners(const std::string& assetId, const LoadAssetDelegate& registeredOnSuccess,
                                              const LoadAssetDelegate& registeredOnFail) {
    if (const auto asset = assetsDic.Get(assetId)) asset->CancelLoad(registeredOnSuccess, registeredOnFail);
}

void BaseAssetsManager::UnloadAsset(const std::string& assetId, const LoadAssetDelegate& registeredOnSuccess,
                                    const LoadAssetDelegate& registeredOnFail) {
    const auto asset = assetsDic.Get(assetId);
    if (!asset) return;
    // If A and B wait for one asset and A unloads it, A's callbacks go and the load continues for
    // B. When B does the same, nobody waits any more, and Unload, starting from a count of 0,
    // removes the asset.
    asset->CancelLoad(registeredOnSuccess, registeredOnFail);
    if (!asset->IsAwaited()) asset->Unload();
}

void BaseAssetsManager::OnAssetUnloadedFromMemory(const IGameAsset& asset) {
    // Compares the object and not just the id, so that an old asset that is unloaded late can't
    // remove a newer one with the same id.
    if (assetsDic.Get(asset.AssetId()).Get() == &asset) assetsDic.Remove(asset.AssetId());
}

void BaseAssetsManager::LoadAssetsBatch(const List<std::string>& assetIds, LoadAssetsBatchDelegate onSuccess,
                                        LoadAssetsBatchDelegate onFail, bool loadSpriteAtlas) {
    const auto batch = Create<BaseAssetsBatch>(++batchId, assetIds, this);
    // Stored before Load, because a batch can end inside Load and OnAssetsBatchLoaded then removes
    // it; stored afterwards, it would stay. Ids count up from 0, as batchId starts at -1.
    loadingAssetsBatchDic.Set(batchId, batch);
    batch->Load(std::move(onSuccess), std::move(onFail), loadSpriteAtlas);
}

void BaseAssetsManager::OnAssetsBatchLoaded(const IGameAssetsBatch& batch, bool) {
    loadingAssetsBatchDic.Remove(batch.BatchId());
    CheckLazyLoadingQueue();
}

AssetObject BaseAssetsManager::ObjectInLoadedBundle(const std::string& assetId) const {
    const auto row = AssetOrAtlasRow(assetId);
    if (!row || !IsBundleLoaded(row->BundleId())) return {};
    return loadedBundlesDic[row->BundleId()]->GetAsset(row->Path() + row->AssetExtension());
}

AssetObject BaseAssetsManager::GetLoadedObject(const std::string& assetId, const AssetObject& wanted) {
    if (const auto asset = LoadedAsset(assetId)) return asset->GetObject(wanted);
    // An object taken straight from a bundle raises no use count, so it needs no UnloadAsset.
    if (const auto object = ObjectInLoadedBundle(assetId); AssetObjects::Exists(object)) return AssetObjects::As(object, wanted, assetId);
    GameEngine::LogError("Asset [{0}] is not loaded", assetId);
    return {};
}

Ref<SceneObject> BaseAssetsManager::InstantiateSceneObjectFromAvailableSources(const std::string& assetId, bool checkInAssetBundles) {
    return IsAssetLoaded(assetId) ? GetLoadedSceneObjectInstance(assetId, checkInAssetBundles)
                                  : InstantiateSceneObjectFromResourcesId(assetId);
}

Ref<SceneObject> BaseAssetsManager::GetLoadedSceneObjectInstance(const std::string& assetId, bool checkInAssetBundles) {
    if (const auto asset = LoadedAsset(assetId)) return asset->GetSceneObjectInstance();
    // An id that has an entry but isn't loaded is not looked up in the bundles and ends in the
    // error below.
    if (checkInAssetBundles && !assetsDic.Contains(assetId)) {
        const auto object = ObjectInLoadedBundle(assetId);
        if (const auto* stored = std::get_if<Ptr<Template>>(&object)) return (*stored)->Instantiate();
    }
    GameEngine::LogError("Asset [{0}] is not loaded", assetId);
    return {};
}

// Returns null without a log entry if the id has no row, while a row whose template can't be found
// does log an error.
Ref<SceneObject> BaseAssetsManager::InstantiateSceneObjectFromResourcesId(const std::string& assetId, bool unload) {
    const auto row = FindRow<IAssetManifestVO>(assetId);
    return row ? InstantiateSceneObjectFromResources(row->Path(), unload) : nullptr;
}

Ref<SceneObject> BaseAssetsManager::InstantiateSceneObjectFromResources(const std::string& path, bool) {
    const auto stored = Template::Find(path);
    if (!stored) {
        GameEngine::LogError("Could not load template [{0}], please make sure the file exists.", path);
        return {};
    }
    const auto instance = stored->Instantiate();
    instance->SetName(path);
    return instance;
}

std::string BaseAssetsManager::ServiceReport() const {
    std::string loaded, loading, cached;
    // With three entries of which two are loaded, the report gives 3 assets, 2 loaded and 1
    // loading.
    for (const auto& [id, asset] : assetsDic) {
        if (asset->IsLoaded())
            AppendFormat(loaded, "\n-------- ID: [{0}] | Path [{1}] | Use count: [{2}]", id, asset->Path(), asset->UseCount());
        else AppendFormat(loading, "\n-------- ID: [{0}] | Path [{1}]\n", id, asset->Path());
    }
    const auto cachedIds = GameEngine::GetAllVOs<IAssetBundleVO>().Keys().Where(BaseAssetBundle::IsBundleCached);
    for (const auto& id : cachedIds) AppendFormat(cached, "\n-------- ID: [{0}]", id);

    const auto orNone = [](const std::string& list) { return list.empty() ? "N/A" : list; };
    // The arguments fill {0} to {7} in order, so a new line in the text needs its argument at the
    // matching place.
    return Format("--------------------- BaseAssetsManager Service Report Start ---------------------\n"
                  "--- Number of assets: {0} \n--- Number of loading assets batches: {1} \n"
                  "--- Number of loaded assets: {2} \n--- Number of loading assets: {3} \n"
                  "--- List of loaded assets: {4}\n--- List of loading assets: {5}\n"
                  "--- Number of Cached Bundles: {6}\n--- List of Cached Bundles: {7}\n"
                  "--------------------- BaseAssetsManager Service Report End ---------------------\n",
                  assetsDic.Count(), loadingAssetsBatchDic.Count(), NumberOfLoadedAssets(), NumberOfLoadingAssets(), orNone(loaded),
                  orNone(loading), cachedIds.Count(), orNone(cached));
}

}
