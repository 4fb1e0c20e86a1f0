#pragma once
#include "backend/Call.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Server {

// The wedge on which a spin stops, with the coins that it brings this player: the richer, the rarer.
Corvane::BonusWheelVO SpinBonusWheel(Call& call);

}
