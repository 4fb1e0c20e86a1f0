#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Lowers the `StageVeil` while `amount` flies to the middle of the screen. There `tell` must open the message that shows this amount.
inline void CarryToMessage(BaseSlotsMachineView& machine, Label& amount, Delegate<void()> tell) {
    constexpr float FlightSeconds = 0.5f;
    const Ref<StageVeil> veil = StageVeil::Of(machine);
    if (!veil) return tell();
    veil->FallFor(&machine);
    veil->Gather(amount);
    veil->FlyToMessage(FlightSeconds);
    CallAfter(FlightSeconds, {&machine, [=, view = Ref(&machine)] {
                                  tell();
                                  veil->LetGo(*view);
                              }});
}

}
