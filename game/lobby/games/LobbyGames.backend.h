#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// The names in CasinoGamesEnum of the machines that the player's level has unlocked, in the order of the lobby.
List<std::string> OpenGames(Call& call);

}
