#include "backend/slots/Spin.h"
#include "game/machines/wheels/LuckDial/LuckDialSlotDataSTO.h"

namespace Com::Velquor::Server::LuckDial {
namespace {

// Chooses the reels' strips. Only the strips for spins with the side bet have the wheel, which brings a prize, and two further kinds of
// wilds.
void ChooseStrips(Spin& spin) {
    spin.Record<Corvane::Backend::LuckDialSlotDataSTO>().IsDoubleBetEnabled = spin.round.sideBet > 0;
    if (spin.round.sideBet == 0) spin.step.reelSet = "LuckDialSingleSet";
}

const MachineHooks hooks("LuckDial", {.prepare = ChooseStrips});

}
}
