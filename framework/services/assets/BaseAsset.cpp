/*
 * Takes one asset from its manifest row to a loaded object and back to nothing. Load queues the
 * caller and starts one load, either from built-in resources or through the manager's bundles.
 * Both ways end in InvokeCallbacks, which stores the object, answers the queue and then tells the
 * manager. GetObject counts uses, and Unload counts them down until the object is dropped.
 */
#include "framework/services/assets/BaseAsset.h"

#include "engine/scene/Template.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/services/assets/AssetObjects.h"
#include "framework/services/assets/BaseAssetEvent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

BaseAsset::BaseAsset(std::string id, Ref<IAssetsManager> manager, ManagerCallback managerCallback)
    : manager(std::move(manager)), managerCallback(std::move(managerCallback)), assetId(std::move(id)) {
    // The tables are asked in turn and the first hit wins. The row is looked up only here, so the
    // tables must be filled before an id is first requested. Without a row the path stays empty
    // and Load fails.
    row = GameEngine::GetVO<IAssetManifestVO>(assetId);
    if (!row) row = GameEngine::GetVO<IAudioManifestVO>(assetId);
    if (!row) row = GameEngine::GetVO<ISpriteAtlasManifestVO>(assetId);
    if (row) {
        path = row->Path();
        assetType = row->AssetType();
    } else {
        LogMissingRow();
    }
}

void BaseAsset::LogMissingRow() const {
    GameEngine::LogError("Could not find an IAssetManifestVO for [{0}] asset loading failed.", assetId);
}

bool BaseAsset::IsLoaded() const { return AssetObjects::Exists(loadedAsset); }

bool BaseAsset::IsCached() const {
    return row && (row->StorageType() == AssetStorageTypeEnum::Local || BaseAssetBundle::IsBundleCached(row->BundleId()));
}

AssetObject BaseAsset::GetObject(const AssetObject& wanted) {
    if (!IsLoaded()) {
        GameEngine::LogError("Asset is not loaded yet [{0}]", assetId);
        return {};
    }
    auto object = AssetObjects::As(loadedAsset, wanted, assetId);
    if (AssetObjects::Exists(object)) ++useCount;
    return object;
}

Ptr<Material> BaseAsset::GetMaterial() {
    if (std::holds_alternative<Ptr<Material>>(loadedAsset)) return GetAsset<Material>();
    GameEngine::LogError("Invalid material asset [{0}]", assetId);
    return {};
}

Ref<SceneObject> BaseAsset::GetSceneObjectInstance(Ref<SceneObject> parent) {
    if (!std::holds_alternative<Ptr<Template>>(loadedAsset)) return {};
    const auto instance = GetAsset<Template>()->Instantiate(parent);
    instance->SetName(assetId);
    return instance;
}

void BaseAsset::Load(LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad, bool loadSpriteAtlas) {
    if (!row || IsLoaded()) {
        const Ptr<IGameAsset> self = PtrTo(this);
        if (!row) LogMissingRow();
        (row ? onSuccess : onFail)(self);
        return managerCallback(self, bool(row));
    }

    callers.Add(std::move(onSuccess), std::move(onFail));
    // A load is already running, and the caller just added is answered together with the first
    // one.
    if (std::exchange(isLoading, true)) return;

    const LoadAssetBundleDelegate onBundle{this, &BaseAsset::OnBundleLoaded}, onNoBundle{this, &BaseAsset::OnBundleFailed};
    if (row->StorageType() != AssetStorageTypeEnum::Local) {
        if (loadSpriteAtlas) manager->LoadBundleWithSpriteAtlases(row->BundleId(), onBundle, onNoBundle);
        else manager->LoadBundle(row->BundleId(), onBundle, onNoBundle);
    } else if (asyncLoad) {
        // Puts the load off through CallAfter; in the other branch the callbacks run before Load
        // returns.
        CallAfter(0, {this, &BaseAsset::LoadBuiltIn});
    } else {
        LoadBuiltIn();
    }
}

void BaseAsset::LoadBuiltIn() { InvokeCallbacks(AssetObjects::Load(assetType, path)); }
void BaseAsset::OnBundleLoaded(const Ptr<IAssetBundle>& bundle) { InvokeCallbacks(bundle->GetAsset(path + row->AssetExtension())); }
void BaseAsset::OnBundleFailed() { InvokeCallbacks({}); }

void BaseAsset::InvokeCallbacks(AssetObject object) {
    // Destroy clears isLoading, so a bundle that arrives after it is dropped here. Clearing the
    // flag before the callbacks run lets one of them start a new load after a failure.
    if (!std::exchange(isLoading, false)) return;
    const Ptr<IGameAsset> self = PtrTo(this);
    loadedAsset = std::move(object);
    if (!IsLoaded()) GameEngine::LogError("Failed to load asset [{0}]", assetId);
    callers.Answer(IsLoaded(), self);
    // IsLoaded is asked again because a callback may have unloaded the asset in the meantime.
    managerCallback(self, IsLoaded());
}

void BaseAsset::CancelLoad(const LoadAssetDelegate& registeredOnSuccess, const LoadAssetDelegate& registeredOnFail) {
    callers.Remove(registeredOnSuccess, registeredOnFail);
}

void BaseAsset::Unload() {
    // With two uses, the first call leaves 1 and returns, and the second leaves 0 and goes on. A
    // count of 0 becomes -1 and goes on too, so an asset nobody has fetched is dropped at once.
    if (--useCount >= 1) return;
    loadedAsset = {};
    if (manager) manager->OnAssetUnloadedFromMemory(*this);
    Destroy();
}

void BaseAsset::Destroy() {
    if (IsLoaded()) {
        // Unload takes the 0 to -1 and so doesn't return early. It empties loadedAsset and calls
        // Destroy again, which then skips this branch.
        useCount = 0;
        return Unload();
    }
    isLoading = false;
    callers.Clear();
    if (GameEngine::HasService<IGameEventsManager>()) GameEngine::Dispatch<BaseAssetEvent>(BaseAssetEvent::OnAssetDestroyed, assetId);
}

}
