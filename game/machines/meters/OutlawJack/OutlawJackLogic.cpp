#include "game/machines/meters/OutlawJack/OutlawJackLogic.h"

#include "game/casino/registry/Machine.h"
#include "game/machines/meters/OutlawJack/OutlawJackSettings.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::OutlawJack {

MACHINE(OutlawJack, OutlawJackBaseGameLogicController, BaseFreeGameLogicController)

void OutlawJackBaseGameLogicController::RefreshCurrentState() {
    const auto data = Newest<OutlawJackSlotDataSTO>();
    if (data) currentState = PerBet::Find(data->StateMap.OJState, *this);
    else ClearState();
}

bool OutlawJackBaseGameLogicController::AreBlownCellsOpen() const {
    const auto data = Data<OutlawJackSlotDataSTO>();
    return data && data->IsHyperSpin && data->BetMultiplier == PendingPlayerBetMultiplier();
}

bool OutlawJackBaseGameLogicController::IsLockedSymbol(Cell cell) const {
    return cell.row < OutlawJackExpansionStateEntry::CoveredRows && currentState->GetExpansionInfo(cell) &&
           (!AreBlownCellsOpen() || currentState->RemainingHits(cell) > 0);
}

void OutlawJackBaseGameLogicController::OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) {
    BaseGameLogicController::OnNewGameReady(slotData);
    RefreshCurrentState();
}

void OutlawJackBaseGameLogicController::OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData,
                                                             const Ptr<SlotReelSetVO>& presetReelSetVO) {
    RefreshCurrentState();
    BaseGameLogicController::OnSpinResultReceived(spinData, presetReelSetVO);
}

SlotPayResults OutlawJackBaseGameLogicController::ProcessResult() {
    RefreshCurrentState();
    return BaseGameLogicController::ProcessResult();
}

std::string OutlawJackBaseGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<OutlawJackSlotDataSTO>();
    if (!data || !data->IsHyperSpin) return BaseGameLogicController::ExtraAnalyticsParam();
    std::string hits;
    for (const OutlawJackExpansionInfo& box : currentState->OJExpansionInfo) hits += ToText(box.RemainingHits) + ",";
    return hits;
}

void OutlawJackBaseGameLogicController::Replace(Shown& shown) const {
    if (shown.IsDrawn() || !IsLockedSymbol({shown.Col(), shown.Row()})) return;
    if (IsScatterSymbol(GameEngine::GetVO<SlotSymbolVO>(shown.Id()))) shown.As(GameSettings().OutlawJackExpansionSymbolId());
}

}
