#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A spin, which has extra windows only in the free game.
struct PepperFiestaSlotDataSTO : WithBoughtTimes<WindowsSlotDataSTO> {
    // How many chilis have been collected after this spin, and how many windows are open, including the main one.
    int CurrentChiliCount = 0, CurrentWindowCount = 0;

    FIELDS(PepperFiestaSlotDataSTO, WithBoughtTimes<WindowsSlotDataSTO>, CurrentChiliCount, CurrentWindowCount)
};

}
