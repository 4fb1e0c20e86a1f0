#pragma once
#include "backend/persistence/Player.h"
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// Whether the request may still run. False if the player has restarted the game on the same device since he sent it, and the backend has
// already heard from the restarted game.
bool AcceptLaunch(Player& player, const HttpRequest& request);
// The id of the latest request's launch, which is one run of the game, from its start to its end, on one device. Empty if the request named
// none.
const std::string& LatestLaunch(Player& player);

}
