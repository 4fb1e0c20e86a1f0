#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Who is playing, as the backend knows them. The game's root registers it; without it the gateway calls as nobody.
class IPlayerIdentity : public virtual IGameService {
public:
    static constexpr std::int64_t NoSecret = -1;

    virtual std::string PlayerId() const = 0; // empty while there is no player
    virtual std::int64_t PlayerSecret() const = 0;
};

}
