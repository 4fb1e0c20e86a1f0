#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct GamePassEvents {
    static constexpr const char* OnGamePassStateUpdated = "GamePassEvents.OnGamePassStateUpdated";
    static constexpr const char* OnRewardUnlocked = "GamePassEvents.OnRewardUnlocked";
    static constexpr const char* OnRewardClaimed = "GamePassEvents.OnRewardClaimed";
    static constexpr const char* OnGetAvailableRewards = "GamePassEvents.OnGetAvailableRewards";
};

}
