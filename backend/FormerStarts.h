#pragma once
#include "backend/persistence/Player.h"
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// Whether the device that has sent this has started the game anew since, and has called. His other devices go on.
bool IsFromFormerStart(Player& player, const HttpRequest& request);
// The start of the game that has called last, which tells the player's devices apart. Empty for a caller that names none.
const std::string& LatestStart(Player& player);

}
