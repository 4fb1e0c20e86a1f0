#pragma once
#include "engine/core/Dictionary.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/services/IGameService.h"
#include "framework/services/assets/IGameAsset.h"

#include <cstdint>

namespace Com::Velquor {
struct Hash128;
}

namespace Com::Velquor::Pelmont {

struct BaseAssetManifestEntry;
class IAssetBundleCacheManager;

using ManifestSyncDelegate = Delegate<void(std::string)>;

// Turns asset ids into loaded objects, from the built-in resources or from bundles. Any callback may run before the call returns.
class IAssetsManager : public virtual IGameService {
public:
    virtual std::string PlatformFolderName() const = 0;
    // The version of the installed manifest, which lists all assets. Empty before one is installed.
    virtual const std::string& ManifestVersion() const = 0;
    virtual std::string ManifestPlatformRoot() const = 0;
    virtual const std::string& CdnBaseURL() const = 0;
    virtual std::string CdnPlatformURL() const = 0;
    virtual std::string CdnBundlesURL() const = 0;
    virtual void UpdateCdnUrl(const std::string& url) = 0;
    virtual Ptr<IAssetBundleCacheManager> AssetBundleCacheManager() const = 0;
    // Returns where to load the bundle from. Empty, with an error, if the manifest doesn't have it. If `storageType` is None, that of the
    // bundle's row is used.
    virtual std::string AssetBundlePath(const IAssetBundleVO& bundle, AssetStorageTypeEnum storageType, bool useWebFormat) const = 0;
    virtual const Dictionary<std::string, Ptr<BaseAssetManifestEntry>>& AssetsManifestEntriesDic() const = 0;

    // The asset, if it or its bundle is loaded. Else empty, with an error.
    template <class T> Ptr<T> GetLoadedAsset(const std::string& assetId) {
        return TakeAssetAs<T>([&](const AssetObject& wanted) { return GetLoadedObject(assetId, wanted); });
    }
    virtual AssetObject GetLoadedObject(const std::string& assetId, const AssetObject& wanted) = 0;
    // Makes a new instance of the asset at the scene's root. Takes it from the loaded assets, the loaded bundles or the built-in resources.
    // If none of them has the asset, returns null.
    virtual Ref<SceneObject> InstantiateSceneObjectFromAvailableSources(const std::string& assetId, bool checkInAssetBundles = true) = 0;
    template <class T> Ref<T> InstantiateComponentFromAvailableSources(const std::string& assetId, bool checkInAssetBundles = true) {
        const auto instance = InstantiateSceneObjectFromAvailableSources(assetId, checkInAssetBundles);
        return instance ? instance->template Get<T>() : Ref<T>();
    }
    virtual Ref<SceneObject> InstantiateSceneObjectFromResources(const std::string& path, bool unload = false) = 0;

    // True if the asset is loaded, or if its bundle is, even if nobody has asked for this asset.
    virtual bool IsAssetLoaded(const std::string& assetId) const = 0;
    virtual bool IsAssetCached(const std::string& assetId) const = 0;
    // Calls either `onSuccess` or `onFail`, exactly once, even if the asset is unloaded meanwhile. For an empty id it calls neither.
    virtual void LoadAsset(const std::string& assetId, LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad = false,
                           bool loadSpriteAtlases = false) = 0;
    virtual void RemoveOnLoadListeners(const std::string& assetId, const LoadAssetDelegate& registeredOnSuccess,
                                       const LoadAssetDelegate& registeredOnFail) = 0;
    virtual void LoadAssetsBatch(const List<std::string>& assetIds, LoadAssetsBatchDelegate onSuccess, LoadAssetsBatchDelegate onFail,
                                 bool loadSpriteAtlas = false) = 0;

    virtual void LoadBundle(const std::string& bundleId, LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail,
                            AssetLoadingTypeEnum loadingType = AssetLoadingTypeEnum::OnDemand) = 0;
    virtual void LoadBundleWithSpriteAtlases(const std::string& bundleId, LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail,
                                             AssetLoadingTypeEnum loadingType = AssetLoadingTypeEnum::OnDemand) = 0;
    // Loads the bundle when nothing else is being loaded, so that it is in the cache before it is needed. Neither callback is called if the
    // bundle is already queued, or if something else loads it while it waits.
    virtual void LazyLoadBundle(const std::string& bundleId, AssetLoadPriorityEnum priority, LoadAssetBundleDelegate onSuccess = {},
                                LoadAssetBundleDelegate onFail = {}) = 0;
    virtual bool IsBundleLoaded(const std::string& bundleId) const = 0;
    virtual void OnAssetsBatchLoaded(const IGameAssetsBatch& batch, bool success) = 0;

    // Removes the callbacks and ends one use of the asset. If other callers wait for the asset, it goes on loading.
    virtual void UnloadAsset(const std::string& assetId, const LoadAssetDelegate& registeredOnSuccess = {},
                             const LoadAssetDelegate& registeredOnFail = {}) = 0;
    virtual void OnAssetUnloadedFromMemory(const IGameAsset& asset) = 0;
    // Unloads the bundles marked `Auto`, or any if `forceAllBundles`. Even then it keeps the excluded ones, those that a caller waits for,
    // and those that a remaining bundle needs.
    virtual void UnloadAllAssetsBundles(bool forceAllBundles = false, const List<std::string>& excludeFromUnload = {}) = 0;

    virtual std::uint32_t BundleCRC(const IAssetBundleVO& bundle) const = 0;
    virtual Hash128 BundleHash(const IAssetBundleVO& bundle) const = 0;
    // Downloads and installs that version of the manifest, unless it is the installed one.
    virtual void SyncManifest(const std::string& version, ManifestSyncDelegate onSuccess, ManifestSyncDelegate onFail) = 0;
};

}
