/*
 * Holds the state of one asset between its first request and its unloading. The constructor fills
 * row, path and assetType, which then stay as they are; a load sets isLoading and later
 * loadedAsset, while the requesters wait in callers. A load has to succeed before GetObject gives
 * an object, and each object fetched that way is to be matched by one Unload.
 */
#pragma once
#include "framework/services/assets/IGameAsset.h"
#include "framework/services/assets/WaitingCallers.h"

namespace Com::Velquor::Pelmont {

class IAssetsManager;

// Loads and unloads the asset of one id. Only the assets service creates it. After a failure, the next request loads again.
class BaseAsset : public Object, public IGameAsset {
public:
    using ManagerCallback = Delegate<void(Ptr<IGameAsset>, bool)>;

    BaseAsset(std::string assetId, Ref<IAssetsManager> manager, ManagerCallback managerCallback);

    const std::string& AssetId() const override { return assetId; }
    Ptr<IAssetManifestVO> AssetManifestVO() const override { return row; }
    const std::string& Path() const override { return path; }
    AssetTypeEnum AssetType() const override { return assetType; }
    bool IsLoaded() const override;
    bool IsCached() const override;
    int UseCount() const override { return useCount; }
    // Lets the manager keep an asset that one caller gives up while others still wait for it.
    bool IsAwaited() const { return !callers.IsEmpty(); }

    AssetObject GetObject(const AssetObject& wanted) override;
    Ref<SceneObject> GetSceneObjectInstance(Ref<SceneObject> parent = {}) override;
    Ptr<Sprite> GetSprite() override { return GetAsset<Sprite>(); }
    Ptr<Material> GetMaterial() override;

    void Load(LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad = false, bool loadSpriteAtlas = false) override;
    void Unload() override;
    void CancelLoad(const LoadAssetDelegate& registeredOnSuccess, const LoadAssetDelegate& registeredOnFail) override;
    void Destroy() override;

private:
    void LogMissingRow() const;
    void LoadBuiltIn();
    void OnBundleLoaded(const Ptr<IAssetBundle>& bundle);
    void OnBundleFailed();
    void InvokeCallbacks(AssetObject object);

    WaitingCallers<IGameAsset> callers;
    // True from the first request until the answer or Destroy, which keeps a second request from
    // starting a second load.
    bool isLoading = false;
    AssetObject loadedAsset;
    Ref<IAssetsManager> manager;
    ManagerCallback managerCallback;
    std::string assetId;
    Ptr<IAssetManifestVO> row;
    std::string path;
    AssetTypeEnum assetType = AssetTypeEnum::None;
    // Raised by GetObject and not by Load, so an asset that was loaded but not fetched has 0.
    int useCount = 0;
};

}
