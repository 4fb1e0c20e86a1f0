#pragma once
#include "backend/slots/Spin.h"

// A free game whose mode the player chooses.
namespace Com::Velquor::Server::FreeGameModes {

// For a free spin, before the reels turn (hook `prepare`): returns the mode that the player has chosen, as an index of `spins`, which lists
// how many free spins each mode has. The first free spin stores the mode in `kept`. A mode with fewer spins than the first one wins more in
// each, so that all are worth the same.
int Play(Spin& spin, int& kept, const List<int>& spins);

}
