#pragma once
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Keeps a feature's total win on the screen until the base game is back. Call it when the feature's last message closes.
inline void KeepTotal(const BaseSlotsMachineView& machine, Label& total) {
    if (const auto veil = StageVeil::Of(machine); veil && total.IsActiveAndEnabled()) veil->Keep(total);
}

}
