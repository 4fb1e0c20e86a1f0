#pragma once
#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"
#include "game/slots/respins/RespinLogicControllers.h"

namespace Com::Velquor::Corvane {

// The logic for respins that hold several different symbols, such as red and purple orbs. `Mode` must be a logic with respins.
template <class Mode> class HoldSpinLogic : public Mode {
public:
    using Mode::Mode;

    // The ids of the symbols that respins hold. The strips that turn in the respins have only the first of them. `Replace` shows the others
    // in its place.
    virtual List<std::string> HeldSymbolIds() const = 0;

    std::string RespinSymbolId() const override { return HeldSymbolIds().First(); }

    bool IsRespinSymbol(int col, int row) const override {
        const Ptr<BaseSlotSymbol> symbol = GetCurrentResultSymbol(col, row);
        return symbol && HeldSymbolIds().Contains(symbol->Id());
    }
    Ptr<BaseSlotSymbol> GetCurrentResultSymbol(int col, int row, bool forScatters = false) const override {
        return BaseSlotsLogicController::GetCurrentResultSymbol(col, row, forScatters);
    }

protected:
    // Shows each held symbol in the cells that the reply lists for it.
    void Replace(Shown& shown) const override {
        const List<std::string> ids = HeldSymbolIds(), cells = this->template Data<HoldSpinSlotDataSTO>()->HeldByKind();
        for (int kind = ids.Count() - 1; kind >= 0; --kind) shown.Cells(cells[kind], ids[kind]);
    }
};

}
