#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct SlotsConfigVO;

// Prepares the coin showers that this machine may show, so that none holds up the frame in which it first starts.
void PrepareShowers(const SlotsConfigVO& machine);

}
