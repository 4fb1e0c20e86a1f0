#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct GamePassEvents {
    static constexpr const char* OnGamePassStateUpdated = "GamePassEvents.OnGamePassStateUpdated";
    static constexpr const char* OnRewardUnlocked = "GamePassEvents.OnRewardUnlocked";
    static constexpr const char* OnRewardClaimed = "GamePassEvents.OnRewardClaimed";
    static constexpr const char* OnGetAvailableRewards = "GamePassEvents.OnGetAvailableRewards";
};

// The season's pass. Its window also opens after the season's end.
class IGamePass : public virtual IGameService {
public:
    virtual bool IsSeasonActive() const = 0;
};

}
