#pragma once
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// For whatever shows the player something that ends then, or begins. Soon afterwards, if he is in the lobby, the game asks for what has
// come in its place, each game at a moment of its own, and "OnStateUpdate" tells all views. The same end may be said again and again, and a
// full hour need not be said.
void FetchAfter(DateTime end);

// Whether the latest fetch is still under way.
bool IsFetching();

}
