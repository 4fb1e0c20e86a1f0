/*
 * Brings one bundle into memory and keeps it there until Destroy. Load collects the callers and
 * starts a single Fetch, which opens the app's own copy, a cached version or a download. Then
 * LoadNeededBundles asks the manager for the bundles that this one depends on. The load ends in
 * InvokeCallbacks, which settles the state, answers the callers and then tells the manager. In
 * between, an empty `loadedBundle` is the sign that a step has failed. Only Unpack may run on
 * another thread, so it touches no members.
 */
#include "framework/services/assets/bundles/BaseAssetBundle.h"

#include "engine/assets/BundleCache.h"
#include "engine/assets/Bundles.h"
#include "engine/core/files/Aside.h"
#include "engine/core/files/Files.h"
#include "engine/net/PatientHttp.h"
#include "engine/platform/Device.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/config/Settings.h"
#include "framework/core/performance/GameTimeLogger.h"
#include "framework/services/assets/AssetObjects.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/bundles/IAssetBundleCacheManager.h"
#include "framework/services/assets/bundles/IBundleLoadErrorLog.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

#include <vector>

namespace Com::Velquor::Pelmont {

using enum AssetStorageTypeEnum;

namespace {

// 256 << 10 is 262144 bytes. A file of exactly this size is no longer quick, as the comparison is
// `<`.
constexpr std::int64_t LargestQuickFile = 256 << 10;

// Carries the log lines back with the bundle, so that LoadFromFile writes them after the work is
// done, on its own thread.
struct Unpacked {
    Bundle::Shared bundle;
    std::vector<std::string> notes;
};
// Copies the app's bundle into the data folder, once for each version, and again if a power cut has damaged the copy. Can run on any
// thread.
Unpacked Unpack(const std::string& source, const std::string& file, std::uint32_t crc) {
    Unpacked result;
    // For `x/ui/5f/ui`, these are `x/ui/5f` and `x/ui`. The caller must keep to this layout,
    // because the outer folder is deleted with all in it when a new version arrives.
    const auto versionFolder = Files::FolderOf(file), bundleFolder = Files::FolderOf(versionFolder);
    bool isNew = false;
    // A second attempt is for a file that was there before but can't be opened: it is deleted and
    // made anew. If the first attempt has just made the file, `isNew` ends the loop, as making it
    // again would give the same result.
    for (int attempt = 0; attempt < 2 && !isNew && !result.bundle; ++attempt) {
        try {
            if (attempt > 0) Files::Delete(file);
            if (!Files::FolderExists(versionFolder)) {
                result.notes.push_back(
                    Format("--{0} does not exist, delete all entries in {1} and creating {0}", versionFolder, bundleFolder));
                // Removes the copies of older versions, which nothing would look up any more.
                Files::Delete(bundleFolder);
                Files::CreateFolder(versionFolder);
            }
            isNew = !Files::Exists(file);
            if (isNew) {
                result.notes.push_back(Format("--{0} does not exist. Creating recompressed bundle from {1}", file, source));
                // Make a link to the bundle that came with the app. Unpack a copy only if the disk has no links.
                if (!Files::Link(source, file))
                    Files::Write(file, Bundle::Open(source, crc)->File(), Files::Access::Everyone, Files::Safety::Replaceable);
            }
        } catch (const std::runtime_error& error) {
            // Goes on to open the file even so. If that fails as well, the bundle stays empty and
            // the loop decides whether to try again.
            result.notes.push_back(Format("--Unable to recompress bundle due to {0}", error.what()));
        }

        result.notes.push_back("--Loading recompressed bundle from " + file);
        try {
            result.bundle = Bundle::Open(file, crc);
        } catch (const BundleError&) {
        }
    }
    return result;
}

std::string DownloadError(const std::string& location, const HttpResponse& response) {
    return Format("[{0}] download had an error: [{1}] httpResponseCode[{2}]", Url::Mask(location), response.error, response.status);
}

}

// Asks only for the version in the installed manifest; an older one in the cache doesn't count.
bool BaseAssetBundle::IsBundleCached(const std::string& bundleId) {
    const auto row = RowNamed<IAssetBundleVO>(bundleId);
    return row && BundleCaches::IsVersionCached(bundleId, GameEngine::AssetsManager()->BundleHash(*row));
}

// Passes `Local` whatever the row says, so a file in the streaming folder counts for any storage
// type.
bool BaseAssetBundle::IsOnDevice(const std::string& bundleId) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    const auto row = RowNamed<IAssetBundleVO>(bundleId);
    return assets->IsBundleLoaded(bundleId) || IsBundleCached(bundleId) ||
           (row && Files::Exists(assets->AssetBundlePath(*row, Local, false)));
}

// `row` is looked up with the member `bundleId`, as `id` has been moved from by then. So the class
// must declare `bundleId` before `row`. The row may be null, which Load reports.
BaseAssetBundle::BaseAssetBundle(std::string id, Ref<IAssetsManager> manager, ManagerCallback managerCallback)
    : manager(std::move(manager)), managerCallback(std::move(managerCallback)), bundleId(std::move(id)),
      row(RowNamed<IAssetBundleVO>(bundleId)) {}

bool BaseAssetBundle::ComesWithApp() const { return row->StorageType() == Local || row->StorageType() == Bundled; }

// False until the bundle is in memory, as its list of needed bundles comes from the bundle itself.
bool BaseAssetBundle::Needs(const std::string& otherBundleId) const {
    return loadedBundle && std::ranges::count(loadedBundle->Needs(), otherBundleId) > 0;
}

AssetObject BaseAssetBundle::GetAsset(const std::string& path) {
    // The last point separates the name from the kind: `coin.big.sprite` is the `sprite` named
    // `coin.big`. A path without a point finds nothing.
    const auto point = path.rfind('.');
    if (!loadedBundle || point == path.npos) return {};
    const auto id = path.substr(0, point), kind = path.substr(point + 1);
    return loadedBundle->Find(kind, id) ? AssetObjects::Load(kind, id) : AssetObject();
}

void BaseAssetBundle::Load(LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail, AssetLoadingTypeEnum loadingType) {
    GameTimeLogger::LogTime("BaseAssetBundle.LoadBundle " + bundleId);
    if (!row) {
        const Ptr<IAssetBundle> self = PtrTo(this);
        GameEngine::LogError("Could not find an bundle id for [{0}] asset loading failed.", bundleId);
        onFail(self);
        return managerCallback(self, false);
    }

    callers.Add(std::move(onSuccess), std::move(onFail));
    // A lazy request can't reset this. Once another kind of request has joined, it stays set until
    // InvokeCallbacks ends the load.
    isWanted |= loadingType != AssetLoadingTypeEnum::LazyLoad;
    // If a load is running, the new callers just wait for its end.
    if (std::exchange(isLoading, true)) return;
    // The bundle may be in memory already without this object having loaded it. Then only the
    // bundles that it needs are left to load.
    loadedBundle = Bundles::Find(bundleId);
    if (loadedBundle) LoadNeededBundles();
    else fetching = Start(Fetch());
}

Routine BaseAssetBundle::Fetch() {
    // Waits for the next frame, as the caller shouldn't be held up while a file is read and checked.
    co_await NextFrame{};
    // A cached version goes to DownloadBundle even if the bundle comes with the app, because that
    // routine looks in the cache before it requests anything.
    Routine loading = ComesWithApp() && !IsBundleCached(bundleId) ? LoadFromFile() : DownloadBundle();
    co_await loading;
    if (loadedBundle) {
        // Must come before LoadNeededBundles, so that a bundle which needs this one in turn finds
        // it and doesn't wait for it.
        Bundles::Hold(loadedBundle);
        LoadNeededBundles();
    } else {
        InvokeCallbacks(false);
    }
}

std::string BaseAssetBundle::Location(AssetStorageTypeEnum storageType, bool useWebFormat) const {
    auto location = manager->AssetBundlePath(*row, storageType, useWebFormat);
    if (location.empty())
        GameEngine::LogError("Unsupported asset bundle storage type [{0}] for bundle VO [{1}]", row->StorageType(), bundleId);
    return location;
}

Routine BaseAssetBundle::LoadFromFile() {
    const auto source = Location(Local, false);
    if (source.empty()) co_return;
    // The id is both the outer folder and the file name, with the hash between them. Unpack relies
    // on these two levels when it deletes old versions.
    const auto file = Files::Combine(Device::DataFolder(),
                                     Format("recompressed_bundled_assets/{0}/{1}/{0}", bundleId, manager->BundleHash(*row).ToString()));
    GameEngine::LogEntry("Staring load of recompressed bundle at " + file);

    // Reads a small file on this thread, as that is faster than waiting for another thread.
    const bool isQuick = Files::Exists(file) && Files::Size(file) < LargestQuickFile;
    // `std::bind` copies the arguments, and the CRC is read here, so the other thread needs
    // neither the manager nor this object. A file that doesn't exist yet isn't quick, as it must
    // be made first.
    Aside<Unpacked> unpacking(std::bind(Unpack, source, file, manager->BundleCRC(*row)), AsideThreads::areFree && !isQuick);
    while (!unpacking.IsDone()) co_await NextFrame{};
    const Unpacked unpacked = unpacking.Take();

    for (const auto& note : unpacked.notes) GameEngine::LogEntry(note);
    loadedBundle = unpacked.bundle;
    if (loadedBundle) co_return;
    GameEngine::LogError("--Unable to load asset bundle from file {0} - Trying to download now", file);
    // Nothing is cached at this point, so this requests the app's file by its URL first and then
    // turns to the CDN.
    Routine download = DownloadBundle();
    co_await download;
}

Routine BaseAssetBundle::DownloadBundle() {
    // Counts every turn, including a failed request for the app's own file. If MaxCrcRetires were
    // 2, damaged downloads would end the loop after the turns 0, 1 and 2.
    for (int crcRetry = 0;; ++crcRetry) {
        // Only the first turn for a bundle that comes with the app has a fallback: turn 0 uses
        // `Local`, later turns `CDN`. Other bundles use the storage type of their row each time,
        // and a failed request ends the routine.
        const bool hasFallback = ComesWithApp() && crcRetry == 0;
        const auto location = Location(hasFallback ? Local : ComesWithApp() ? CDN : None, true);
        if (location.empty()) co_return;
        loadedBundle = BundleCaches::Load(bundleId, manager->BundleHash(*row), manager->BundleCRC(*row));
        if (loadedBundle) co_return;

        // The response is kept here, as an `Answer` would copy it, and it may have many megabytes.
        HttpResponse response;
        Answer<> end;
        // The callback writes into `response`, a local of this routine, so the routine has to stay
        // suspended until `end` wakes it.
        Http::GetPatiently(location, {&end, [&response, tell = Delegate<void()>(end)](HttpResponse whole) {
                                          response = std::move(whole);
                                          tell();
                                      }});
        co_await end;
        // Without an answer there is nothing to check. `loadedBundle` is still empty, which Fetch
        // treats as a failure.
        if (!end.HasCome()) co_return;
        if (!response.IsSuccessful()) {
            if (!hasFallback) co_return ReportDownloadError(location, response);
            GameEngine::LogWarning(DownloadError(location, response) + " - Retrying from CDN");
            continue;
        }

        Accept(std::move(response.body));
        if (loadedBundle) co_return;
        const auto shown = Url::Mask(location);
        GameEngine::LogEntry("[{0}] is null, assuming failed CRC Check of asset bundle in cache", shown);
        if (crcRetry >= MaxCrcRetires) co_return GameEngine::LogEntry("Ran out of retry attempts for [{0}]", shown);
        GameEngine::LogEntry("Retrying [{0}] attempt #:{1}", shown, crcRetry);
    }
}

// Gets only errors that end the download, not a failed `Local` request that the CDN can still make
// up for.
void BaseAssetBundle::ReportDownloadError(const std::string& location, const HttpResponse& response) const {
    GameEngine::LogError(DownloadError(location, response));
    if (auto* log = GameEngine::FindService<IBundleLoadErrorLog>())
        Guarded([&] { log->LogBundleLoadError(Url::Mask(location), response.error, response.status); });
}

// Checks a downloaded bundle, and stores it on the disk if it is undamaged. The game uses it from memory, so it works even if the disk is
// full.
void BaseAssetBundle::Accept(std::string download) {
    try {
        auto bundle = Bundle::FromBytes(std::move(download), manager->BundleCRC(*row));
        // A correct CRC isn't enough, since bundles find each other by name. The exception is
        // caught below and leaves `loadedBundle` empty, so DownloadBundle tries again.
        if (bundle->Name() != bundleId) throw BundleError("it is the bundle " + bundle->Name());
        loadedBundle = std::move(bundle);
        manager->AssetBundleCacheManager()->GetCacheForBundle(*row)->Store(bundleId, manager->BundleHash(*row), loadedBundle);
    } catch (const BundleError& error) {
        GameEngine::LogEntry("The download of bundle [{0}] is refused: {1}", bundleId, error.what());
    }
}

// Loads the bundles that this one needs, and waits for them. If two bundles need each other, the second one doesn't wait: it finds the
// first in `Bundles`.
void BaseAssetBundle::LoadNeededBundles() {
    awaitedBundles.Clear();
    for (const auto& needed : loadedBundle->Needs())
        if (!Bundles::Find(needed)) awaitedBundles.Add(needed);
    if (awaitedBundles.IsEmpty()) return InvokeCallbacks(true);

    const LoadAssetBundleDelegate onAnswer{this, &BaseAssetBundle::OnNeededBundle};
    // Loops over a copy, because LoadBundle may answer before it returns, and OnNeededBundle then
    // changes `awaitedBundles`. One delegate serves both results, as it asks the bundle itself
    // whether it is loaded.
    for (const auto& needed : List<std::string>(awaitedBundles)) manager->LoadBundle(needed, onAnswer, onAnswer);
}

void BaseAssetBundle::OnNeededBundle(const Ptr<IAssetBundle>& needed) {
    // Ignores answers that come after the load has failed or the bundle was destroyed, as the list
    // is cleared then. So one load reports at most one result. If `a` and `b` are awaited and `a`
    // fails, the answer of `b` has no effect.
    if (!awaitedBundles.Remove(needed->BundleId())) return;
    if (!needed->IsLoaded()) InvokeCallbacks(false);
    else if (awaitedBundles.IsEmpty()) InvokeCallbacks(true);
}

void BaseAssetBundle::InvokeCallbacks(bool isSuccess) {
    // Holds this object until the end of the function, as a callback may make the manager drop it.
    const Ptr<IAssetBundle> self = PtrTo(this);
    // The state must be final before the callers are answered: they may check IsLoaded, or call
    // Load again, which would only queue up if `isLoading` were still set.
    isLoading = isWanted = false;
    isLoaded = isSuccess;
    awaitedBundles.Clear();
    if (!isSuccess) {
        // If only a bundle that this one needs has failed, this one is loaded already.
        if (std::exchange(loadedBundle, {})) Bundles::Unload(bundleId);
        GameEngine::LogError("Failed to load bundle [{0}]", bundleId);
    }
    callers.Answer(isSuccess, self);
    // Comes last, so that loads started by the callers go before the lazy queue. Passes `isLoaded`
    // instead of `isSuccess`, as a callback may have destroyed the bundle meanwhile.
    managerCallback(self, isLoaded);
}

void BaseAssetBundle::Destroy() {
    // Stops a suspended Fetch first, or it could go on later and fill `loadedBundle` again.
    // Callers that still wait are dropped below without an answer.
    fetching.Stop();
    if (row && Settings::FlagOr("DeleteOutdatedAssetBundleCacheOnDestroy", false)) ClearPreviousCachedVersions();
    if (std::exchange(loadedBundle, {})) Bundles::Unload(bundleId);
    isLoading = isLoaded = false;
    awaitedBundles.Clear();
    callers.Clear();
}

void BaseAssetBundle::ClearPreviousCachedVersions() {
    const auto cache = manager->AssetBundleCacheManager()->GetCacheForBundle(*row);
    // Has to be read before the clearing, to tell how much that has freed: with 900 before and 600
    // after, 300 is logged as reclaimed. If nothing was freed, nothing is logged.
    const auto before = cache->SpaceOccupied();
    const bool isCleared = BundleCaches::ClearVersions(bundleId, manager->BundleHash(*row));
    if (!cache->IsValid())
        GameEngine::LogEntry(
            "Clearing previous cached entries for {0}. Owned cache has become invalid. Unable to determined reclaimed size", bundleId);
    else if (const auto after = cache->SpaceOccupied(); after < before)
        GameEngine::LogEntry("Clearing Previous Cached Entries for {0}, success: {1}, default cache size {2}, space reclaimed: {3}",
                             bundleId, isCleared, after, before - after);
}

// Without a hash to keep, the current version goes, too. A bundle in memory isn't unloaded by
// this.
void BaseAssetBundle::ClearAllCachedVersions() { BundleCaches::ClearVersions(bundleId); }

}
