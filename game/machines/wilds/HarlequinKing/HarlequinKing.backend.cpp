#include "backend/slots/Prizes.h"
#include "game/machines/wilds/HarlequinKing/HarlequinKingSlotDataSTO.h"

namespace Com::Velquor::Server {

namespace {

constexpr int SpinsForFullMeter = 3;

// The strips have the first wild, and the others follow it in the order of the levels.
void CrownHarlequins(const Spin& spin, Face& face) {
    const SymbolNumber plain = spin.Symbol("HK_WR_1X");
    for (const Cell cell : face.CellsOf(plain)) face[cell] = SymbolNumber(plain + spin.round.sideBet);
}

void CollectHarlequinStars(Spin& spin) {
    constexpr int full = Corvane::Backend::HarlequinKingSlotDataSTO::StarsInMeter;
    if (spin.mode.name != "Free") return;
    JsonValue& held = spin.round.memory;
    const int stars = (held.IsNull() ? 0 : held.AsInt()) + spin.Main().face.Count(spin.Symbol("HK_Star"));
    spin.step.extraFree = stars / full * SpinsForFullMeter;
    spin.fields.Set("AccumulatedExtraFreeSpins", held = stars % full);
}

const MachineHooks harlequinKingHooks("HarlequinKing",
                                      {.prepare = Prizes::SellSideBet, .show = CrownHarlequins, .settle = CollectHarlequinStars});

}

}
