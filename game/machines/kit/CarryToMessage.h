#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Darkens the machine while `amount` flies to the middle of the screen, and then calls `tell`, which must open the message with this
// amount.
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
