#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// For a `show` hook: the strips have the machine's first wild, and the others follow it in the order of the side bet's levels.
void ShowLevelWilds(const Spin& spin, Face& face);

// Where all faces have one plain wild, and only the client shows it with the level's multiplier:

// For a `settle` hook: multiplies the wins in which it takes part, each once, however many of it they have.
void MultiplyWinsOfLevelWild(Spin& spin, std::string_view wild);
// For a `worth` hook: the wins of a face with that multiplier.
std::int64_t WorthWithLevelWild(const Spin& spin, const Face& face, std::string_view wild);
// For a `describe` hook: the record names it as the reels show it, "IM_Wild{0}X".
void NameLevelWild(Spin& spin, std::string_view wild, std::string_view shownAs);
// The number by which the level multiplies.
int LevelMultiplier(const Spin& spin);

}
