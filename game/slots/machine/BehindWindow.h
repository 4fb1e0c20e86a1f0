#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Whether a window lies over the machine, so that spins which start by themselves must wait. Always false in a battle, whose clock doesn't
// wait.
bool IsBehindWindow(const BaseSlotsMachineView& machine);
// Calls `show` as soon as no window lies over the machine, perhaps at once. For messages, which would otherwise lie over that window.
void WhenInSight(Ref<BaseSlotsMachineView> machine, Delegate<void()> show);

}
