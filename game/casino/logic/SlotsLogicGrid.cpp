#include "framework/core/GameEngine.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"

// The functions of BaseSlotsLogicController about the result grid and the pay table.
namespace Com::Velquor::Corvane {

namespace {

bool IsAmong(const Ptr<SlotSymbolVO>& symbol, const List<Ptr<SlotSymbolVO>>& rows) {
    return symbol && rows.Any([&](const Ptr<SlotSymbolVO>& row) { return row && row->Id == symbol->Id; });
}

}

Shown BaseSlotsLogicController::Resolve(const Shown& symbol) const {
    if (!currentSpinData || isReplacing) return symbol;
    Shown shown = symbol;
    isReplacing = true;
    Guarded([&] { Replace(shown); });
    isReplacing = false;
    if (!symbolsById.Contains(shown.Id())) shown.As(symbol.Id());
    return shown;
}

Ptr<BaseSlotSymbol> BaseSlotsLogicController::GetCurrentResultSymbol(int col, int row, bool forScatters) const {
    if (!HasValidCurrentSpinIndices()) return nullptr;
    const List<List<int>>& indices = CurrentSpinIndices();
    const ReelStrips& strips = CurrentReelsSymbols();
    if (!indices.HasIndex(col) || !strips.HasIndex(col) || !strips[col].HasIndex(indices[col].At(row, -1))) {
        ReportInvalidCell(col, row);
        return nullptr;
    }
    const int index = indices[col][row];
    const Ptr<BaseSlotSymbol> symbol = strips[col][index];
    if (!symbol) return nullptr;
    const Shown shown = Resolve({symbol->Id(), forScatters ? Shown::Use::ScatterCount : Shown::Use::Count, {col, row}, index});
    return shown.Id() == symbol->Id() ? symbol : symbolsById[shown.Id()];
}

void BaseSlotsLogicController::ReportInvalidCell(int col, int row) const {
    GameEngine::LogError("Invalid symbol index [{0},{1}] in BaseSlotsLogicController.GetCurrentResultSymbol Game[{2}] STO[{3}]", col, row,
                         slotsConfigVO->GameEnum, GetStoString());
    CorvaneGameModulesManger::ShowGlobalErrorPopup(false);
}

List<Cell> BaseSlotsLogicController::CellsShowing(std::string_view symbolId) const {
    List<Cell> cells;
    for (int col = 0; col < NumberOfReels(); ++col)
        for (int row = 0; row < NumberOfRowsInReel(col); ++row)
            if (const auto symbol = GetCurrentResultSymbol(col, row); symbol && symbol->Id() == symbolId) cells.Add({col, row});
    return cells;
}

bool BaseSlotsLogicController::IsWildSymbol(const Ptr<SlotSymbolVO>& symbolVO, int, int) const {
    return IsAmong(symbolVO, slotsConfigVO->WildSymbolsVOs());
}
bool BaseSlotsLogicController::IsScatterSymbol(const Ptr<SlotSymbolVO>& symbolVO) const {
    return IsAmong(symbolVO, slotsConfigVO->ScatterSymbolsVOs());
}

template <class Test> int BaseSlotsLogicController::CountInReel(int reelIndex, bool forScatters, Test test) const {
    int count = 0;
    for (int row = 0; HasValidCurrentSpinIndices() && row < NumberOfRowsInReel(reelIndex); ++row)
        if (const auto symbol = GetCurrentResultSymbol(reelIndex, row, forScatters)) count += test(symbol->SymbolVO(), row);
    return count;
}

template <class Count> int BaseSlotsLogicController::SumOverReels(int reels, Count count) const {
    int sum = 0;
    for (int col = 0; HasValidCurrentSpinIndices() && col < reels; ++col) sum += count(col);
    return sum;
}

int BaseSlotsLogicController::NumberOfWildsInLastSpin(int reelIndex) const {
    return CountInReel(reelIndex, false, [&](const Ptr<SlotSymbolVO>& symbol, int row) { return IsWildSymbol(symbol, reelIndex, row); });
}

int BaseSlotsLogicController::NumberOfSymbolInLastSpin(std::string_view symbolId, int reelIndex) const {
    return CountInReel(reelIndex, false, [&](const Ptr<SlotSymbolVO>& symbol, int) { return symbol->Id == symbolId; });
}

int BaseSlotsLogicController::NumberOfScattersInLastSpin(int reelIndex) const {
    return CountInReel(reelIndex, true, [&](const Ptr<SlotSymbolVO>& symbol, int) { return IsScatterSymbol(symbol); });
}

int BaseSlotsLogicController::NumberOfWildsInAllReels() const {
    return SumOverReels(NumberOfReels(), [&](int col) { return NumberOfWildsInLastSpin(col); });
}

int BaseSlotsLogicController::NumberOSymbolInAllReels(std::string_view symbolId) const {
    return SumOverReels(NumberOfReels(), [&](int col) { return NumberOfSymbolInLastSpin(symbolId, col); });
}

int BaseSlotsLogicController::NumberOfScattersInAllReels() const {
    return SumOverReels(NumberOfReels(), [&](int col) { return NumberOfScattersInLastSpin(col); });
}

int BaseSlotsLogicController::NumberOfScattersInPreceedingReels(int reelIndex, bool includePassedReel) const {
    return SumOverReels(reelIndex + includePassedReel, [&](int col) { return NumberOfScattersInLastSpin(col); });
}

}
