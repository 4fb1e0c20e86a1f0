#pragma once
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Call this if a view shows something that begins or ends at that time. Soon after it, if the player is in the lobby, the game fetches his
// data, and the event OnStateUpdate tells all views of what is new. The same time may be passed repeatedly. Full hours needn't be passed,
// as the game fetches after each of them anyway.
void FetchAfter(DateTime end);

// Whether the game is now fetching the player's data because of FetchAfter.
bool IsFetching();

}
