#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

// Stores the number by which the player's coins from the daily bonus are multiplied, so that the calendar and the wheel show the right
// amounts.
class DailyBonusState : public FeatureStateOf<DailyBonusSlice> {};

}
