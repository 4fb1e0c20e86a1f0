#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Spin;

// What the command "why" knows of a player's latest play: what the backend has done for him, and when.
void LogPlay(Call& call, const std::string& text);
// A spin or purchase that is booked, and the outcome that it comes from; a plain respin has none.
void LogSpin(Call& call, const Spin& spin, const std::string& outcome);

}
