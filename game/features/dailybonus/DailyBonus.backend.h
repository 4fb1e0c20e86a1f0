#pragma once
#include "backend/Call.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Server {

// The wedge on which a spin stops: the richer, the rarer.
const Corvane::BonusWheelVO& SpinBonusWheel(Call& call);

}
