#pragma once
#include "backend/Call.h"
#include "backend/Dates.h"
#include "game/features/dailybonus/DailyBonusRecords.h"

namespace Com::Velquor::Server {

// A player has missed a day only if he has stayed away for so long: from an early morning to the next day's midnight. He may come at
// changing hours, and his day ends at another time than the backend's.
constexpr std::int64_t MissedDayMs = 42 * Dates::HourMs;

// The wedge on which a spin stops, with the coins that it brings this player: the richer, the rarer.
Corvane::BonusWheelVO SpinBonusWheel(Call& call);

}
