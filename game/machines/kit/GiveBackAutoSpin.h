#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Before a respin that takes no auto spin: every spin's start counts one off. Endless auto spins stay endless.
inline void GiveBackAutoSpin(BaseSlotsMachineView& machine) {
    machine.SetNumberOfAutoSpins(Saturate::ToInt(machine.NumberOfAutoSpins() + std::int64_t(1)));
}

}
