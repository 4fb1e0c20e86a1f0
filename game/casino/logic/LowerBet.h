#pragma once
#include "engine/core/List.h"
#include "game/Corvane.h"

#include <cstdint>

namespace Com::Velquor::Corvane {

struct BetStep {
    int steps = 0; // among the multipliers
    std::int64_t bet = 0;
};

// The step to the bet to offer to a player who can't pay the one at `now`: the highest below it that he can pay a few times, or else the
// lowest. There is none if he can't pay that either. The multipliers ascend.
BetStep StepToLowerBet(std::int64_t minBet, const List<std::int64_t>& multipliers, int now);

}
