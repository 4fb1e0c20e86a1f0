#pragma once
#include "engine/net/Http.h"
#include "framework/services/gateway/GameLaunchRecords.h"

// Gives each launch of the game an id, also when the game restarts itself. The device remembers the latest.
namespace Com::Velquor::Pelmont::GameLaunches {

void Begin();
// The header for every request that may change the player's data.
HttpHeader Header();

}
