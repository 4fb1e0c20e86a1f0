#pragma once
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin of four windows. All their red and yellow sevens become `SevenSymbolId`.
struct ScorchPepperStackSlotDataSTO : WindowsSlotDataSTO {
    int JPType = 0; // the jackpot's size: 3, 4 or 5
    std::string SevenSymbolId;

    FIELDS(ScorchPepperStackSlotDataSTO, WindowsSlotDataSTO, JPType, SevenSymbolId)
};

}
