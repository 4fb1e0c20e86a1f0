#pragma once
#include "engine/core/List.h"

namespace Com::Velquor::Rules {

// Each bet multiplier of a machine has a number, its level. These are the levels of the first regular and of the first high-roller
// multiplier.
inline constexpr int LOBBY_BET_LEVEL_OFFSET = 1, HIGH_ROLLER_BET_LEVEL_OFFSET = 6;

// Which of a machine's two lists of multipliers a lobby offers.
enum class BetLadder { Regular, HighRoller, Both };

// Returns the level of a bet multiplier in the list that `ladder` names. If the multiplier isn't there, returns 0 for `Regular`, 5 for
// `HighRoller` and 1 for `Both`.
inline int BetLevelOf(std::int64_t multiplier, const List<std::int64_t>& regular, const List<std::int64_t>& highRoller, BetLadder ladder) {
    const int regularLevel = regular.IndexOf(multiplier) + LOBBY_BET_LEVEL_OFFSET;
    const int highRollerLevel = highRoller.IndexOf(multiplier) + HIGH_ROLLER_BET_LEVEL_OFFSET;
    if (ladder != BetLadder::Both) return ladder == BetLadder::Regular ? regularLevel : highRollerLevel;
    return regular.Contains(multiplier) ? regularLevel : highRoller.Contains(multiplier) ? highRollerLevel : LOBBY_BET_LEVEL_OFFSET;
}

}
