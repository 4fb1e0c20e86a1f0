#pragma once
#include "engine/net/Http.h"
#include "framework/services/gateway/GameLaunchRecords.h"

// Gives each start of the game an id, also if the game restarts itself. By these ids, the backend knows and refuses a request of an earlier
// start that arrives late.
namespace Com::Velquor::Pelmont::GameLaunches {

void Begin();
// The header with the ids of this start of the game and of a few earlier ones. Every request that may change the player's data needs it, so
// that the backend can refuse a request of an earlier start that comes late.
HttpHeader Header();

}
