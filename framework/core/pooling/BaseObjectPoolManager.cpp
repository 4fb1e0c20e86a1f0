/*
 * Keeps idle objects for reuse, in pools found by type or by a text id. Take hands out an idle
 * object, or in a typed pool has the factory make one if none is left; giving it back parks it
 * under an inactive root object until it is needed again. The manager finds the pool and handles a
 * missing one, while BaseObjectPool decides what is reused, kept or destroyed. Pools hold a
 * reference to their manager, so they must not outlive it.
 */
#include "framework/core/pooling/BaseObjectPoolManager.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

namespace {
constexpr const char* NoTypedPool = "Could not find an object pool for [{0}]";
constexpr const char* NoManualPool = "Could not find a manual object pool for [{0}]";
}

// The idle objects of one pool. A manual pool makes no objects: it only has those that were returned to it.
class BaseObjectPool {
public:
    explicit BaseObjectPool(IObjectPoolManager& manager, PoolObjectFactoryDelegate factory = {}, int maxCapacity = INT32_MAX)
        : manager(manager), factoryDelegate(std::move(factory)), maxCapacity(maxCapacity) {}

    // Leaves out idle objects that are being destroyed, so the number can be lower than the length
    // of the list.
    int NumberOfAvailableObjects() const { return objectsPoolList.Count(IsUsable); }

    // Objects made here go into the list without a call of OnReturnedToPool, so their first
    // OnTakenFromPool comes without one before it.
    void Fill(int initialSize) {
        for (int i = 0; i < initialSize; ++i)
            if (Pooled made = Make(); made.object) objectsPoolList.Add(std::move(made));
    }

    // Takes the object returned last, after dropping those at the end of the list that can't be
    // used any more. Nothing here moves a scene object out from under the root: that is left to
    // the object or its taker.
    Pooled Take() {
        while (!objectsPoolList.IsEmpty() && !IsUsable(objectsPoolList.Last())) objectsPoolList.TakeLast();
        const Pooled taken = objectsPoolList.IsEmpty() ? Make() : objectsPoolList.TakeLast();
        if (taken.object) taken.object->OnTakenFromPool();
        return taken;
    }

    void Give(const Pooled& instance) {
        if (!IsUsable(instance)) return;
        // A full pool destroys the object instead, without OnReturnedToPool. With a capacity of 20
        // and 20 idle objects, the next one returned is destroyed.
        if (objectsPoolList.Count() >= maxCapacity) return instance.object->Destroy();
        // Called before the object is parked, so it can still clean up in the place where it was
        // used.
        instance.object->OnReturnedToPool();
        objectsPoolList.Add(instance);
        Park(instance);
    }

    // Destroys the idle objects only; those in use stay with their users and can still be
    // returned. The list is swapped out first, so that an object returned during the loop doesn't
    // change the list being walked.
    void Flush() {
        for (const Pooled& idle : std::exchange(objectsPoolList, {}))
            if (idle.object) idle.object->Destroy();
    }

private:
    // Null for an empty entry and for an object that isn't a component. Such a plain object can be
    // pooled too: it is just never parked.
    static SceneObject* SceneObjectOf(const Pooled& pooled) {
        const auto* component = dynamic_cast<const Component*>(pooled.object.Get());
        return component ? &component->OwnerSceneObject() : nullptr;
    }

    // Whether the pool may hand out this view. It may not if the view is being destroyed, although the view still exists until the end of
    // the frame.
    static bool IsUsable(const Pooled& pooled) {
        const SceneObject* sceneObject = SceneObjectOf(pooled);
        return pooled.object && !(sceneObject && sceneObject->IsBeingDestroyed());
    }

    Pooled Make() {
        const Pooled made = factoryDelegate();
        Park(made);
        return made;
    }

    void Park(const Pooled& pooled) { manager.RootToManager(SceneObjectOf(pooled)); }

    IObjectPoolManager& manager;
    PoolObjectFactoryDelegate factoryDelegate;
    int maxCapacity;
    List<Pooled> objectsPoolList;
};

BaseObjectPoolManager::BaseObjectPoolManager() : poolManagerRoot(SceneObject::Create(PoolManagerRootObjectName)) {
    // Parked objects become children of this inactive root, which keeps them out of the running
    // scene.
    poolManagerRoot->SetActive(false);
}

void BaseObjectPoolManager::Destroy() {
    for (const auto& entry : std::exchange(currentPoolsDictionary, {})) entry.value->Flush();
    currentManualPoolsDictionary.Clear();
    // The member is emptied first, so RootToManager does nothing from here on.
    if (poolManagerRoot) std::exchange(poolManagerRoot, nullptr)->Destroy();
}

void BaseObjectPoolManager::RootToManager(Ref<SceneObject> sceneObject) {
    // An object already under the root is left alone, as are calls without a scene object or after
    // Destroy.
    if (sceneObject && poolManagerRoot && sceneObject->Parent() != poolManagerRoot)
        sceneObject->SetParentAndResetTransform(poolManagerRoot);
}

void BaseObjectPoolManager::AddPool(TypeKey type, PoolObjectFactoryDelegate factory, int initialCapacity, int maxCapacity) {
    // The pool that exists stays as it is, and the new factory and capacities are dropped.
    if (HasPool(type)) return GameEngine::LogWarning("Pool for type [{0}] already exists.", type->Name());
    const auto pool = Create<BaseObjectPool>(*this, std::move(factory), maxCapacity);
    // The pool is registered before it is filled, so it can already be found while the factory
    // runs.
    currentPoolsDictionary.Set(type, pool);
    pool->Fill(initialCapacity);
}

Pooled BaseObjectPoolManager::Take(TypeKey type) {
    if (const auto pool = currentPoolsDictionary.Get(type)) return pool->Take();
    GameEngine::LogError(NoTypedPool, type->Name());
    // Callers must check for an empty result, which they also get if the factory makes nothing.
    return {};
}

void BaseObjectPoolManager::Give(TypeKey type, const Pooled& instance) {
    if (const auto pool = currentPoolsDictionary.Get(type)) return pool->Give(instance);
    GameEngine::LogWarning(NoTypedPool, type->Name());
    // With no pool to take it, the object is destroyed, as it would otherwise be left with no
    // owner.
    if (instance.object) instance.object->Destroy();
}

int BaseObjectPoolManager::NumberOfAvailableObjectsInPool(TypeKey type) const {
    const auto pool = currentPoolsDictionary.Get(type);
    // 0 can mean an empty pool or none at all; HasPool tells them apart.
    return pool ? pool->NumberOfAvailableObjects() : 0;
}

void BaseObjectPoolManager::FlushPool(TypeKey type) {
    if (const auto pool = currentPoolsDictionary.Get(type)) pool->Flush();
}

void BaseObjectPoolManager::DestroyPool(TypeKey type) {
    // Flushed first, since removing the entry alone doesn't call Destroy on the idle objects.
    // Those still in use are destroyed when they are given back, unless a new pool for the type
    // exists by then.
    FlushPool(type);
    currentPoolsDictionary.Remove(type);
}

void BaseObjectPoolManager::CreateManualPool(std::string_view poolId) {
    if (HasPool(poolId)) return GameEngine::LogWarning("Manual Pool with ID [{0}] already exists.", poolId);
    // Gets no factory and no limit of its own, so it keeps whatever usable objects are returned to
    // it.
    currentManualPoolsDictionary.Set(poolId, Create<BaseObjectPool>(*this));
}

Pooled BaseObjectPoolManager::Take(std::string_view poolId) {
    if (const auto pool = currentManualPoolsDictionary.Get(poolId)) return pool->Take();
    GameEngine::LogError(NoManualPool, poolId);
    return {};
}

void BaseObjectPoolManager::ReturnInstanceToManualPool(std::string_view poolId, const Pooled& instance) {
    if (const auto pool = currentManualPoolsDictionary.Get(poolId)) return pool->Give(instance);
    GameEngine::LogWarning(NoManualPool, poolId);
    // As with typed pools, an object returned to an unknown id is destroyed.
    if (instance.object) instance.object->Destroy();
}

int BaseObjectPoolManager::NumberOfAvailableObjectsInPool(std::string_view poolId) const {
    const auto pool = currentManualPoolsDictionary.Get(poolId);
    return pool ? pool->NumberOfAvailableObjects() : 0;
}

void BaseObjectPoolManager::FlushManualPool(std::string_view poolId) {
    if (const auto pool = currentManualPoolsDictionary.Get(poolId)) pool->Flush();
}

void BaseObjectPoolManager::DestroyManualPool(std::string_view poolId) {
    // The idle objects must be destroyed while the pool can still be found by its id.
    FlushManualPool(poolId);
    currentManualPoolsDictionary.Remove(poolId);
}

}
