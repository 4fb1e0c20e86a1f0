#pragma once
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Makes the game fetch the player's data soon after that time, if he is in the lobby. The event OnStateUpdate then tells all views of what
// is new. Call this if a view shows something that begins or ends at that time, also repeatedly. Full hours needn't be passed, as the game
// fetches after each of them anyway.
void FetchAfter(DateTime end);

// Whether the game is now fetching the player's data, because of FetchAfter or for another reason.
bool IsFetching();

}
