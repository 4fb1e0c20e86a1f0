#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::MirrorGarden {

namespace {

void PrepareMirrorSpin(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.round.kept.Set("HyperBonusMultiplier", 1);
}

// In the machine file each flower is followed by its double.
void ReflectFlowers(const Spin& spin, Face& face) {
    if (spin.mode.name.empty()) return;
    const SymbolNumber first = spin.Symbol("MIG_M1"), last = spin.Symbol("MIG_M4");
    for (const Cell cell : face.Cells())
        if (SymbolNumber& symbol = face[cell]; symbol >= first && symbol <= last && (symbol - first) % 2 == 0) ++symbol;
}

void CollectMirrors(Spin& spin) {
    if (spin.mode.name.empty()) return;
    const Forms::Tally tally = Forms::Count(spin, spin.Main().face.Count(spin.Symbol("MIG_Mirror")));
    spin.fields.Set("NumberOfCollections", tally.after);
    for (const auto& [jackpot, mark] : spin.Number<Dictionary<std::string, int>>("Mirrors"))
        if (tally.Passes(mark)) spin.WinJackpot(jackpot);
}

const MachineHooks mirrorGardenHooks("MirrorGarden", {.prepare = PrepareMirrorSpin, .show = ReflectFlowers, .settle = CollectMirrors});

}

}
