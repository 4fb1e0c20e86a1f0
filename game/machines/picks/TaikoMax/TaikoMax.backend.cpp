#include "game/machines/kit/modes/FreeGameModes.backend.h"
#include "game/machines/picks/TaikoMax/TaikoMaxSlotDataSTO.h"

namespace Com::Velquor::Server::TaikoMax {

namespace {

using Corvane::Backend::TaikoMaxSlotDataSTO;

void PlayInMode(Spin& spin, TaikoMaxSlotDataSTO& kept) {
    const int mode = FreeGameModes::Play(spin, kept.FreeGameModeIndex, spin.NumbersIn("NumOfFreeSpinsStr"));
    spin.step.rows = List<int>::Filled(spin.mode.rows.Count(), spin.NumbersIn("NumOfSymbolsInReelStr")[mode]);
}

void Prepare(Spin& spin) {
    auto& kept = spin.Kept<TaikoMaxSlotDataSTO>();
    if (spin.kind == Spin::Kind::Purchase) kept.IsHyperBonus = true;
    else if (spin.IsInFreeGame()) PlayInMode(spin, kept);
}

const MachineHooks hooks("TaikoMax", {.prepare = Prepare});

}

}
