#pragma once
#include "backend/slots/Spin.h"

// A free game whose mode the player chooses.
namespace Com::Velquor::Server::FreeGameModes {

// Call it for a free spin, before the reels turn (hook `prepare`). Returns the chosen mode, an index of `spins`, which lists how many free
// spins each mode has. The first free spin stores the mode in `kept` for the whole game. Outcomes are written for the first mode. If a mode
// has fewer spins, each of them wins accordingly more, so that all modes are worth the same. A multiplier that was bought with the game
// multiplies the wins, too.
int Play(Spin& spin, int& kept, const List<int>& spins);

}
