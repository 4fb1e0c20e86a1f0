#include "game/slots/bottombar/SpinWaitSign.h"

#include "engine/animation/Animator.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

namespace Com::Velquor::Corvane {

COMPONENT(SpinWaitSign)

void SpinWaitSign::Listen(bool isOn) {
    ToggleListener(isOn, SlotsControllerEvent::OnStartSpinRequestSuccess, {this, &SpinWaitSign::OnSpinRequested});
    ToggleListener(isOn, SlotsControllerEvent::OnSpinAnswered, {this, &SpinWaitSign::OnWaitOver});
    ToggleListener(isOn, Backend::BackendGatewayErrorHandler::OnBlockGameEvent, {this, &SpinWaitSign::OnWaitOver});
}

void SpinWaitSign::OnSpinRequested() { OwnerSceneObject().Get<Animator>()->SetBool("IsWaiting", true); }
void SpinWaitSign::OnWaitOver() { OwnerSceneObject().Get<Animator>()->SetBool("IsWaiting", false); }

}
