#include "backend/slots/Prizes.h"
#include "engine/core/text/Format.h"
#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::AmberFields {

namespace {

// The wreaths of the earlier spins have cleared the strips.
void PrepareAmberSpin(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) {
        spin.round.kept.Set("HyperBonusMultiplier", spin.NumbersIn("HBSpinMultipliersStr")[spin.option]);
        return;
    }
    const bool isFree = !spin.mode.name.empty();
    const int wreaths = Forms::Count(spin, 0).after;
    const int cleared = int(std::ranges::count_if(spin.NumbersIn("CPThresholds"), [&](int mark) { return wreaths >= mark; }));
    if (isFree && cleared > 0) spin.step.reelSet = Format("AmberFieldsFree{0}Set", cleared);
    const double chance = isFree ? 0.35 : 0.12;
    Forms::Plant(spin,
                 {{"AF_M1", "AF_M1X", chance}, {"AF_M2", "AF_M2X", chance}, {"AF_M3", "AF_M3X", chance}, {"AF_M4", "AF_M4X", chance}});
}

void SettleAmberSpin(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    Forms::ListTransfers(spin, "TransferSymbolsList");
    if (!spin.mode.name.empty())
        spin.fields.Set("CollectionCount", Forms::Count(spin, spin.Main().face.Count(spin.Symbol("AF_Wreath"))).after);
}

const MachineHooks amberFieldsHooks("AmberFields", {.prepare = PrepareAmberSpin, .settle = SettleAmberSpin});

}

}
