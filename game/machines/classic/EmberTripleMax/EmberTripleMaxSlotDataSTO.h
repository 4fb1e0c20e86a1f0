#pragma once
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A spin of the bottom and the top machine.
struct EmberTripleMaxSlotDataSTO : WindowsSlotDataSTO {
    int TotalWildSymbol = 0;

    FIELDS(EmberTripleMaxSlotDataSTO, WindowsSlotDataSTO, TotalWildSymbol)
};

}
