#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Call it after a change of the machine's reels, which may come in mid-spin: the new ones go on turning in place of those before.
inline void CarrySpinOver(const BaseSlotsMachineView& machine, const ReelViews& before) {
    if (!before.Any([](const Ref<IReelView>& reel) { return reel->IsSpinning(); })) return;
    for (int col = 0; col < machine.Reels().Count(); ++col) {
        const Ref<IReelView> reel = machine.Reels()[col], old = before.At(col);
        if (reel->IsSpinning()) continue;
        if (old && old->IsSpinning()) reel->TakeOver(*old);
        else reel->Spin();
    }
}

// Stops the reels that have left. They may come back in mid-spin as well, which must not show the lights of their last win.
inline void RestFormerReels(const BaseSlotsMachineView& machine, const ReelViews& before) {
    for (const auto& reel : before) {
        if (machine.Reels().Contains(reel)) continue;
        reel->CancelSpin();
        reel->ClearAllSymbolsHighlights();
        reel->ToggleAllSymbolsAnimations(false);
    }
}

}
