#pragma once
#include "framework/core/TypeKey.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// The registry of services. Each service is registered under a type, mostly its interface, by which other code finds it. There is only one
// service for each type.
class IGameServicesManager {
public:
    virtual ~IGameServicesManager() = default;

    // The registry keeps the service alive. A second one under the same key is refused with an error.
    template <class T, class S> void RegisterService(const Ptr<S>& service) { Register<T>(service.Get(), service.GetKeeper()); }
    // Registers a component, which its scene keeps alive.
    template <class T, class S> void RegisterService(const Ref<S>& service) { Register<T>(service.Get(), {}); }
    template <class T> void UnregisterService(bool destroy) { Remove(KeyOfType<T>(), destroy); }
    // Returns the service. If there is none, logs an error and returns an empty reference.
    template <class T> Ref<T> GetService() const {
        if (const Registration* found = Find(KeyOfType<T>())) return static_cast<const RegistrationAs<T>*>(found)->typed;
        ReportMissing(KeyOfType<T>());
        return {};
    }
    template <class T> bool HasService() const { return Find(KeyOfType<T>()); }
    // Returns the service, or null if there is none. The pointer is valid until the end of the frame.
    template <class T> T* FindService() const {
        const Registration* found = Find(KeyOfType<T>());
        return found ? static_cast<const RegistrationAs<T>*>(found)->typed.Get() : nullptr;
    }
    // Returns the service with this key, or an empty Ref. For code that knows the key only at run time.
    Ref<IGameService> FindService(TypeKey key) const {
        const Registration* found = Find(key);
        return found ? found->service : nullptr;
    }

    virtual void Destroy() = 0;

protected:
    struct Registration {
        Ref<IGameService> service;
        Keeper owner;
    };

    virtual void Add(TypeKey key, Ptr<Registration> registration) = 0;
    virtual void Remove(TypeKey key, bool destroy) = 0;
    virtual const Registration* Find(TypeKey key) const = 0;

private:
    // Also keeps the service under its own type, so that `GetService` is quick.
    template <class T> struct RegistrationAs : Registration {
        Ref<T> typed;
    };

    template <class T, class S> void Register(S* service, Keeper owner) {
        const auto registration = Create<RegistrationAs<T>>();
        registration->service = static_cast<IGameService*>(service);
        registration->owner = std::move(owner);
        registration->typed = static_cast<T*>(service);
        Add(KeyOfType<T>(), registration);
    }
    static void ReportMissing(TypeKey key);
};

}
