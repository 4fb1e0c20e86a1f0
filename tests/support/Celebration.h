#pragma once
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

// Plays until a coin shower has counted a win, and answers it.
inline std::int64_t AwaitCelebration(MachineFixture& player) {
    std::int64_t counted = 0;
    player.PlayUntil([&] { return (counted = MachineFixture::Machine()->ResultsRenderer()->CoinShowerController()->CountedWin()) > 0; });
    return counted;
}

}
