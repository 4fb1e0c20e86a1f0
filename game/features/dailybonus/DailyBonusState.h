#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

// Stores how many times the coins of the daily bonus's tables this player gets.
class DailyBonusState : public StandingShare<DailyBonusShare> {};

}
