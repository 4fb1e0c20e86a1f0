#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// Replaces the wilds on the reels by the wild of the player's side-bet level. Call it in the hook `show`. The strips must contain only the
// machine's first wild, and the machine file must list the wilds in the order of the levels.
void ShowLevelWilds(const Spin& spin, Face& face);

// The functions below are for machines with only one wild symbol. It multiplies wins by a number that depends on the player's side-bet
// level. On the backend's reels the wild is the same at each level; only the client shows the number on it.

// When the wins are known (hook `settle`): multiplies each win that contains a wild by the level's multiplier. Further wilds in the same
// win don't multiply it again.
void MultiplyWinsOfLevelWild(Spin& spin, std::string_view wild);
// For the hook `worth`: returns the sum of a face's wins, multiplied as `MultiplyWinsOfLevelWild` will do it.
std::int64_t WorthWithLevelWild(const Spin& spin, const Face& face, std::string_view wild);
// Renames the wilds in the record's list of the symbols on the reels, so that the client shows them with the multiplier of the player's
// side-bet level. `shownAs` is the pattern of the new name, such as "IM_Wild{0}X". Call it in the hook `describe`.
void NameLevelWild(Spin& spin, std::string_view wild, std::string_view shownAs);
int LevelMultiplier(const Spin& spin);

}
