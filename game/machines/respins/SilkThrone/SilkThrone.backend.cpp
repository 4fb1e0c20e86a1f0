#include "backend/slots/Spin.h"
#include "game/machines/respins/SilkThrone/SilkThroneSlotDataSTO.h"

namespace Com::Velquor::Server::SilkThrone {

namespace {

// Clears the record's RevealSymbolId, the symbol behind the curtains, if no curtain has landed. The client opens curtains whenever the
// record names such a symbol.
void ForgetUnseenSymbol(Spin& spin) {
    const Window& main = spin.Main();
    const SymbolNumber curtain = spin.Symbol(spin.Setting("RevealSymbolId"));
    const bool hasLanded = spin.kind != Spin::Kind::Respin &&
                           main.face.Cells().Any([&](Cell cell) { return (*main.strips)[cell.col][main.IndexAt(cell)] == curtain; });
    if (!hasLanded) spin.Record<Corvane::Backend::SilkThroneSlotDataSTO>().RevealSymbolId.clear();
}

const MachineHooks hooks("SilkThrone", {.settle = ForgetUnseenSymbol});

}

}
