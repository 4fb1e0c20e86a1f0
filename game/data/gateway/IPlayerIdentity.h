#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The current player's id and secret, which the gateway sends with each call. CorvaneEngine registers this service.
class IPlayerIdentity : public virtual IGameService {
public:
    static constexpr std::int64_t NoSecret = -1;

    virtual std::string PlayerId() const = 0; // empty if there is no player yet
    virtual std::int64_t PlayerSecret() const = 0;
};

}
