#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/services/IGameServicesManager.h"

namespace Com::Velquor::Pelmont {

// Owns the services. In the end it destroys them in the order of their `GameServiceType`, and those of one type in the order of their
// registration.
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
