#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct RaidsEvents {
    static constexpr const char* OnRaidEventInfoUpdated = "RaidsEvent.OnRaidEventInfoUpdated";
    static constexpr const char* OnEnemyPicked = "RaidsEvent.OnEnemyPicked";
    // A steal and the stash each have two events: when the reply comes, and when it has been shown.
    static constexpr const char* OnRaidSteal = "RaidsEvent.OnRaidSteal";
    static constexpr const char* OnRaidStealComplete = "RaidsEvent.OnRaidStealComplete";
    static constexpr const char* OnOpenStash = "RaidsEvent.OnOpenStash";
    static constexpr const char* OnOpenStashComplete = "RaidsEvent.OnOpenStashComplete";
    static constexpr const char* OnRaidsEventStarted = "RaidsEvent.OnRaidsEventStarted";
    static constexpr const char* OnRaidsEventEnded = "RaidsEvent.OnRaidsEventEnded";
    static constexpr const char* OnRaidServerError = "RaidsEvent.OnRaidServerError";
};

// The raids, which come as events.
class IRaids : public virtual IGameService {
public:
    // False too while nothing is known of an event.
    virtual bool IsEventActive() const = 0;
};

}
