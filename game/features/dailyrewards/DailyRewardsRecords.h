#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct DailyRewardsShare {
    JsonValue DailyRewards = JsonValue::Array();
    std::int64_t DailyRewardsMultiplier = 0, DailyRewardsMultiplierEndTime = 0, LastWheelSpinTime = 0;
    double DailyRewardsMultiplierLevel = 0;

    FIELDS(DailyRewardsShare, void, DailyRewards, DailyRewardsMultiplier, DailyRewardsMultiplierEndTime, LastWheelSpinTime,
           DailyRewardsMultiplierLevel)
};

}
