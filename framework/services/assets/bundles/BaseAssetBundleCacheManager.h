/*
 * Declares the manager that maps bundles to disk caches, together with the state its methods
 * share. Init fills the two settings, GetCache reads them and adds to the table of opened caches,
 * and the readiness check and the report read that table.
 */
#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "framework/services/assets/bundles/IAssetBundleCacheManager.h"

namespace Com::Velquor::Pelmont {

class IAssetBundleCacheVO;

// The disk caches that the configuration's cache rows describe. If one of them can't be used, its bundles go to the default cache.
class BaseAssetBundleCacheManager : public Object, public IAssetBundleCacheManager {
public:
    static bool IsCacheInitialized(const BundleCache& cache);
    static std::string GetDebugString(const BundleCache& cache);

    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    std::string ServiceReport() const override;
    void Destroy() override {}

    const std::string& PathPrefix() const override { return pathPrefix; }
    std::int64_t TotalCacheOccupied() const override;
    bool MigrateDefaultCache(const std::string& prefix, Delegate<void()> onFinish) override;
    void Init(bool useSeparateCaches, const std::string& prefix) override;
    void LoadAllCaches() override;
    Ptr<BundleCache> GetCacheForBundle(const IAssetBundleVO& bundle) override;

    bool IsReady() const;

private:
    // Falls back to the default cache if separate caches are off or the row's cache can't be
    // opened.
    Ptr<BundleCache> GetCache(const IAssetBundleCacheVO& row);
    Routine Migrate(std::string prefix, Delegate<void()> onFinish);

    // Opened caches by the id of their row. A row whose cache failed to open has no entry.
    Dictionary<std::string, Ptr<BundleCache>> loadedCaches;
    // Until Init sets this, GetCache returns the default cache for every row.
    bool useSeparateEngineCaches = false;
    std::string pathPrefix;
};

}
