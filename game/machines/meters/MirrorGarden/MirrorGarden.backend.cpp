/*
 * Hooks the machine into the server's spin: a purchase gets its multiplier, free spins show double
 * flowers, and the mirrors on the final face are counted toward jackpots.
 */
#include "game/machines/kit/collect/Forms.backend.h"
#include "game/machines/meters/MirrorGarden/MirrorGardenSlotDataSTO.h"

namespace Com::Velquor::Server::MirrorGarden {

namespace {

using Corvane::Backend::MirrorGardenSlotDataSTO;

void Prepare(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.Kept<MirrorGardenSlotDataSTO>().HyperBonusMultiplier = 1;
}

// In the free game, shows each single flower as a double one, which is the next symbol in the machine file.
void ReflectFlowers(const Spin& spin, Face& face) {
    // Relies on the flowers having consecutive numbers, single before double. If they are 5 to 8,
    // then 5 becomes 6 and 7 becomes 8, while 6 and 8 stay.
    if (spin.IsInBaseGame()) return;
    const SymbolNumber first = spin.Symbol("MIG_M1"), last = spin.Symbol("MIG_M4");
    for (const Cell cell : face.Cells())
        if (SymbolNumber& symbol = face[cell]; symbol >= first && symbol <= last && (symbol - first) % 2 == 0) ++symbol;
}

void CollectMirrors(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    const Forms::Tally tally = Forms::Count(spin, spin.Main().face.Count(spin.Symbol("MIG_Mirror")));
    spin.Record<MirrorGardenSlotDataSTO>().NumberOfCollections = tally.after;
    // The loop doesn't stop at the first hit, so one spin can win several jackpots.
    for (const auto& [jackpot, mark] : spin.Number<Dictionary<std::string, int>>("Mirrors"))
        if (tally.Passes(mark)) spin.WinJackpot(jackpot);
}

const MachineHooks hooks("MirrorGarden", {.prepare = Prepare, .show = ReflectFlowers, .settle = CollectMirrors});

}

}
