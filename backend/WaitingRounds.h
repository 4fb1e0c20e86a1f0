#pragma once
#include "backend/persistence/Player.h"

// A round waits for the player until one of his devices resumes it or gives it up. The requests for that don't name it. So a device that
// hasn't heard of it, or of what another one has played since, may not send them: it would end it unawares.
namespace Com::Velquor::Server {

// The calling device hears of it. `game` tells his waiting rounds apart, and the token changes as one is played on.
void TellOfRound(Player& player, std::string_view game, std::int64_t token);
bool KnowsOfRound(Player& player, std::string_view game, std::int64_t token);

}
