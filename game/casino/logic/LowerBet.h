#pragma once
#include "engine/core/List.h"
#include "game/Corvane.h"

#include <cstdint>

namespace Com::Velquor::Corvane {

// For who can't pay the bet at `now`, the place of the one to offer him instead: the highest below it that he can pay a few times, or else
// the lowest. `now` itself when he can't pay that either. The bets ascend.
int PlaceOfLowerBet(const List<std::int64_t>& bets, int now);

}
