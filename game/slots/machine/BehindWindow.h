#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Whether a window lies over the machine. What spins by itself waits until the player can see it. A battle's clock doesn't.
bool IsBehindWindow(const BaseSlotsMachineView& machine);

}
