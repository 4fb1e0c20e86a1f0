/*
 * Stores the registrations behind the typed templates of IGameServicesManager and takes them down
 * in stages. Lookups return a pointer into the stored registration, and a missing key gives null.
 */
#include "framework/core/services/BaseGameServicesManager.h"

#include "framework/core/GameEngine.h"

#include <stdexcept>

namespace Com::Velquor::Pelmont {

std::string IGameService::ServiceReport() const { throw std::logic_error("ServiceReport is not implemented."); }

void IGameServicesManager::ReportMissing(TypeKey key) {
    GameEngine::LogError("Failed to find IGameService [{0}] the exception will be logged next.", key->Name());
    // The exception is only logged, not thrown, so `GetService` goes on and returns an empty
    // reference.
    GameEngine::LogError(std::out_of_range(Format("No IGameService [{0}] is registered.", key->Name())));
}

void BaseGameServicesManager::Add(TypeKey key, Ptr<Registration> registration) {
    if (Find(key)) return GameEngine::LogError("Service [{0}] is already registered.", key->FullName());
    RegisteredServicesDic.Set(key, std::move(registration));
}

void BaseGameServicesManager::Remove(TypeKey key, bool destroy) {
    // The service is destroyed while it is still registered, so its own cleanup can still look it
    // up. The entry and its Keeper go afterwards.
    if (const auto service = FindService(key); service && destroy) service->Destroy();
    RegisteredServicesDic.Remove(key);
}

const IGameServicesManager::Registration* BaseGameServicesManager::Find(TypeKey key) const {
    const Ptr<Registration>* found = RegisteredServicesDic.Find(key);
    return found ? found->Get() : nullptr;
}

void BaseGameServicesManager::Destroy() {
    // Indestructible is left out: those services get no `Destroy` call here, but their entries are
    // still dropped by the final `Clear`.
    for (const auto type : {GameServiceTypeEnum::Auxiliary, GameServiceTypeEnum::Core, GameServiceTypeEnum::Manual}) {
        const auto services = RegisteredServicesDic; // a service that is destroyed may unregister others
        // The copy keeps each registration alive during the loop, and `Find` skips those that an
        // earlier `Destroy` has unregistered.
        for (const auto& [key, registration] : services)
            if (Find(key) && registration->service && registration->service->GameServiceType() == type) registration->service->Destroy();
    }
    RegisteredServicesDic.Clear();
}

}
