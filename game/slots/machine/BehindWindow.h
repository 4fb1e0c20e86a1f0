#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Whether a window lies over the machine. What spins by itself waits until the player can see it. A battle's clock doesn't.
bool IsBehindWindow(const BaseSlotsMachineView& machine);
// Calls `show` as soon as no window does, which may be at once. Before, it would lie over the window, and go before that does.
void WhenInSight(Ref<BaseSlotsMachineView> machine, Delegate<void()> show);

}
