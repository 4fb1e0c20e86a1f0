#include "backend/slots/Prizes.h"
#include "game/machines/kit/modes/FreeGameModes.backend.h"

namespace Com::Velquor::Server::TaikoMax {

namespace {

void PlayInMode(Spin& spin) {
    const int mode = FreeGameModes::Play(spin, spin.NumbersIn("NumOfFreeSpinsStr"));
    spin.step.rows = List<int>::Filled(spin.mode.rows.Count(), spin.NumbersIn("NumOfSymbolsInReelStr")[mode]);
}

void Prepare(Spin& spin) {
    Prizes::SellMultiplier(spin);
    if (spin.kind == Spin::Kind::Purchase) spin.round.kept.Set("IsHyperBonus", true);
    else if (spin.mode.name == "Free") PlayInMode(spin);
}

const MachineHooks hooks("TaikoMax", {.prepare = Prepare});

}

}
