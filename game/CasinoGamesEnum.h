#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The id of every game. Those of the slot machines have no name in code, but follow from their titles, so that a new one rebuilds only
// CasinoGamesEnum.cpp.
enum class CasinoGamesEnum : std::int32_t { None = 0, RaidSlots = 1 };

const EnumNames& NamesOf(CasinoGamesEnum);

// Of the slot machine with this title, in any case; None when there is none.
CasinoGamesEnum GameOf(std::string_view title);

}
