#pragma once
#include "engine/net/Http.h"
#include "framework/services/gateway/GameStartRecords.h"

// Gives each start of the game an id, also when the game restarts itself. The device remembers the latest.
namespace Com::Velquor::Pelmont::GameStarts {

void Begin();
// For whatever changes the player.
HttpHeader Header();

}
