#pragma once
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A spin of both windows, the bottom and the top one. `TotalWildSymbol` counts the wilds in both.
struct EmberTripleMaxSlotDataSTO : WindowsSlotDataSTO {
    int TotalWildSymbol = 0;

    FIELDS(EmberTripleMaxSlotDataSTO, WindowsSlotDataSTO, TotalWildSymbol)
};

}
