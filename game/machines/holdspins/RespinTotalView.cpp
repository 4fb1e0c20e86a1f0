#include "game/machines/holdspins/RespinTotalView.h"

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

void RespinTotalView::Tell(BaseSlotsMachineView& machine, const std::string& words, std::int64_t won) {
    isTelling = true;
    spoils->OwnerSceneObject().SetActive(true);
    spoils->Tell(&machine, won);
    Show(words, spoils->HasPraise() ? "Praise" : "Tell");
}

void RespinTotalView::LetAutoSpinsWait(BaseSlotsMachineView& machine) const {
    if (machine.IsAutoSpin()) CallAfter(SecondsToRead(), machine.Hold("the respins' sum", {}));
}

// The player may spin before he has read it.
void RespinTotalView::OnSpinStarted() {
    if (std::exchange(isTelling, false)) animator->SetTrigger("Leave");
}

}
