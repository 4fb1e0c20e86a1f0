#include "engine/core/text/Format.h"
#include "game/machines/kit/collect/Forms.backend.h"
#include "game/machines/meters/AmberFields/AmberFieldsSlotDataSTO.h"

namespace Com::Velquor::Server::AmberFields {

namespace {

using Corvane::Backend::AmberFieldsSlotDataSTO;
using Corvane::Backend::AmberFieldsTransferSymbol;

// Chooses the strips. In the free game, the more wreaths the player has collected, the fewer low symbols the strips have.
void Prepare(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    const bool isFree = spin.IsInFreeGame();
    const int wreaths = Forms::Count(spin, 0).after;
    const int cleared = int(std::ranges::count_if(spin.NumbersIn("CPThresholds"), [&](int mark) { return wreaths >= mark; }));
    if (isFree && cleared > 0) spin.step.reelSet = Format("AmberFieldsFree{0}Set", cleared);
    const double chance = isFree ? 0.35 : 0.12;
    Forms::Plant(spin,
                 {{"AF_M1", "AF_M1X", chance}, {"AF_M2", "AF_M2X", chance}, {"AF_M3", "AF_M3X", chance}, {"AF_M4", "AF_M4X", chance}});
}

void Settle(Spin& spin) {
    const Window& window = spin.Main();
    auto& record = spin.Record<AmberFieldsSlotDataSTO>();
    for (const Cell cell : Forms::Planted(spin)) {
        const Rules::SymbolRule& form = spin.evaluator.Symbol(window.face[cell]);
        record.TransferSymbolsList.Add(Create<AmberFieldsTransferSymbol>(
            AmberFieldsTransferSymbol{form.id, cell.col, cell.row, form.multiplier, window.IndexAt(cell)}));
    }
    if (spin.IsInFreeGame()) record.CollectionCount = Forms::Count(spin, window.face.Count(spin.Symbol("AF_Wreath"))).after;
}

const MachineHooks hooks("AmberFields", {.prepare = Prepare, .settle = Settle});

}

}
