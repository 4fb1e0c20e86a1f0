#pragma once
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Call this when a feature's last message closes: its total stays on the screen until the base game is back.
inline void KeepTotal(const BaseSlotsMachineView& machine, Label& total) {
    if (const auto veil = StageVeil::Of(machine); veil && total.IsActiveAndEnabled()) veil->Keep(total);
}

}
