#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/services/IGameServicesManager.h"

namespace Com::Velquor::Pelmont {

// Owns the services and destroys them type by type, each type in the order of registration.
class BaseGameServicesManager : public Object, public IGameServicesManager {
public:
    void Destroy() override;

protected:
    void Add(TypeKey key, Ptr<Registration> registration) override;
    void Remove(TypeKey key, bool destroy) override;
    const Registration* Find(TypeKey key) const override;

private:
    Dictionary<TypeKey, Ptr<Registration>> RegisteredServicesDic;
};

}
