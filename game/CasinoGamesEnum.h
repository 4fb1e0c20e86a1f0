#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The ids of all games. `RaidSlots` is the game of the raids, which the code must name. The slot machines' ids are only listed in
// CasinoGamesEnum.cpp, so that a new machine rebuilds only that file.
enum class CasinoGamesEnum : std::int32_t { None = 0, RaidSlots = 1 };

const EnumNames& NamesOf(CasinoGamesEnum);

// The id of the slot machine with this title, in upper or lower case; None if there is none.
CasinoGamesEnum GameOf(std::string_view title);

}
