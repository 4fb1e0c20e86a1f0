#include "game/machines/wilds/moose/Moose.backend.h"

namespace Com::Velquor::Server::MooseBucks {

namespace {

// So many golden moose pay so many bets. The screen's ladder says the same.
constexpr std::pair<int, int> BucksLadder[] = {{4, 3}, {8, 10}, {12, 30}, {16, 100}};

void PlantBucksForms(Spin& spin) {
    if (!spin.mode.name.empty()) Forms::Plant(spin, Moose::GoldenForms(spin, 1, 0.18));
}

void PayBucksLadder(Spin& spin) {
    if (spin.mode.name.empty()) return;
    Forms::ListTransfers(spin);
    const Forms::Tally tally = Moose::CountGolden(spin);
    for (const auto& [mark, bets] : BucksLadder)
        if (tally.Passes(mark)) spin.Pay(spin.TimesBet(bets));
}

const MachineHooks mooseBucksHooks("MooseBucks", {.prepare = PlantBucksForms, .settle = PayBucksLadder});

}

}
