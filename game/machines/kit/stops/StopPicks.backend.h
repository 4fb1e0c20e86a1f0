#pragma once
#include "backend/slots/Spin.h"

#include <array>

// Stops: cells that the player picks before the respins, on which a symbol pays more. They are forgotten after the last respin.
namespace Com::Velquor::Server::StopPicks {

// Before the reels turn (hook `prepare`): takes the `count` cells that the player has picked from the request of the first respin. Picks
// random ones if the request has none, as in a simulation. A step with "own": "stops" lands a symbol on each of them.
void Take(Spin& spin, int count);
// When the wins are known (hook `settle`): after the last respin, multiplies the values of the symbols on the stops by `factor`. If there
// is a symbol on every stop, multiplies all symbols. Returns the stops as texts, for the main grid and for a second one.
std::array<std::string, 2> Settle(Spin& spin, int factor);

}
