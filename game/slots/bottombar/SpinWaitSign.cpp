#include "game/slots/bottombar/SpinWaitSign.h"

#include "engine/animation/Animator.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

namespace Com::Velquor::Corvane {

COMPONENT(SpinWaitSign)

void SpinWaitSign::OnComponentReady() {
    GameEngine::AddEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess, {this, &SpinWaitSign::OnSpinRequested});
    GameEngine::AddEventListener(SlotsControllerEvent::OnSpinAnswered, {this, &SpinWaitSign::OnWaitOver});
    GameEngine::AddEventListener(Backend::BackendGatewayErrorHandler::OnBlockGameEvent, {this, &SpinWaitSign::OnWaitOver});
}

void SpinWaitSign::OnSpinRequested() { OwnerSceneObject().Get<Animator>()->SetBool("IsWaiting", true); }
void SpinWaitSign::OnWaitOver() { OwnerSceneObject().Get<Animator>()->SetBool("IsWaiting", false); }

}
