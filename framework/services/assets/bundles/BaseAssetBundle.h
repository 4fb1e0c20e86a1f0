#pragma once
#include "engine/assets/Bundle.h"
#include "engine/core/Routine.h"
#include "framework/services/assets/IGameAsset.h"
#include "framework/services/assets/WaitingCallers.h"

namespace Com::Velquor {
struct HttpResponse;
}

namespace Com::Velquor::Pelmont {

class IAssetsManager;

// Loads one bundle into the engine: from the app's files, a disk cache or the CDN. After a failure, the next request loads again.
class BaseAssetBundle : public Object, public IAssetBundle {
public:
    static constexpr int MaxCrcRetires = 3;
    using ManagerCallback = Delegate<void(Ptr<IAssetBundle>, bool)>;

    // Whether a disk cache has the bundle's current version.
    static bool IsBundleCached(const std::string& bundleId);
    // Whether the bundle's current version is on the device, so that it needs no download. A copy that came with the app doesn't count if
    // it is out of date.
    static bool IsOnDevice(const std::string& bundleId);

    BaseAssetBundle(std::string bundleId, Ref<IAssetsManager> manager, ManagerCallback managerCallback);

    const std::string& BundleId() const override { return bundleId; }
    Ptr<IAssetBundleVO> BundleVO() const override { return row; }
    bool IsLoaded() const override { return isLoaded; }
    AssetObject GetAsset(const std::string& path) override;
    void Load(LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail,
              AssetLoadingTypeEnum loadingType = AssetLoadingTypeEnum::OnDemand) override;
    void Destroy() override;

    // True if a caller needs the bundle now. One that is only loaded in advance can be unloaded at any time, without a call to its
    // callbacks.
    bool IsAwaited() const { return isWanted && !callers.IsEmpty(); }
    // Whether this bundle's content refers to content of the other bundle.
    bool Needs(const std::string& otherBundleId) const;
    void ClearPreviousCachedVersions();
    void ClearAllCachedVersions();

private:
    bool ComesWithApp() const;
    std::string Location(AssetStorageTypeEnum storageType, bool useWebFormat) const;
    Routine Fetch();
    Routine LoadFromFile();
    Routine DownloadBundle();
    void ReportDownloadError(const std::string& location, const HttpResponse& response) const;
    void Accept(std::string download);
    void LoadNeededBundles();
    void OnNeededBundle(const Ptr<IAssetBundle>& needed);
    void InvokeCallbacks(bool isSuccess);

    WaitingCallers<IAssetBundle> callers;
    bool isLoading = false, isLoaded = false, isWanted = false;
    Running fetching;
    Bundle::Shared loadedBundle;
    List<std::string> awaitedBundles;
    Ref<IAssetsManager> manager;
    ManagerCallback managerCallback;
    std::string bundleId;
    Ptr<IAssetBundleVO> row;
};

}
