/*
 * Loads and unloads bundles for the assets manager and hands sprite atlases to the sprites that
 * ask for them. A request finds or creates the bundle's object in `loadedBundlesDic`; when its
 * load ends, that object answers the callers and reports to the manager. The report also moves the
 * lazy queue on, which runs only while no asset, batch or bundle is unfinished. On unloading, the
 * assets of a bundle are released before the bundle itself. An atlas request stores its callback
 * first, and the atlas reaches it at once or after a load on demand.
 */
#include "engine/assets/Bundles.h"
#include "engine/core/text/Text.h"
#include "engine/render/Sprite.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/services/assets/BaseAsset.h"
#include "framework/services/assets/BaseAssetsManager.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/manifest/ManifestConfigControllers.h"

namespace Com::Velquor::Pelmont {

namespace {

// For each atlas id, the callback of the sprites that wait for the atlas. Must outlive a reload of the game, as some of these sprites do.
auto& spriteAtlasCallbacks = *new Dictionary<std::string, SpriteAtlas::Binder>;

}

// A bundle gets its entry before its load starts and keeps it if the load fails, so the entry
// alone doesn't prove that the bundle is loaded.
bool BaseAssetsManager::IsBundleLoaded(const std::string& bundleId) const {
    const auto bundle = loadedBundlesDic.Get(bundleId);
    return bundle && bundle->IsLoaded();
}

void BaseAssetsManager::LoadBundle(const std::string& bundleId, LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail,
                                   AssetLoadingTypeEnum loadingType) {
    auto bundle = loadedBundlesDic.Get(bundleId);
    if (!bundle) {
        bundle =
            Create<BaseAssetBundle>(bundleId, this, BaseAssetBundle::ManagerCallback{this, &BaseAssetsManager::OnAssetBundleLoadCallback});
        // Registered before the load starts, so that a second request in the meantime finds this
        // object and joins its waiting callers.
        loadedBundlesDic.Set(bundleId, bundle);
    }
    if (bundle->IsLoaded()) onSuccess(bundle);
    else bundle->Load(std::move(onSuccess), std::move(onFail), loadingType);
}

// Runs after the bundle has answered its callers. If one of them has started another load by then,
// the service is busy and the queue goes on waiting.
void BaseAssetsManager::OnAssetBundleLoadCallback(const Ptr<IAssetBundle>& bundle, bool) {
    GameTimeLogger::LogTime("BaseAssetsManager.OnAssetBundleLoadCallback " + bundle->BundleId());
    CheckLazyLoadingQueue();
}

void BaseAssetsManager::UnloadAllAssetsBundles(bool forceAllBundles, const List<std::string>& excludeFromUnload) {
    GameEngine::LogEntry("Unloading All Asset Bundles forceAll: {0}", forceAllBundles);
    const auto bundles = loadedBundlesDic.Values();
    // Without force, a bundle that isn't `Auto` or has no row stays. Waiting callers protect a
    // bundle only until the manager itself is destroyed.
    auto kept = bundles.Where([&](const auto& bundle) {
        const bool isAuto = bundle->BundleVO() && bundle->BundleVO()->DestructionTypeEnum() == AssetDestructionTypeEnum::Auto;
        const bool isAwaited = bundle->IsAwaited() && !isDestroyed;
        return isAwaited || excludeFromUnload.Contains(bundle->BundleId()) || !(isAuto || forceAllBundles);
    });
    // Adds what the kept bundles need. For example, if `ui` isn't `Auto` and needs the `Auto`
    // bundle `fonts`, an unforced call keeps both. A bundle may get into `kept` twice, which does
    // no harm, as the list is only searched.
    kept.AddRange(
        bundles.Where([&](const auto& bundle) { return kept.Any([&](const auto& user) { return user->Needs(bundle->BundleId()); }); }));
    for (const auto& bundle : bundles)
        if (!kept.Contains(bundle)) UnloadBundle(bundle);
    if (!forceAllBundles) return;

    // These bundles are still held but have no entry here. The kept ones do have an entry, so they
    // aren't touched.
    const auto strays = Bundles::HeldNames().Where([&](const std::string& name) { return !loadedBundlesDic.Contains(name); });
    if (strays.IsEmpty()) return;
    GameEngine::LogWarning("--------------- Loaded Asset Bundles After Unload All Asset Bundles [{0}]-------------\n{1}", strays.Count(),
                           Text::Join(strays, "\n"));
    for (const auto& name : strays) Bundles::Unload(name);
}

void BaseAssetsManager::UnloadBundle(const Ptr<BaseAssetBundle>& bundle) {
    // Assets without a row are skipped, since nothing tells which bundle they belong to.
    for (const auto& asset : assetsDic.Values()) {
        if (const auto row = asset->AssetManifestVO(); !row || row->BundleId() != bundle->BundleId()) continue;
        OnAssetUnloadedFromMemory(*asset);
        asset->Destroy();
    }
    bundle->Destroy();
    loadedBundlesDic.Remove(bundle->BundleId());
}

bool BaseAssetsManager::IsIdle() const {
    const auto isLoaded = [](const auto& entry) { return entry.value->IsLoaded(); };
    return loadingAssetsBatchDic.IsEmpty() && assetsDic.Entries().All(isLoaded) && loadedBundlesDic.Entries().All(isLoaded);
}

void BaseAssetsManager::LazyLoadBundle(const std::string& bundleId, AssetLoadPriorityEnum priority, LoadAssetBundleDelegate onSuccess,
                                       LoadAssetBundleDelegate onFail) {
    if (lazyLoadBundleList.Any([&](const auto& entry) { return entry.Id == bundleId; })) return;
    // An idle service loads at once, without the cache check that CheckLazyLoadingQueue makes.
    if (IsIdle()) return LoadBundle(bundleId, std::move(onSuccess), std::move(onFail), AssetLoadingTypeEnum::LazyLoad);
    lazyLoadBundleList.Add({bundleId, std::move(onSuccess), std::move(onFail), priority});
    // The highest priority value goes to the front, where CheckLazyLoadingQueue takes its next
    // entry.
    lazyLoadBundleList.Sort([](const auto& a, const auto& b) { return a.Priority > b.Priority; });
}

// Loads queued bundles while the service is idle. A load makes it busy, and this function is called again when the load ends. A bundle that
// is already cached is skipped.
void BaseAssetsManager::CheckLazyLoadingQueue() {
    // The entry leaves the queue before its load starts, because LoadBundle can finish and get
    // back to this function before it returns.
    while (!lazyLoadBundleList.IsEmpty() && IsIdle())
        if (const auto entry = lazyLoadBundleList.TakeAt(0); !BaseAssetBundle::IsBundleCached(entry.Id))
            LoadBundle(entry.Id, entry.OnSuccess, entry.OnFail, AssetLoadingTypeEnum::LazyLoad);
}

void BaseAssetsManager::LoadBundleWithSpriteAtlases(const std::string& bundleId, LoadAssetBundleDelegate onSuccess,
                                                    LoadAssetBundleDelegate onFail, AssetLoadingTypeEnum loadingType) {
    GameEngine::LogEntry("Loading Bundle {0} with all sprite atlases", bundleId);
    // `onFail` is copied, not moved, as it serves both steps: the load of the bundle and that of
    // its atlases.
    LoadBundle(bundleId, {this, [=, this](const Ptr<IAssetBundle>& bundle) { LoadSpriteAtlasesOf(bundle, onSuccess, onFail); }}, onFail,
               loadingType);
}

void BaseAssetsManager::LoadSpriteAtlasesOf(const Ptr<IAssetBundle>& bundle, const LoadAssetBundleDelegate& onSuccess,
                                            const LoadAssetBundleDelegate& onFail) {
    // Atlases in this list are left out of the batch, so `onSuccess` doesn't wait for them. If a
    // bundle has the atlases a, b and c, where b is in the list and c isn't marked to load with
    // the bundle, only a is loaded.
    const auto loading = LoadingAssetsIDs();
    List<std::string> ids;
    for (const auto& row : GameEngine::GetConfigController<SpriteAtlasManifestConfigController>()->SpriteAtlasesInBundle(*bundle))
        if (row->LoadWithBundle() && !loading.Contains(row->VOId())) ids.Add(row->VOId());
    if (ids.IsEmpty()) return onSuccess(bundle);

    GameEngine::LogEntry("Bundle {0} is loaded. Loading {1}", bundle->BundleId(), Text::Join(ids, ","));
    // `[=]` copies the bundle and the callback, because the parameters are references that may be
    // gone when the batch ends.
    const auto onLoaded = [=] {
        GameEngine::LogEntry("Loaded all sprite atlases for bundle " + bundle->BundleId());
        onSuccess(bundle);
    };
    // If the batch fails, `onFail` gets the bundle, which itself stays loaded.
    LoadAssetsBatch(ids, {this, onLoaded}, {this, [=] { onFail(bundle); }});
}

void BaseAssetsManager::SpriteAtlasManagerOnAtlasRequested(const std::string& name, const AtlasCallback& callback) {
    GameEngine::LogEntry("Sprite Atlas Requested " + name);
    const auto row = GameEngine::GetConfigController<SpriteAtlasManifestConfigController>()->GetSpriteAtlasManifestVOFromName(name);
    if (!row) return GameEngine::LogError("Unable to find AssetManifest Entry for " + name);

    const auto& id = row->VOId();
    // Stored before anything is loaded, as LoadAsset may answer before it returns. A newer request
    // for the same atlas replaces the older callback.
    spriteAtlasCallbacks.Set(id, callback);
    if (IsAssetLoaded(id)) return InvokeSpriteAtlasCallbacks(id, GetLoadedAsset<SpriteAtlas>(id));
    // The asset is registered but not loaded yet, so no second load is started.
    if (assetsDic.Contains(id)) return;

    const auto note = "Sprite Atlas VO " + id + " is being loaded on demand, was not preloaded";
    // The setting holds atlas names separated by `&`. With `icons&map`, a request for `map` is
    // logged as a plain entry instead of a warning.
    if (Text::Split(Settings::TextOr("SurpressSpriteAtlasWarning", ""), '&').Contains(name)) GameEngine::LogEntry(note);
    else GameEngine::LogWarning(note);
    if (row->LoadOnRequested())
        LoadAsset(id, {this, &BaseAssetsManager::OnSpriteAtlasLoaded}, {this, &BaseAssetsManager::OnSpriteAtlasLoadedFailed});
}

void BaseAssetsManager::SpriteAtlasManagerOnAtlasRegistered(const Ptr<SpriteAtlas>& atlas) {
    GameEngine::LogEntry("Sprite Atlas Registered - " + atlas->Tag());
}

void BaseAssetsManager::InvokeSpriteAtlasCallbacks(const std::string& atlasId, const Ptr<SpriteAtlas>& atlas) {
    // The callback stays stored after the call, so a later load of the same atlas can pass the new
    // object to it.
    if (const auto callback = spriteAtlasCallbacks.Get(atlasId)) {
        GameEngine::LogEntry("Invoking Callback for Sprite Atlas: " + atlasId);
        callback(atlas);
    }
}

void BaseAssetsManager::OnSpriteAtlasLoaded(const Ptr<IGameAsset>& asset) {
    if (const auto atlas = asset->GetAsset<SpriteAtlas>()) InvokeSpriteAtlasCallbacks(asset->AssetId(), atlas);
    else GameEngine::LogError("Unable to load sprite atlas from loaded game asset " + asset->AssetId());
}

void BaseAssetsManager::OnSpriteAtlasLoadedFailed(const Ptr<IGameAsset>& asset) {
    GameEngine::LogError("Unable to Find Sprite Atlas with the name " + asset->AssetId());
}

}
