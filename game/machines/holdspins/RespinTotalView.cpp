#include "game/machines/holdspins/RespinTotalView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"

namespace Com::Velquor::Corvane {

COMPONENT(RespinTotalView)

void RespinTotalView::OnComponentReady() {
    Base::OnComponentReady();
    GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &RespinTotalView::OnSpinStarted});
}

void RespinTotalView::OnComponentDestroyed() {
    GameEngine::RemoveEventListener(SlotsViewEvent::OnSpinStarted, {this, &RespinTotalView::OnSpinStarted});
    Base::OnComponentDestroyed();
}

void RespinTotalView::LetAutoSpinsWait(BaseSlotsMachineView& machine) {
    if (machine.IsAutoSpin()) CallAfter(ReadSeconds, machine.Hold("the respins' sum", {}));
}

void RespinTotalView::Show(const std::string& words, const char* trigger) {
    isTelling = std::string_view(trigger) == "Tell";
    text->SetText(words);
    animator->SetTrigger(trigger);
}

// The player may spin before he has read it.
void RespinTotalView::OnSpinStarted() {
    if (std::exchange(isTelling, false)) animator->SetTrigger("Leave");
}

}
