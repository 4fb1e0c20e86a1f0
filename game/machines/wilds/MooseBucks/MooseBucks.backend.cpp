#include "game/machines/wilds/moose/Moose.backend.h"

namespace Com::Velquor::Server::MooseBucks {

namespace {

void PlantForms(Spin& spin) {
    if (spin.IsInFreeGame()) Forms::Plant(spin, Moose::GoldenForms(spin, 1, 0.18));
}

void PayLadder(Spin& spin) {
    const Forms::Tally tally = Moose::Tell(spin);
    const auto marks = spin.Number<List<int>>("Moose"), bets = spin.Number<List<int>>("MoosePays");
    for (int i = 0; i < marks.Count(); ++i)
        if (tally.Passes(marks[i])) spin.Pay(spin.TimesBet(bets[i]));
}

const MachineHooks hooks("MooseBucks", {.prepare = PlantForms, .settle = PayLadder});

}

}
