#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Spin;

// Adds a line to what the command "why" prints about the player's latest spins and purchases.
void LogPlay(Call& call, const std::string& text);
// Logs a booked spin or purchase. `outcome` is the outcome that it comes from; a respin that was left to chance has none.
void LogSpin(Call& call, const Spin& spin, const std::string& outcome);

}
