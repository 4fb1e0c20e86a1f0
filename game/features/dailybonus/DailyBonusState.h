#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

// Stores by how much the coins in the tables of the daily bonus are multiplied for this player.
class DailyBonusState : public FeatureStateOf<DailyBonusSlice> {};

}
