#include "game/casino/logic/SlotPayResult.h"

#include "framework/core/GameEngine.h"
#include "game/casino/logic/BaseSlotsLogicController.h"

namespace Com::Velquor::Corvane {

namespace {

template <class Row> Ptr<Row> RowIfNamed(const std::string& id) { return id.empty() ? nullptr : GameEngine::GetVO<Row>(id); }

}

SlotPayResult::SlotPayResult(const SlotPayResultInfo& info, const ISlotsLogicController& controller)
    : FinalPay(info.FinalPay), ScatterSymbolId(info.ScatterSymbolId), ScatterPositions(info.ScatterPositions),
      WaysPositions(info.WaysPositions), PayEntryVO(RowIfNamed<SlotsPayTableEntryVO>(info.PayEntryVOId)),
      LineVO(RowIfNamed<SlotLineVO>(info.LineVOId)), MatchCount(info.MatchCount),
      WinningScatterSymbolVo(RowIfNamed<SlotSymbolVO>(info.ScatterSymbolId)),
      WinningTagSymbolVo(RowIfNamed<SlotSymbolVO>(info.WinningTagSymbolVoId)) {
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
