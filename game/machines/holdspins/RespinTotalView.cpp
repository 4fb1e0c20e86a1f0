#include "game/machines/holdspins/RespinTotalView.h"

#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/machine/BehindWindow.h"

namespace Com::Velquor::Corvane {

COMPONENT(RespinTotalView)

void RespinTotalView::OnComponentReady() {
    Base::OnComponentReady();
    GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &RespinTotalView::OnSpinStarted});
}

void RespinTotalView::Tell(BaseSlotsMachineView& machine, const std::string& words, std::int64_t won) {
    isTelling = true;
    spoils->OwnerSceneObject().SetActive(true);
    spoils->Tell(&machine, won);
    WhenInSight(&machine, {this, [=, this, trigger = spoils->HasPraise() ? "Praise" : "Tell"] {
                               if (isTelling) Show(words, trigger);
                           }});
}

void RespinTotalView::WhenRead(BaseSlotsMachineView& machine, const Delegate<void()>& goOn) {
    WhenInSight(&machine, {this, [=, this] { CallAfter(spoils->HasPraise() ? 3.2 : 2, goOn); }});
}

void RespinTotalView::LetAutoSpinsWait(BaseSlotsMachineView& machine) {
    if (machine.IsAutoSpin()) WhenRead(machine, machine.Hold("the respins' sum", {}));
}

// Hides the sum if the player spins before he has read it.
void RespinTotalView::OnSpinStarted() {
    if (std::exchange(isTelling, false)) animator->SetTrigger("Leave");
}

}
