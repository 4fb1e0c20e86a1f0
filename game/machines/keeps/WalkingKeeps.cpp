#include "game/machines/keeps/WalkingKeeps.h"

namespace Com::Velquor::Corvane {

COMPONENT(WalkingKeepsReelView)
PLAIN_VIEW(WalkingKeepsResultsRenderer, WithExtraSpinSymbols<PlayOrKeepResultsRenderer>)

void WalkingKeepsReelView::Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                                    const ReelStrip& strip) {
    targetWildSymbolId = Cast<IWildCovers>(machine->ActiveController())->WildId();
    Base::Populate(number, row, std::move(machine), index, strip);
}

Ref<BaseReelSymbolComponent> WalkingKeepsReelView::GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) {
    const bool isWildOfStrip = !forSymbolSwap && symbolId.ends_with('X');
    return Base::GetViewFromThePool(isWildOfStrip ? targetWildSymbolId : symbolId, symbolIndex, forSymbolSwap);
}

SymbolViews WalkingKeepsMachineView::InTopRow(const SymbolViews& views) {
    return views.Where([](const Ref<BaseReelSymbolComponent>& view) { return view->ResultIndex() == 0; });
}

}
