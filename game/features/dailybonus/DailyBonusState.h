#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Corvane {

// How much the daily coins are worth to this player.
class DailyBonusState : public StandingShare<DailyBonusShare> {};

}
