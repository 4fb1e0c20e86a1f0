#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Object.h"

#include <string>

namespace Com::Velquor::Pelmont {

// The registry destroys its services in this order.
ENUM(GameServiceTypeEnum, Auxiliary, Core, Manual, Indestructible)

// A manager of the client: an Object that is registered once and fetched with `GameEngine::GetService`.
class IGameService {
public:
    virtual ~IGameService() = default;

    virtual GameServiceTypeEnum GameServiceType() const { return GameServiceTypeEnum::Auxiliary; }
    // A text for diagnosis. Throws if the service has none.
    virtual std::string ServiceReport() const;
    // Ends the service. Called twice if the service is registered under two keys.
    virtual void Destroy() = 0;
};

}
