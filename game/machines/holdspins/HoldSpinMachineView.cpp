#include "game/machines/holdspins/HoldSpinMachineView.h"

#include "game/hud/stats/PlayerStatsView.h"

namespace Com::Velquor::Corvane {

COMPONENT(HoldSpinSymbolView)
COMPONENT(HoldSpinCellView)

void HoldSpinMachineView::MatchSymbolsForRespin() {
    for (const auto& cell : grid.OwnCells()) {
        const Cell place = Grid::PlaceOf(*cell);
        if (const auto symbol = ActiveController()->GetCurrentResultSymbol(place.col, place.row)) cell->MatchSymbol(symbol->Id());
    }
}

void HoldSpinMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!IsRespin()) return Base::RecordSpinResultAnalytics(featureGameType);
    if (HasRespins() && !IsPlatinumWon()) return;
    RecordRespins();
}

void HoldSpinMachineView::StartRespinEndSequence() {
    if (CollectionTotalText() != respinCounterText) respinCounterContainer->SetActive(false);
    Base::StartRespinEndSequence();
}

void HoldSpinMachineView::CollectRespinWinnings() { StatsView()->AnimateCurrencyById(ActiveController()->CurrencyId(), 0.5f); }

void HoldSpinSymbolView::ToggleCollectAnimation(bool isEnabled) {
    if (!IsRespinSymbol()) return;
    Base::ToggleCollectAnimation(isEnabled);
    ToggleAnimation(false);
    ToggleImage(!isEnabled);
    collectAnimationContainer->SetActive(isEnabled);
}

void HoldSpinSymbolView::OnReturnedToPool() {
    ToggleCollectAnimation(false);
    Base::OnReturnedToPool();
}

void HoldSpinCellView::MatchSymbol(const std::string& symbolId) {
    const auto logic = ActiveController();
    const Ptr<BaseSlotSymbol> symbol = logic->GetSlotSymbolFromSymbolVOId(symbolId);
    const bool isOnStrip = RespinMachineView->RespinSet(col).Any([&](const auto& other) { return other->Id() == symbolId; });
    if (IsRespinSymbol()) Base::MatchSymbol(RespinMachineView->RespinLogicController()->RespinSymbolId());
    else if (isOnStrip || !symbol) Base::MatchSymbol(symbolId);
    else SetReelDisplayedSymbols(0, ReelStrip::Filled(NumberOfDisplayedSymbols() + BufferSize(), symbol));
}

}
