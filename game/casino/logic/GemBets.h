#pragma once
#include "game/Corvane.h"

#include <cstdint>

namespace Com::Velquor::Corvane {

// Whether the player gets fragments of gems for bets of this level.
bool ValidBetLevelForGemCollection(std::int64_t betLevel, bool isHighRoller, bool isCompetitive);

}
