#include "game/machines/wilds/moose/Moose.backend.h"

namespace Com::Velquor::Server::MooseMax {

namespace {

void PlantForms(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    Forms::Plant(spin, spin.IsInBaseGame() ? Moose::GoldenForms(spin, 0.25, 0) : Moose::GoldenForms(spin, 1, 0.16));
}

void WinHerdJackpots(Spin& spin) {
    const Forms::Tally tally = Moose::Tell(spin);
    for (const auto& [jackpot, mark] : spin.Number<Dictionary<std::string, int>>("Moose"))
        if (tally.Passes(mark)) spin.WinJackpot(jackpot);
}

const MachineHooks hooks("MooseMax", {.prepare = PlantForms, .settle = WinHerdJackpots});

}

}
