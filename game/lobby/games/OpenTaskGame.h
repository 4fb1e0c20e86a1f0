#pragma once
#include "game/CasinoGameLoadEnum.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// Takes the player to the machine that a task names, at its smallest bet. If the lobby doesn't have that game, logs an error and returns
// false.
bool OpenTaskGame(CasinoGamesEnum game, CasinoGameLoadSource source);

}
