/*
 * Finds pools through two separate dictionaries, one keyed by class and one by text id. Calls for
 * a class come in through the templates of IObjectPoolManager, which turn it into a TypeKey and
 * end in the protected overrides here, while manual calls bring their id directly. Both
 * dictionaries hold the same kind of pool.
 */
#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/pooling/IObjectPoolManager.h"

namespace Com::Velquor::Pelmont {

class BaseObjectPool;

// Owns the pools, and the inactive scene object under which their idle objects wait.
class BaseObjectPoolManager : public Object, public IObjectPoolManager {
public:
    static constexpr const char* PoolManagerRootObjectName = "PoolManagerRoot";

    BaseObjectPoolManager();

    void Destroy() override;

    using IObjectPoolManager::HasPool, IObjectPoolManager::NumberOfAvailableObjectsInPool, IObjectPoolManager::FlushPool,
        IObjectPoolManager::DestroyPool;
    void CreateManualPool(std::string_view poolId) override;
    bool HasPool(std::string_view poolId) const override { return currentManualPoolsDictionary.Contains(poolId); }
    void ReturnInstanceToManualPool(std::string_view poolId, const Pooled& instance) override;
    int NumberOfAvailableObjectsInPool(std::string_view poolId) const override;
    void FlushManualPool(std::string_view poolId) override;
    void DestroyManualPool(std::string_view poolId) override;
    void RootToManager(Ref<SceneObject> sceneObject) override;

protected:
    // `CreatePool` fills in a missing factory only for a default-constructible class that is an
    // Object but no component. For other classes, a factory that was left out arrives here empty.
    void AddPool(TypeKey type, PoolObjectFactoryDelegate factory, int initialCapacity, int maxCapacity) override;
    bool HasPool(TypeKey type) const override { return currentPoolsDictionary.Contains(type); }
    Pooled Take(TypeKey type) override;
    // The template that calls this casts the result by reference, so asking for a class that the
    // object doesn't have throws std::bad_cast.
    Pooled Take(std::string_view poolId) override;
    void Give(TypeKey type, const Pooled& instance) override;
    int NumberOfAvailableObjectsInPool(TypeKey type) const override;
    void FlushPool(TypeKey type) override;
    void DestroyPool(TypeKey type) override;

private:
    Dictionary<TypeKey, Ptr<BaseObjectPool>> currentPoolsDictionary;
    Dictionary<std::string, Ptr<BaseObjectPool>> currentManualPoolsDictionary;
    Ref<SceneObject> poolManagerRoot;
};

}
