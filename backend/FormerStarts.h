#pragma once
#include "backend/persistence/Player.h"
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// Whether the device that has sent this has started the game anew since, and has called. His other devices go on.
bool IsFromFormerStart(Player& player, const HttpRequest& request);

}
