#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Lets the machine's new reels go on spinning if the reels `before` were spinning. Call it after the machine has switched to another set of
// reels.
inline void CarrySpinOver(const BaseSlotsMachineView& machine, const ReelViews& before) {
    if (!before.Any([](const Ref<BaseReelView>& reel) { return reel->IsSpinning(); })) return;
    for (int col = 0; col < machine.Reels().Count(); ++col) {
        const Ref<BaseReelView> reel = machine.Reels()[col], old = before.At(col);
        if (reel->IsSpinning()) continue;
        if (old && old->IsSpinning()) reel->TakeOver(*old);
        else reel->Spin();
    }
}

// Stops the reels of `before` that the machine no longer uses, and ends the highlights of their last win.
inline void RestFormerReels(const BaseSlotsMachineView& machine, const ReelViews& before) {
    for (const auto& reel : before) {
        if (machine.Reels().Contains(reel)) continue;
        reel->CancelSpin();
        reel->ClearAllSymbolsHighlights();
        reel->ToggleAllSymbolsAnimations(false);
    }
}

}
