#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// The symbols of class `View` that the reels have stopped on, reel by reel and each from the top.
template <class View = BaseReelSymbolComponent> List<Ref<View>> ResultSymbols(const ReelViews& reels) {
    List<Ref<View>> views;
    for (const Ref<BaseReelView>& reel : reels)
        for (const Ref<BaseReelSymbolComponent>& symbol : reel->CurrentResultSymbols())
            if (const Ref<View> view = Cast<View>(symbol)) views.Add(view);
    return views;
}

inline SymbolViews ResultScatters(const ReelViews& reels) {
    return ResultSymbols(reels).Where([](const Ref<BaseReelSymbolComponent>& symbol) { return symbol->IsScatterSymbol(); });
}

inline void TriggerScatterAnimationIfApplicable(const BaseSlotsMachineView& machine, const ReelViews& reels) {
    if (!machine.IsFreeGameTriggered() && !machine.IsExtraSpinsAwarded()) return;
    for (const auto& scatter : ResultScatters(reels)) scatter->ToggleAnimation(true);
}

}
