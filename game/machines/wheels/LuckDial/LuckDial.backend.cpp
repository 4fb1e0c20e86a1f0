#include "backend/slots/Spin.h"
#include "game/machines/wheels/LuckDial/LuckDialSlotDataSTO.h"

namespace Com::Velquor::Server::LuckDial {
namespace {

// Chooses the strips. Those without the side bet have neither the wheel nor the two further wilds.
void ChooseStrips(Spin& spin) {
    spin.Record<Corvane::Backend::LuckDialSlotDataSTO>().IsDoubleBetEnabled = spin.round.sideBet > 0;
    if (spin.round.sideBet == 0) spin.step.reelSet = "LuckDialSingleSet";
}

const MachineHooks hooks("LuckDial", {.prepare = ChooseStrips});

}
}
