#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A spin, which has extra windows only in the free game.
struct PepperFiestaSlotDataSTO : WithBoughtTimes<WindowsSlotDataSTO> {
    // Both are those after this spin, and the windows include the main one.
    int CurrentChiliCount = 0, CurrentWindowCount = 0;

    FIELDS(PepperFiestaSlotDataSTO, WithBoughtTimes<WindowsSlotDataSTO>, CurrentChiliCount, CurrentWindowCount)
};

}
