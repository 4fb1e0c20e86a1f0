#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Spin;

// Adds a line to what the command "why" prints about the player's latest spins and purchases.
void LogPlay(Call& call, const std::string& text);
// Logs a spin or purchase, with its cost and wins. `outcome` is the name of its outcome; empty for a respin that no outcome has planned.
void LogSpin(Call& call, const Spin& spin, const std::string& outcome);

}
