/*
 * Keeps pots on a reel during the free game by laying covers over their rows. The positions come
 * from the reply as one text per window, with cells such as "2~0" for reel 2, row 0. New pots
 * stick when the reel has bounced, while a resumed game rebuilds them from the full map.
 */
#include "game/machines/classic/SwiftPotMaxStack/SwiftPotMaxStackReelView.h"

#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/classic/SwiftPotMaxStack/SwiftPotMaxStackSettings.h"
#include "game/machines/classic/SwiftPotMaxStack/SwiftPotMaxStackSlotDataSTO.h"
#include "game/machines/kit/DimmableSymbolView.h"
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane::SwiftPotMaxStack {

COMPONENT(SwiftPotMaxStackReelView)

void SwiftPotMaxStackReelView::PopulateSticky(bool isResume) {
    const auto data = OwnerMachineView()->Data<SwiftPotMaxStackSlotDataSTO>();
    // Old covers must go first, as the update skips rows that have one. A resume needs all pots so
    // far; otherwise only those of the latest spin are new.
    Covers().Release();
    UpdateStickySymbols(isResume ? data->StickyMap : data->NewStickyMap);
}

bool SwiftPotMaxStackReelView::UpdateStickySymbols(const List<std::string>& map) {
    const int window = Cast<WindowsMachineView>(OwnerMachineView())->ExtraWindows().WindowOf(*this);
    // Entry 0 belongs to the main window. A window without an entry uses that one too.
    const std::string locations = map.At(window - Windows::Main, map.At(0));
    const int before = Covers().Views().Count();
    for (int row = 0; row < NumberOfDisplayedSymbols(); ++row) {
        // A covered row keeps its pot, so a map that names it again neither adds a second cover
        // nor repeats the "Stick" animation.
        if (Covers().At(row) || !Text::Contains(locations, Format("{0}~{1}", ReelNumber(), row))) continue;
        const auto pot = Covers().Stick(row, GameSettings().SwiftPotMaxStackSwiftPotSymbolId());
        pot->OwnerSceneObject().Get<Animator>()->SetTrigger("Stick");
    }
    return Covers().Views().Count() > before;
}

// Sticks the new pots before it calls the base: after the last reel, the base starts the results, which need all pots.
void SwiftPotMaxStackReelView::OnBounceSequenceDone() {
    const BaseSlotsMachineView& machine = *OwnerMachineView();
    // Outside the free game nothing sticks, as the mode is tested first. The sound plays only if
    // this reel has gained a pot.
    if (machine.IsInFreeGame() && UpdateStickySymbols(machine.Data<SwiftPotMaxStackSlotDataSTO>()->NewStickyMap))
        AudioUtils::PlayAudioClip("SwiftPotMaxStackStickSound");
    Base::OnBounceSequenceDone();
}

void SwiftPotMaxStackReelView::ToggleReelSymbolsVisual(bool isDimmed) {
    for (const auto& view : CurrentDisplayedSymbolsList()) Cast<DimmableSymbolView>(view)->ToggleSymbolDimmer(isDimmed);
}

Ref<BaseReelSymbolComponent> SwiftPotMaxStackReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const auto view = Cast<DimmableSymbolView>(Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap));
    // A view from the pool may still be dimmed, or not, from an earlier use, so this sets the
    // dimmer both ways.
    if (view) view->ToggleSymbolDimmer(OwnerMachineView()->IsInFreeGame());
    return view;
}

}
