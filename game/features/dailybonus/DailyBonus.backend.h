#pragma once
#include "backend/Call.h"
#include "backend/Dates.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Server {

// Who comes every day does so at changing hours, and his day ends at another time than ours. A gift that isn't ready then is no fault of
// his: he has missed a day only when he has stayed away for so long. That is from an early morning to the next day's midnight.
constexpr std::int64_t MissedDayMs = 42 * Dates::HourMs;

// The wedge on which a spin stops, with the coins that it brings this player: the richer, the rarer.
Corvane::BonusWheelVO SpinBonusWheel(Call& call);

}
