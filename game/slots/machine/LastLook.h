#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// A feature's last spin can be read before the message covers it: without a win the end waits for a moment, under a hold. A win has been
// shown by now, and it comes at once.
void EndAfterALook(BaseSlotsMachineView& machine, const Delegate<void()>& endFeature);

}
