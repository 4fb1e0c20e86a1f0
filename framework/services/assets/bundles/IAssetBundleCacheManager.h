#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor {
class BundleCache;
}

namespace Com::Velquor::Pelmont {

class IAssetBundleVO;

// Chooses the disk cache in which each downloaded bundle is kept. If `Init` was told to use separate caches, that is the one that the
// bundle's `CacheId` names. Otherwise it is always the engine's default cache.
class IAssetBundleCacheManager : public virtual IGameService {
public:
    virtual const std::string& PathPrefix() const = 0;
    // How many bytes the bundles take in all of the engine's caches.
    virtual std::int64_t TotalCacheOccupied() const = 0;
    // Moves bundles from the default cache to their own caches; call it before Init. False if the default cache is empty: `onFinish` is
    // then not called.
    virtual bool MigrateDefaultCache(const std::string& pathPrefix, Delegate<void()> onFinish) = 0;
    virtual void Init(bool useSeparateCaches, const std::string& pathPrefix) = 0;
    virtual void LoadAllCaches() = 0;
    virtual Ptr<BundleCache> GetCacheForBundle(const IAssetBundleVO& bundle) = 0;
};

}
