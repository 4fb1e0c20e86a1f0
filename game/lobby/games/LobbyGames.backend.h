#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// The machines that the calling player's level lets him open, by their names in CasinoGamesEnum and in the lobby's order.
List<std::string> OpenGames(Call& call);

}
