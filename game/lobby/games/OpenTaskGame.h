#pragma once
#include "game/CasinoGameLoadEnum.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// Takes the player to the machine that a task names, at its smallest bet. False, with an error, for a game that the lobby doesn't have.
bool OpenTaskGame(CasinoGamesEnum game, CasinoGameLoadSource source);

}
