#pragma once
#include "game/Corvane.h"

#include <cstdint>

namespace Com::Velquor::Corvane {

// Whether bets of this level earn the fragments that become gems.
bool ValidBetLevelForGemCollection(std::int64_t betLevel, bool isHighRoller, bool isCompetitive);

}
