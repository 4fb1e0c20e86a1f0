#pragma once
#include "backend/persistence/Player.h"
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// Notes which launch of the game has sent this. False if the game has been launched anew on that device since, and has called: then the
// request comes too late. The player's other devices go on.
bool AcceptLaunch(Player& player, const HttpRequest& request);
// The launch that has called last, which tells the player's devices apart. Empty for a caller that names none.
const std::string& LatestLaunch(Player& player);

}
