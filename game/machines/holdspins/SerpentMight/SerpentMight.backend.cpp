#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::SerpentMight {

namespace {

// The respins' message has told what they have won, so free spins that follow them count from nothing, too.
void CountFreeSpinsApart(Spin& spin) {
    RoundState& round = spin.round;
    if (spin.IsInFreeGame() && round.spinsPlayed == 0 && round.respinsAwarded > 0) round.won = 0;
}

const MachineHooks hooks("SerpentMight", {.prepare = CountFreeSpinsApart});

}

}
