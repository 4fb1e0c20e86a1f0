#pragma once
#include "engine/core/values/DateTime.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Makes the game fetch the player's data soon after `end`, if he is in the lobby. Call this if a view shows something that begins or ends
// then. The event OnStateUpdate tells the view when the new data are there. A second call with the same time changes nothing.
void FetchAfter(DateTime end);

// Whether the game is now fetching the player's data, because of FetchAfter or for another reason.
bool IsFetching();

}
