#include "framework/ui/animation/OnPointerTrigger.h"
#include "engine/platform/Input.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(OnPointerTrigger)
COMPONENT(OnClickHoldTrigger)

void OnClickHoldTrigger::AddOnHoldListener(int holdDurationMS, Delegate<void()> callback) {
    listener = std::move(callback);
    holdDuration = float(holdDurationMS) / 1000;
}

void OnClickHoldTrigger::OnPointerDown(const PointerEvent&) {
    if (!listener) return;
    timeSinceHold = 0;
    GameEngine::AddOnUpdateListener({this, &OnClickHoldTrigger::OnFrame});
}

void OnClickHoldTrigger::OnFrame(float seconds) {
    if (!listener) return;
    timeSinceHold += seconds;
    if (timeSinceHold < holdDuration) return;
    StopTiming();
    if (Pointer::ControlAt(Input::PointerPosition()) == &OwnerSceneObject()) listener();
}

void OnClickHoldTrigger::StopTiming() { GameEngine::RemoveOnUpdateListener({this, &OnClickHoldTrigger::OnFrame}); }

}
