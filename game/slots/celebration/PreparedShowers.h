#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct SlotsConfigVO;

// Builds the coin showers that wins at this machine bring, which would hold up the frame in which the first of each starts.
void PrepareShowers(const SlotsConfigVO& machine);

}
