/*
 * Picks the disk cache for each bundle and moves bundles out of the engine's default cache into
 * the folders of the configured ones. Init stores the settings and, with separate caches on, opens
 * one cache per row; GetCacheForBundle later finds the opened cache or tries to open it again. The
 * default cache stands in wherever a configured one can't be had. Migration runs as a routine over
 * one or more frames and tells its caller through a callback. It comes before Init, so it takes
 * its own prefix instead of reading pathPrefix.
 */
#include "framework/services/assets/bundles/BaseAssetBundleCacheManager.h"

#include "engine/assets/BundleCache.h"
#include "engine/core/files/Files.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

namespace {

// The folder `path` below `prefix`. Throws if it would lie elsewhere, as `path` comes from a downloaded row, and the folder will be moved
// and deleted.
std::string FolderBelow(const std::string& prefix, const std::string& path) {
    if (!Files::IsSafePath(path)) throw std::runtime_error("[" + path + "] is no path below the caches' folder");
    return Files::Combine(prefix, path);
}

int IndexOf(const BundleCache& cache) {
    // Compares addresses, so only the very same cache object matches, not another one with an
    // equal path.
    return BundleCaches::All().FindIndex([&](const auto& other) { return other.Get() == &cache; });
}

std::string ReportLine(std::string_view id, const BundleCache& cache) {
    // The casts keep the fraction: 25 bytes free of 100 give 0.25, where whole numbers would give
    // 0. A maximum of 0 can't be divided by, so the share is then 0.
    const double freeShare = cache.MaximumSize() > 0 ? double(cache.SpaceFree()) / double(cache.MaximumSize()) : 0;
    return Format("\n------ ID: {0}, Index: {1}, Path: {2}, Size: {3}/{4} , Free: {5} ({6:P})", id, IndexOf(cache), cache.Path(),
                  cache.SpaceOccupied(), cache.MaximumSize(), cache.SpaceFree(), freeShare);
}

// An exception from a refused path or a failed move ends the work for this cache's remaining
// bundles. The lines logged until then are kept, as `log` belongs to the caller.
void MigrateBundles(const std::string& cacheId, const List<std::string>& bundleIds, const std::string& prefix, std::string& log) {
    const auto row = GameEngine::GetVO<IAssetBundleCacheVO>(cacheId);
    if (!row) return GameEngine::LogWarning("Unable to find Cache VO with id " + cacheId);

    log += "\n--- Starting Migration of Cache " + cacheId;
    const auto folder = FolderBelow(prefix, row->Path());
    if (!Files::FolderExists(folder)) {
        log += "\n--- Creating Directory for Cache " + cacheId + " at path: " + folder;
        Files::CreateFolder(folder);
    }
    for (const auto& id : bundleIds) {
        // With the prefix "caches", the row path "ui" and the bundle "icons", the default cache's
        // folder "icons" is moved to "caches/ui/icons".
        const auto source = FolderBelow(BundleCaches::Default()->Path(), id), target = FolderBelow(folder, id);
        // The target is checked before the source, so that a bundle is not moved onto a copy that
        // is already there.
        if (Files::FolderExists(target)) {
            log += "\n------ " + target + " already exists, skipping this migration.";
        } else if (Files::FolderExists(source)) {
            log += "\n------- Migrating " + id + " from " + source + " to " + target;
            Files::Move(source, target);
        } else {
            log += "\n------- Unable to find cached version " + id;
        }
    }
}

}

bool BaseAssetBundleCacheManager::IsCacheInitialized(const BundleCache& cache) { return cache.MaximumSize() != 0; }

std::string BaseAssetBundleCacheManager::GetDebugString(const BundleCache& cache) {
    return Format("[expirationDelay: {0}, index: {1}, maximumAvailableStorageSpace:  {2}, path:  {3}, readOnly:  {4}, ready:  {5}, "
                  "spaceFree:  {6}, spaceOccupied:  {7}, valid:  {8}]",
                  cache.ExpirationDelay(), IndexOf(cache), cache.MaximumSize(), cache.Path(), false, cache.IsValid(), cache.SpaceFree(),
                  cache.SpaceOccupied(), cache.IsValid());
}

bool BaseAssetBundleCacheManager::IsReady() const {
    // If no separate cache was opened, the second test holds for the empty list, and the default
    // cache alone decides.
    return BundleCaches::Default()->IsValid() && loadedCaches.Values().All([](const auto& cache) { return cache->IsValid(); });
}

std::int64_t BaseAssetBundleCacheManager::TotalCacheOccupied() const { return BundleCaches::SpaceOccupied(); }

void BaseAssetBundleCacheManager::Init(bool useSeparateCaches, const std::string& prefix) {
    // Both settings must be stored before LoadAllCaches, because GetCache reads them to choose and
    // open each cache.
    useSeparateEngineCaches = useSeparateCaches;
    pathPrefix = prefix;
    LoadAllCaches();
}

void BaseAssetBundleCacheManager::LoadAllCaches() {
    // The returned cache is ignored here: what counts is that GetCache keeps the ones it opens in
    // `loadedCaches`.
    for (const auto& row : GameEngine::GetVOList<IAssetBundleCacheVO>()) GetCache(*row);
}

Ptr<BundleCache> BaseAssetBundleCacheManager::GetCacheForBundle(const IAssetBundleVO& bundle) {
    // An empty id is logged as a warning, while an id that has no row leads to the default cache
    // without one.
    if (bundle.CacheId().empty()) GameEngine::LogWarning("Bundle VO does not have a cache id, using default cache");
    else if (const auto row = GameEngine::GetVO<IAssetBundleCacheVO>(bundle.CacheId())) return GetCache(*row);
    return BundleCaches::Default();
}

Ptr<BundleCache> BaseAssetBundleCacheManager::GetCache(const IAssetBundleCacheVO& row) {
    if (!useSeparateEngineCaches) return BundleCaches::Default();
    if (const auto cache = loadedCaches.Get(row.VOId())) return cache;
    try {
        const auto cache = BundleCaches::Open(FolderBelow(pathPrefix, row.Path()));
        cache->SetMaximumSize(row.MaxSize());
        cache->SetExpirationDelay(row.ExpireDelay());
        // Stored only once both limits are set. A cache that failed to open is not remembered, so
        // the next request for it tries again.
        loadedCaches.Set(row.VOId(), cache);
        return cache;
    } catch (const std::runtime_error& error) {
        GameEngine::LogWarning("Failed to create add or get cache. Using Default.\n{0}", error.what());
        return BundleCaches::Default();
    }
}

bool BaseAssetBundleCacheManager::MigrateDefaultCache(const std::string& prefix, Delegate<void()> onFinish) {
    // While the maximum size is still 0 the cache isn't set up, and an occupied space of 0 proves
    // nothing. In that case the routine is started, and it checks again after waiting.
    if (IsCacheInitialized(*BundleCaches::Default()) && BundleCaches::Default()->SpaceOccupied() == 0) {
        GameEngine::LogEntry("Default Cache is empty. Nothing to Migrate");
        return false;
    }
    Start(Migrate(prefix, std::move(onFinish)));
    return true;
}

// `prefix` is taken by value because the routine goes on after its caller has returned, when a
// reference could dangle.
Routine BaseAssetBundleCacheManager::Migrate(std::string prefix, Delegate<void()> onFinish) {
    const auto defaultCache = BundleCaches::Default();
    // Waits at least one frame, even if the cache is already set up, and then until its maximum
    // size is no longer 0.
    do co_await NextFrame{};
    while (!IsCacheInitialized(*defaultCache));

    GameEngine::LogEntry("Starting Default Cache Migration -- Check debug log for details");
    if (defaultCache->SpaceOccupied() == 0) {
        GameEngine::LogEntry("Default Cache is empty, nothing to migrate");
    } else {
        Dictionary<std::string, List<std::string>> bundlesByCache;
        for (const auto& bundle : GameEngine::GetVOList<IAssetBundleVO>())
            if (!bundle->CacheId().empty()) bundlesByCache.Ensure(bundle->CacheId()).Add(bundle->VOId());

        // If bundles can't be moved, the start-up goes on, and they are downloaded again.
        std::string log = "------ Asset Bundle Migration Log ------";
        // Each cache's group is guarded on its own, so that a failure in one doesn't keep the
        // bundles of the others from being moved.
        for (const auto& group : bundlesByCache) Guarded([&] { MigrateBundles(group.key, group.value, prefix, log); });
        GameEngine::DebugMsg(log);
        // This also drops what was not moved, such as bundles without a cache id or those whose
        // target folder already existed.
        defaultCache->Clear();
    }
    // Called even if the cache turned out to be empty, so a caller that got true from
    // MigrateDefaultCache can wait for it.
    onFinish();
}

std::string BaseAssetBundleCacheManager::ServiceReport() const {
    std::string report = "--------------------- BaseAssetBundleCacheManager Service Report Start ---------------------\n";
    AppendFormat(report, "\n--- Number of Caches Loaded: {0}", loadedCaches.Count());
    report += ReportLine("default", *BundleCaches::Default());
    for (const auto& [id, cache] : loadedCaches) {
        report += ReportLine(id, *cache);
        // Each folder directly below a cache is listed as a bundle, and the folders inside it are
        // counted as its cached copies: two subfolders give 2. The default cache gets only its
        // summary line.
        for (const auto& name : Files::FoldersIn(cache->Path())) {
            const auto folder = Files::Combine(cache->Path(), name);
            AppendFormat(report, "\n--------- Asset Bundle: {0} Number of Cached Bundles: {1}", folder, Files::FoldersIn(folder).Count());
        }
    }
    return report + "\n";
}

}
