#pragma once
#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"
#include "game/slots/respins/RespinLogicControllers.h"

namespace Com::Velquor::Corvane {

// A mode of the respin base whose respins hold several kinds of symbols.
template <class Mode> class HoldSpinLogic : public Mode {
public:
    using Mode::Mode;

    // The kinds of symbols that are held. The cells' strip has the first one for all of them.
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
    // A held cell shows its kind, and the first one where a reply lists it twice.
    void Replace(Shown& shown) const override {
        const List<std::string> ids = HeldSymbolIds(), cells = this->template Data<HoldSpinSlotDataSTO>()->HeldByKind();
        for (int kind = ids.Count() - 1; kind >= 0; --kind) shown.Cells(cells[kind], ids[kind]);
    }
};

}
