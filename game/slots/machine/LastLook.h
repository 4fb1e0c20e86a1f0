#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Ends a feature at once after a win, as that has been shown by now. Else it waits for a moment under a hold, so that the last spin can be
// read before the message covers it.
void EndAfterALook(BaseSlotsMachineView& machine, const Delegate<void()>& endFeature);

}
