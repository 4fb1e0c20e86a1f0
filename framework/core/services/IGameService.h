#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Object.h"

#include <string>

namespace Com::Velquor::Pelmont {

// In this order the registry destroys its services.
ENUM(GameServiceTypeEnum, Auxiliary, Core, Manual, Indestructible)

// A manager of the client: an Object that is registered once and fetched with `GameEngine::GetService`.
class IGameService {
public:
    virtual ~IGameService() = default;

    virtual GameServiceTypeEnum GameServiceType() const { return GameServiceTypeEnum::Auxiliary; }
    // A diagnostic text. Throws when the service has none.
    virtual std::string ServiceReport() const;
    // Comes twice to a service that is registered under two keys.
    virtual void Destroy() = 0;
};

}
