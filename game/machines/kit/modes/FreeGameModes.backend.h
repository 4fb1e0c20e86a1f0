#pragma once
#include "backend/slots/Spin.h"

// A free game whose mode the player chooses.
namespace Com::Velquor::Server::FreeGameModes {

// In `prepare`, for a free spin: answers the mode, which has so many `spins`. The first free spin settles it for the whole game, in `kept`.
// Outcomes are written for the first mode; one with fewer spins wins that much more with each, so no choice is a bad one. Where the game
// was bought with a multiplier, it wins that many times as much.
int Play(Spin& spin, int& kept, const List<int>& spins);

}
