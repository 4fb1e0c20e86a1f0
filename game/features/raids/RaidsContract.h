#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct RaidsEvents {
    static constexpr const char* OnRaidsEventEnded = "RaidsEvent.OnRaidsEventEnded";
};

// The raids, which come as events.
class IRaids : public virtual IGameService {
public:
    // False too while nothing is known of an event.
    virtual bool IsEventActive() const = 0;
};

}
