#pragma once
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// For a feature's last message as it goes: its total shines on until the base game is back.
inline void KeepTotal(const BaseSlotsMachineView& machine, Label& total) {
    if (const auto veil = StageVeil::Of(machine); veil && total.IsActiveAndEnabled()) veil->Keep(total);
}

}
