#pragma once
#include "engine/core/List.h"
#include "game/Corvane.h"

#include <cstdint>

namespace Com::Velquor::Corvane {

struct BetStep {
    int steps = 0; // how far the bet is from the present one in the list of multipliers
    std::int64_t bet = 0;
};

// Finds a lower bet for a player who can't pay the one that he has chosen. That is the highest bet that he can pay five times, or else the
// lowest of all. If he can't pay even that once, `bet` is 0. `now` is the index of the chosen bet in `multipliers`, which must be in
// ascending order.
BetStep StepToLowerBet(std::int64_t minBet, const List<std::int64_t>& multipliers, int now);

}
