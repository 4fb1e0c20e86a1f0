#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The reply to a spin. Only the free game has extra windows.
struct PepperFiestaSlotDataSTO : WithBoughtTimes<WindowsSlotDataSTO> {
    // How many chili symbols the free game has collected after this spin, and how many windows are then open, including the main one.
    int CurrentChiliCount = 0, CurrentWindowCount = 0;

    FIELDS(PepperFiestaSlotDataSTO, WithBoughtTimes<WindowsSlotDataSTO>, CurrentChiliCount, CurrentWindowCount)
};

}
