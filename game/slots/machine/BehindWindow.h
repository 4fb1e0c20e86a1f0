#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotGameUISequenceView;
class BaseSlotsMachineView;

// Whether a window lies over the machine. What spins by itself waits until the player can see it. A battle's clock doesn't.
bool IsBehindWindow(const BaseSlotsMachineView& machine);
// Until then a message would lie over the window, and go before that does.
void StartInSight(Ref<BaseSlotsMachineView> machine, Ref<BaseSlotGameUISequenceView> sequence, std::int64_t number);

}
