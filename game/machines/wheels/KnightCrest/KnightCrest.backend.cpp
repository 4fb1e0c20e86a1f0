#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::KnightCrest {
namespace {

constexpr const char* DoubleWilds = "DoubleWildVOId";

// This spin of the base game has the reels that the last one named, also with a free game between them, and names the next one's.
void TakeDoubleWildReels(Spin& spin) {
    if (!spin.mode.name.empty()) return;
    const JsonValue& rows = spin.machine.plan.tables["KnightCrestWildMultiplierWeights"];
    spin.step.own = rows[spin.State()[DoubleWilds].AsText()]["Reels"];
    spin.State().Set(DoubleWilds, spin.random.Pick(rows.Members()).key);
}

void ShowDoubleWilds(const Spin& spin, Face& face) {
    const SymbolNumber wild = spin.Symbol("KCR_Wild");
    for (int col = 0; col < spin.step.own.Count(); ++col)
        for (int row = 0; spin.step.own[col] == true && row < face.Rows(col); ++row)
            if (face[{col, row}] == wild) face[{col, row}] = spin.Symbol("KCR_DoubleWild");
}

void NameNextReels(Spin& spin) {
    spin.fields.Set(DoubleWilds, spin.State()[DoubleWilds]);
    spin.fields.Set("SpinMultiplier", spin.step.multiplier);
}

const MachineHooks knightCrestHooks("KnightCrest", {.prepare = TakeDoubleWildReels, .show = ShowDoubleWilds, .describe = NameNextReels});

}
}
