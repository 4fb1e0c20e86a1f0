#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Ends a feature after its last spin. If that spin has won nothing, waits for a moment first, so that the player sees it before the last
// message covers the reels.
void EndAfterALook(BaseSlotsMachineView& machine, const Delegate<void()>& endFeature);

}
