#pragma once
#include "backend/slots/Spin.h"

#include <array>

// The stops that the player has picked before the respins, where a symbol pays more. They last as long as their respins.
namespace Com::Velquor::Server::StopPicks {

// In `prepare`: takes them from the request of the first respin. Without any, as in a simulation, they are drawn. An outcome whose step has
// "own": "stops" lands a symbol on each.
void Take(Spin& spin, int count);
// In `settle`: at the end multiplies the symbols on the stops; when all stops have one, every symbol. Answers the stops of a respin, for
// the main grid and for a second one.
std::array<std::string, 2> Settle(Spin& spin, int factor);

}
