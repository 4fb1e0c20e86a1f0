#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// The amount leaves its place while the veil falls, and where it arrives `tell` opens the message that tells it.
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
