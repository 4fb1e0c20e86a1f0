#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/TypeKey.h"
#include "framework/core/pooling/IPoolObject.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor {
class Component;
class SceneObject;
}

namespace Com::Velquor::Pelmont {

// An object that is given to a pool or taken from one. A component is kept alive by its scene object, any other object by `owner`.
struct Pooled {
    Pooled() = default;
    Pooled(std::nullptr_t) {}
    template <class T> Pooled(T* from) : object(QuickCast<IPoolObject>(from)) {}
    template <class T> Pooled(const Ref<T>& from) : Pooled(from.Get()) {}
    template <class T> Pooled(const Ptr<T>& from) : object(QuickCast<IPoolObject>(from.Get())), owner(from.GetKeeper()) {}

    Ref<IPoolObject> object;
    Keeper owner;
};

// Makes an object for a pool: `{this, &Reel::MakeSymbol}`, where the method returns a Ref or a Ptr.
using PoolObjectFactoryDelegate = Delegate<Pooled()>;

// Keeps idle objects for reuse. A typed pool makes an object if it has none, and keeps at most `maxCapacity`. A manual pool has an id and
// only hands out objects that were returned to it. The object returned last is handed out first, and stays under the pools' inactive root
// until the caller moves it.
class IObjectPoolManager : public virtual IGameService {
    template <class T> static constexpr bool isShared = std::is_base_of_v<Object, T> && !std::is_base_of_v<Component, T>;

public:
    template <class T> using Handle = std::conditional_t<isShared<T>, Ptr<T>, Ref<T>>;

    // Creates the pool for objects of the class T. `factory` can be left out if T is no component and has a constructor without arguments.
    template <class T> void CreatePool(PoolObjectFactoryDelegate factory = {}, int initialCapacity = 5, int maxCapacity = 25) {
        if constexpr (isShared<T> && std::is_default_constructible_v<T>)
            if (!factory) factory = {dynamic_cast<Object*>(this), [] { return Pooled(Create<T>()); }};
        AddPool(KeyOfType<T>(), std::move(factory), initialCapacity, maxCapacity);
    }
    template <class T> bool HasPool() const { return HasPool(KeyOfType<T>()); }
    template <class T> Handle<T> GetInstanceFromPool() { return As<T>(Take(KeyOfType<T>())); }
    template <class T> void ReturnInstanceToPool(const Ref<T>& instance) { Give(KeyOfType<T>(), instance); }
    template <class T> void ReturnInstanceToPool(const Ptr<T>& instance) { Give(KeyOfType<T>(), instance); }
    template <class T> void ReturnInstanceToPool(T* instance) { Give(KeyOfType<T>(), instance); }
    template <class T> int NumberOfAvailableObjectsInPool() const { return NumberOfAvailableObjectsInPool(KeyOfType<T>()); }
    template <class T> void FlushPool() { FlushPool(KeyOfType<T>()); }
    template <class T> void DestroyPool() { DestroyPool(KeyOfType<T>()); }

    virtual void CreateManualPool(std::string_view poolId) = 0;
    virtual bool HasPool(std::string_view poolId) const = 0;
    // Takes an idle object out of the pool. Empty if there is none.
    template <class T> Handle<T> GetInstanceFromManualPool(std::string_view poolId) { return As<T>(Take(poolId)); }
    virtual void ReturnInstanceToManualPool(std::string_view poolId, const Pooled& instance) = 0;
    virtual int NumberOfAvailableObjectsInPool(std::string_view poolId) const = 0;
    virtual void FlushManualPool(std::string_view poolId) = 0;
    virtual void DestroyManualPool(std::string_view poolId) = 0;

    virtual void RootToManager(Ref<SceneObject> sceneObject) = 0;

protected:
    virtual void AddPool(TypeKey type, PoolObjectFactoryDelegate factory, int initialCapacity, int maxCapacity) = 0;
    virtual bool HasPool(TypeKey type) const = 0;
    virtual Pooled Take(TypeKey type) = 0;
    virtual Pooled Take(std::string_view poolId) = 0;
    virtual void Give(TypeKey type, const Pooled& instance) = 0;
    virtual int NumberOfAvailableObjectsInPool(TypeKey type) const = 0;
    virtual void FlushPool(TypeKey type) = 0;
    virtual void DestroyPool(TypeKey type) = 0;

private:
    template <class T> static Handle<T> As(const Pooled& pooled) {
        if (!pooled.object) return {};
        T* typed = &dynamic_cast<T&>(*pooled.object);
        if constexpr (isShared<T>) return Ptr<T>(typed, pooled.owner);
        else return typed;
    }
};

}
