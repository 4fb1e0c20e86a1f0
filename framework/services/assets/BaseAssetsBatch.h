#pragma once
#include "framework/services/assets/IGameAsset.h"

namespace Com::Velquor::Pelmont {

class IAssetsManager;

// A list of assets that is loaded as one. The assets service drops the batch after its callback: keep the Ptr to use it later.
class BaseAssetsBatch : public Object, public IGameAssetsBatch {
public:
    BaseAssetsBatch(int batchId, List<std::string> assetIds, Ref<IAssetsManager> manager)
        : assetsIDsList(std::move(assetIds)), batchId(batchId), manager(std::move(manager)) {}

    int BatchId() const override { return batchId; }
    bool IsLoaded() const override { return !isDestroyed && loadedAssetsIDsList.Count() == assetsIDsList.Count(); }
    const List<std::string>& AssetIds() const override { return assetsIDsList; }
    void Load(LoadAssetsBatchDelegate onSuccess, LoadAssetsBatchDelegate onFail, bool loadSpriteAtlas = false) override;
    AssetObject GetObject(const std::string& assetId, const AssetObject& wanted) override;
    Ref<SceneObject> GetSceneObjectInstance(const std::string& assetId) override;
    void UnloadAllAssets() override;
    void Destroy() override;

protected:
    virtual void OnAssetLoaded(const Ptr<IGameAsset>& asset);
    virtual void OnAssetFailed(const Ptr<IGameAsset>& asset);

private:
    void Fail(std::string assetId);

    LoadAssetsBatchDelegate onBatchSuccess, onBatchFail;
    bool isDestroyed = false;
    // Whether the assets were already unloaded after a failure. They mustn't be unloaded twice, as other code may use them by then.
    bool hasGivenBack = false;
    List<std::string> assetsIDsList, loadedAssetsIDsList;
    int batchId;
    Ref<IAssetsManager> manager;
};

}
