#pragma once
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Call this with the time at which something that the player sees ends or begins. Soon afterwards, if he is in the lobby, the game fetches
// what has come in its place, each game at a moment of its own, and "OnStateUpdate" tells all views. The same end may be given again, and a
// full hour need not be given.
void FetchAfter(DateTime end);

// Whether the latest fetch is still under way.
bool IsFetching();

}
