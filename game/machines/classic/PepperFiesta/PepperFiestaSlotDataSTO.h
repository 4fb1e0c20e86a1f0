#pragma once
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A spin, which has extra windows only in the free game.
struct PepperFiestaSlotDataSTO : WindowsSlotDataSTO {
    // Both as they are after this spin; the windows with the main one.
    int CurrentChiliCount = 0, CurrentWindowCount = 0;
    int HyperBonusMultiplier = 0;

    FIELDS(PepperFiestaSlotDataSTO, WindowsSlotDataSTO, CurrentChiliCount, CurrentWindowCount, HyperBonusMultiplier)
};

}
