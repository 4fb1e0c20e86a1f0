#include "game/slots/respins/RespinLogicControllers.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

template <class Mode> void RespinLogic<Mode>::OnCreated() {
    Mode::OnCreated();
    respinSymbolVo = GameEngine::GetVO<SlotSymbolVO>(RespinSymbolId());
}

template <class Mode> int RespinLogic<Mode>::FixedRespinSymbolIndex(const List<Ptr<BaseSlotSymbol>>& strip) const {
    return strip.FindIndex([&](const auto& symbol) { return symbol->Id() == respinSymbolVo->Id; });
}

template <class Mode> bool RespinLogic<Mode>::PopulateNewSpinIndices(const List<int>& indices) {
    const auto data = CurrentRespinData();
    if (!data || !data->IsRespin) return Mode::PopulateNewSpinIndices(indices);

    const int columns = this->SlotsConfigVO()->ReelsVOs().Count(), rows = FixedNumberOfRows();
    this->currentSpinIndices = List<List<int>>::Filled(columns, {});
    for (int row = 0; row < rows; ++row) {
        List<int> across;
        for (int col = 0; col < columns; ++col) {
            across.Add(indices.At(col * rows + row));
            this->currentSpinIndices[col].Add(this->GetIndexWithSanity(across, col));
        }
    }
    return true;
}

template <class Mode> Ptr<BaseSlotSymbol> RespinLogic<Mode>::GetCurrentResultSymbol(int col, int row, bool forScatters) const {
    const auto data = CurrentRespinData();
    if (data && data->HeldCells().Contains(Cell{col, row})) return this->GetSlotSymbolFromSymbolVO(respinSymbolVo);
    return Mode::GetCurrentResultSymbol(col, row, forScatters);
}

template <class Mode> bool RespinLogic<Mode>::IsRespinSymbol(int col, int row) const {
    const Ptr<BaseSlotSymbol> symbol = this->HasValidCurrentSpinIndices() ? GetCurrentResultSymbol(col, row) : nullptr;
    return symbol && symbol->Id() == respinSymbolVo->Id;
}

template class RespinLogic<BaseGameLogicController>;
template class RespinLogic<BaseFreeGameLogicController>;

}
