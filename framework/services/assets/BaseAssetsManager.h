#pragma once
#include "engine/core/Routine.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Pelmont {

class BaseAsset;
class BaseAssetBundle;

// A bundle that is loaded as soon as nothing else is loading.
struct BaseLazyLoadQueueEntry {
    std::string Id;
    LoadAssetBundleDelegate OnSuccess, OnFail;
    AssetLoadPriorityEnum Priority = AssetLoadPriorityEnum::None;
};

// The assets service: the manifest, and the tables of all assets, bundles and batches that somebody has asked for.
class BaseAssetsManager : public Object, public IAssetsManager {
public:
    // If both manifest paths are given, the service starts with the manifest that is stored on the device or, if there is none, with the
    // built-in one.
    explicit BaseAssetsManager(std::string cdnBaseURL, std::string localResourcesAssetsBundleRoot = {},
                               std::string defaultAssetsManifestPath = {}, std::string persistentAssetsManifestPath = {});

    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    std::string ServiceReport() const override;
    void Destroy() override;

    // The functions for the manifest and for the places of the bundles, defined in BaseAssetsManagerManifest.cpp.

    std::string PlatformFolderName() const override;
    const std::string& ManifestVersion() const override { return manifestVersion; }
    std::string ManifestPlatformRoot() const override { return cdnBaseURL + "AssetsManifest/" + PlatformFolderName() + "/"; }
    const std::string& CdnBaseURL() const override { return cdnBaseURL; }
    void SetCdnBaseURL(std::string url) { cdnBaseURL = std::move(url); }
    std::string CdnPlatformURL() const override;
    std::string CdnBundlesURL() const override { return cdnBaseURL + PlatformFolderName() + "/"; }
    void UpdateCdnUrl(const std::string& url) override;
    const Dictionary<std::string, Ptr<BaseAssetManifestEntry>>& AssetsManifestEntriesDic() const override { return manifestEntries; }
    std::string AssetBundlePath(const IAssetBundleVO& bundle, AssetStorageTypeEnum storageType, bool useWebFormat) const override;
    std::uint32_t BundleCRC(const IAssetBundleVO& bundle) const override;
    Hash128 BundleHash(const IAssetBundleVO& bundle) const override;
    // The version of a bundle. `bundleKey` is the bundle's id with the folders before it, such as "AssetBundles/Android/lobby".
    std::string GetAssetVersion(const std::string& bundleKey) const;
    void SyncManifest(const std::string& version, ManifestSyncDelegate onSuccess, ManifestSyncDelegate onFail) override;

    bool IsAssetLoaded(const std::string& assetId) const override;
    bool IsAssetCached(const std::string& assetId) const override;
    void LoadAsset(const std::string& assetId, LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad = false,
                   bool loadSpriteAtlases = false) override;
    void RemoveOnLoadListeners(const std::string& assetId, const LoadAssetDelegate& registeredOnSuccess,
                               const LoadAssetDelegate& registeredOnFail) override;
    void UnloadAsset(const std::string& assetId, const LoadAssetDelegate& registeredOnSuccess = {},
                     const LoadAssetDelegate& registeredOnFail = {}) override;
    void OnAssetUnloadedFromMemory(const IGameAsset& asset) override;
    void LoadAssetsBatch(const List<std::string>& assetIds, LoadAssetsBatchDelegate onSuccess, LoadAssetsBatchDelegate onFail,
                         bool loadSpriteAtlas = false) override;
    void OnAssetsBatchLoaded(const IGameAssetsBatch& batch, bool success) override;

    AssetObject GetLoadedObject(const std::string& assetId, const AssetObject& wanted) override;
    Ref<SceneObject> InstantiateSceneObjectFromAvailableSources(const std::string& assetId, bool checkInAssetBundles = true) override;
    Ref<SceneObject> InstantiateSceneObjectFromResources(const std::string& path, bool unload = false) override;
    Ref<SceneObject> InstantiateSceneObjectFromResourcesId(const std::string& assetId, bool unload = false);
    Ref<SceneObject> GetLoadedSceneObjectInstance(const std::string& assetId, bool checkInAssetBundles = false);

    List<std::string> LoadedAssetsIDs() const { return AssetIds(true); }
    // The ids of the requested assets that aren't loaded, because they are still loading or have failed to load.
    List<std::string> LoadingAssetsIDs() const { return AssetIds(false); }
    int NumberOfLoadedAssets() const { return LoadedAssetsIDs().Count(); }
    int NumberOfLoadingAssets() const { return LoadingAssetsIDs().Count(); }

    Ptr<IAssetBundleCacheManager> AssetBundleCacheManager() const override { return cacheManager; }
    bool IsBundleLoaded(const std::string& bundleId) const override;
    void LoadBundle(const std::string& bundleId, LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail,
                    AssetLoadingTypeEnum loadingType = AssetLoadingTypeEnum::OnDemand) override;
    void LoadBundleWithSpriteAtlases(const std::string& bundleId, LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail,
                                     AssetLoadingTypeEnum loadingType = AssetLoadingTypeEnum::OnDemand) override;
    void LazyLoadBundle(const std::string& bundleId, AssetLoadPriorityEnum priority, LoadAssetBundleDelegate onSuccess = {},
                        LoadAssetBundleDelegate onFail = {}) override;
    void UnloadAllAssetsBundles(bool forceAllBundles = false, const List<std::string>& excludeFromUnload = {}) override;
    // Whether no batch runs, and every asset and bundle that was asked for is loaded.
    bool IsIdle() const;

protected:
    void OnCreated() override;

    // Replaces the manifest by the one in the text. If that is invalid, throws a JsonError and changes nothing.
    void PopulateAssetsManifestFromText(const std::string& jsonText, bool writeToDisk = false);

private:
    using AtlasCallback = Delegate<void(Ptr<SpriteAtlas>)>;

    void InitAssetsManifest();
    Routine DownloadManifestFile(std::string version, ManifestSyncDelegate onSuccess, ManifestSyncDelegate onFail);
    std::string BundleKey(const IAssetBundleVO& bundle) const;
    Ptr<BaseAssetManifestEntry> ManifestEntry(const IAssetBundleVO& bundle) const;

    List<std::string> AssetIds(bool areLoaded) const;
    Ptr<BaseAsset> LoadedAsset(const std::string& assetId) const;
    AssetObject ObjectInLoadedBundle(const std::string& assetId) const;
    void OnAssetLoadCallback(const Ptr<IGameAsset>& asset, bool isLoaded);

    void OnAssetBundleLoadCallback(const Ptr<IAssetBundle>& bundle, bool isLoaded);
    void CheckLazyLoadingQueue();
    void UnloadBundle(const Ptr<BaseAssetBundle>& bundle);
    void LoadSpriteAtlasesOf(const Ptr<IAssetBundle>& bundle, const LoadAssetBundleDelegate& onSuccess,
                             const LoadAssetBundleDelegate& onFail);
    void SpriteAtlasManagerOnAtlasRequested(const std::string& name, const AtlasCallback& callback);
    void SpriteAtlasManagerOnAtlasRegistered(const Ptr<SpriteAtlas>& atlas);
    void InvokeSpriteAtlasCallbacks(const std::string& atlasId, const Ptr<SpriteAtlas>& atlas);
    void OnSpriteAtlasLoaded(const Ptr<IGameAsset>& asset);
    void OnSpriteAtlasLoadedFailed(const Ptr<IGameAsset>& asset);

    std::string cdnBaseURL, localResourcesAssetsBundleRoot, defaultAssetsManifestPath, persistentAssetsManifestPath;
    std::string manifestVersion;
    Dictionary<std::string, Ptr<BaseAssetManifestEntry>> manifestEntries;

    bool isDestroyed = false;
    Dictionary<std::string, Ptr<BaseAsset>> assetsDic;
    Dictionary<std::string, Ptr<BaseAssetBundle>> loadedBundlesDic;
    Dictionary<int, Ptr<IGameAssetsBatch>> loadingAssetsBatchDic;
    int batchId = -1;
    List<BaseLazyLoadQueueEntry> lazyLoadBundleList;
    Ptr<IAssetBundleCacheManager> cacheManager;
};

}
