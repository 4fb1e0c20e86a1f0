#include "game/machines/respins/twin/TwinGridMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(TwinGridRespinCompleteSequence)

RespinCells TwinGridRespinCompleteSequence::CurrentIndependentReelsList() const {
    const auto isIn = [](int grid) { return [grid](const auto& cell) { return cell->ExtraGrid() == grid; }; };
    const RespinCells& all = RespinMachineView->IndependentReelsList();
    RespinCells cells = all.Where(isIn(0));
    cells.AddRange(all.Where(isIn(-1)));
    return cells;
}

bool TwinGridRespinCompleteSequence::IsMultiplied(const StopCellView& cell) const {
    return Cast<TwinGridMachineView>(RespinMachineView)->Stops().Multiplies(cell);
}

std::int64_t TwinGridRespinCompleteSequence::MultipliedValue(const StopCellView& cell) const {
    return Saturate::Multiply(Base::GetCurrentSymbolValue(cell), 2);
}

std::int64_t TwinGridRespinCompleteSequence::GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const {
    const auto& stop = static_cast<const StopCellView&>(cell);
    const std::int64_t bought = Cast<TwinGridMachineView>(RespinMachineView)->Record()->HyperBonusMultiplier;
    return Saturate::Multiply(IsMultiplied(stop) ? MultipliedValue(stop) : Base::GetCurrentSymbolValue(cell),
                              std::max<std::int64_t>(bought, 1));
}

}
