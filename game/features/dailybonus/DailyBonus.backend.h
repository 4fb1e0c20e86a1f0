#pragma once
#include "backend/Call.h"
#include "backend/Dates.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Server {

// How long a player must have been away to have missed a day. This is the time from an early morning to the end of the next day, as he may
// play at different hours each day, and in another time zone than the backend.
constexpr std::int64_t MissedDayMs = 42 * Dates::HourMs;

// Spins the wheel. Returns the wedge at which it stops, with the coins that this player gets. The more coins, the rarer the wedge.
Corvane::BonusWheelVO SpinBonusWheel(Call& call);

}
