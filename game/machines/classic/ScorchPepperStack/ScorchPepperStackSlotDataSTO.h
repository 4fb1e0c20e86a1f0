#pragma once
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin of the machine's four windows, which are sets of reels. All red and yellow sevens in them turn into the same seven,
// `SevenSymbolId`, so that they match.
struct ScorchPepperStackSlotDataSTO : WindowsSlotDataSTO {
    int JPType = 0; // the won jackpot: 3 for Mini, 4 for Major and 5 for Grand; 0 for none
    std::string SevenSymbolId;

    FIELDS(ScorchPepperStackSlotDataSTO, WindowsSlotDataSTO, JPType, SevenSymbolId)
};

}
