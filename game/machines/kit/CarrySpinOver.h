#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// For a machine that has just switched to another set of reels. If the reels `before` were spinning, the new ones spin on in their place.
inline void CarrySpinOver(const BaseSlotsMachineView& machine, const ReelViews& before) {
    if (!before.Any([](const Ref<IReelView>& reel) { return reel->IsSpinning(); })) return;
    for (int col = 0; col < machine.Reels().Count(); ++col) {
        const Ref<IReelView> reel = machine.Reels()[col], old = before.At(col);
        if (reel->IsSpinning()) continue;
        if (old && old->IsSpinning()) reel->TakeOver(*old);
        else reel->Spin();
    }
}

// Stops those reels of `before` that the machine no longer uses, and ends the highlights of their last win, which would still be there if
// they came back during a spin.
inline void RestFormerReels(const BaseSlotsMachineView& machine, const ReelViews& before) {
    for (const auto& reel : before) {
        if (machine.Reels().Contains(reel)) continue;
        reel->CancelSpin();
        reel->ClearAllSymbolsHighlights();
        reel->ToggleAllSymbolsAnimations(false);
    }
}

}
