#pragma once
#include "backend/persistence/Player.h"
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// Returns false if the player has restarted the game on the same device after sending this request, and the new run has already sent one:
// the old one then comes too late.
bool AcceptLaunch(Player& player, const HttpRequest& request);
// The id of the latest request's launch, which is one run of the game, from its start to its end, on one device. Empty if the request named
// none.
const std::string& LatestLaunch(Player& player);

}
