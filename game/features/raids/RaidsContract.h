#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct RaidsEvents {
    static constexpr const char* OnRaidEventInfoUpdated = "RaidsEvent.OnRaidEventInfoUpdated";
    static constexpr const char* OnEnemyPicked = "RaidsEvent.OnEnemyPicked";
    // Two actions, to steal and to open the stash, send two events each: the first when the reply has come, and the second ("Complete")
    // when the machine has shown it.
    static constexpr const char* OnRaidSteal = "RaidsEvent.OnRaidSteal";
    static constexpr const char* OnRaidStealComplete = "RaidsEvent.OnRaidStealComplete";
    static constexpr const char* OnOpenStash = "RaidsEvent.OnOpenStash";
    static constexpr const char* OnOpenStashComplete = "RaidsEvent.OnOpenStashComplete";
    static constexpr const char* OnRaidsEventStarted = "RaidsEvent.OnRaidsEventStarted";
    static constexpr const char* OnRaidsEventEnded = "RaidsEvent.OnRaidsEventEnded";
    static constexpr const char* OnRaidServerError = "RaidsEvent.OnRaidServerError";
};

// The raids: a machine that is open during raid events, at which players steal coins from each other.
class IRaids : public virtual IGameService {
public:
    // Whether a raid event is running. False until the raid server has answered.
    virtual bool IsEventActive() const = 0;
};

}
