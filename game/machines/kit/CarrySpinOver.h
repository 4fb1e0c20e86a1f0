#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// After a change of the machine's reels, which may come in mid-spin: those that have joined turn too, and those that have left rest. They
// may come back in mid-spin as well, which must not show the lights of their last win.
inline void CarrySpinOver(const BaseSlotsMachineView& machine, const ReelViews& before) {
    const bool isTurning = before.Any([](const Ref<IReelView>& reel) { return reel->IsSpinning(); });
    for (const auto& reel : before) {
        if (machine.Reels().Contains(reel)) continue;
        reel->CancelSpin();
        reel->ClearAllSymbolsHighlights();
        reel->ToggleAllSymbolsAnimations(false);
    }
    for (const auto& reel : machine.Reels())
        if (isTurning && !reel->IsSpinning()) reel->Spin(), reel->SetIsPaused(machine.IsSpinPaused());
}

}
