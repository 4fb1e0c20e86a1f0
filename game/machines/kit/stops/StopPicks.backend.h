#pragma once
#include "backend/slots/Spin.h"

#include <array>

// Stops: cells that the player picks before the respins, on which a symbol pays more. They are forgotten after the last respin.
namespace Com::Velquor::Server::StopPicks {

// Before the reels turn (hook `prepare`): reads from the first respin's request which `count` cells the player has picked as stops. If it
// names none, as in a simulation, picks random ones. A step with "own": "stops" lands a symbol on each stop.
void Take(Spin& spin, int count);
// Call it when the wins are known (hook `settle`). After the last respin, multiplies the values of the symbols on the cells that the player
// has picked by `factor`. If there is a symbol on every picked cell, multiplies all symbols. Returns the picked cells as texts, for the
// main grid and for a second one.
std::array<std::string, 2> Settle(Spin& spin, int factor);

}
