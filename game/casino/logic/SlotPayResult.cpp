#include "game/casino/logic/SlotPayResult.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/RowNamed.h"
#include "game/casino/logic/BaseSlotsLogicController.h"

namespace Com::Velquor::Corvane {

SlotPayResult::SlotPayResult(const SlotPayResultInfo& info, const BaseSlotsLogicController& controller)
    : FinalPay(info.FinalPay), ScatterSymbolId(info.ScatterSymbolId), ScatterPositions(info.ScatterPositions),
      WaysPositions(info.WaysPositions), PayEntryVO(RowNamed<SlotsPayTableEntryVO>(info.PayEntryVOId)),
      LineVO(RowNamed<SlotLineVO>(info.LineVOId)), MatchCount(info.MatchCount),
      WinningScatterSymbolVo(RowNamed<SlotSymbolVO>(info.ScatterSymbolId)),
      WinningTagSymbolVo(RowNamed<SlotSymbolVO>(info.WinningTagSymbolVoId)) {
    for (const std::string& id : info.WinningSymbolsIds) WinningSymbols.Add(controller.GetSlotSymbolFromSymbolVOId(id));

    const std::string& positions = ScatterPositions.empty() ? WaysPositions : ScatterPositions;
    if (!Rules::CellText::TryRead(positions)) GameEngine::LogError("The positions [{0}] of a win cannot be read", positions);
    for (const Cell cell : Rules::CellText::Read(positions)) ScatterPositionsDic.Ensure(cell.col).Add(cell.row);
}

std::string SlotPayResult::WinningSymbolsIDsString() const {
    std::string ids;
    for (const Ptr<BaseSlotSymbol>& symbol : WinningSymbols)
        if (symbol) ids += symbol->Id() + " ";
    return ids;
}

}
