#pragma once
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin of the machine's two windows, which are sets of reels. `TotalWildSymbol` counts the wilds in both.
struct EmberTripleMaxSlotDataSTO : WindowsSlotDataSTO {
    int TotalWildSymbol = 0;

    FIELDS(EmberTripleMaxSlotDataSTO, WindowsSlotDataSTO, TotalWildSymbol)
};

}
