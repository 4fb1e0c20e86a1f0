#pragma once
#include "backend/persistence/Player.h"
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// Remembers from which launch of the game the request comes. Returns false if the player has launched the game again on the same device and
// that launch has already sent something: then the request comes too late. His other devices don't matter.
bool AcceptLaunch(Player& player, const HttpRequest& request);
// The id of the latest request's launch, which is one run of the game, from its start to its end, on one device. Empty if the request named
// none.
const std::string& LatestLaunch(Player& player);

}
