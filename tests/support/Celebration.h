#pragma once
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

// The win that the coin shower on screen celebrates; 0 without a coin shower.
inline std::int64_t CountOfShower() {
    const auto shower = Scene::Root().GetInChildren<BaseCoinShowerViewComponent>();
    return shower ? shower->TotalWins() : 0;
}

// Plays until a coin shower celebrates a win, and returns that win.
inline std::int64_t AwaitCelebration(MachineFixture& player) {
    std::int64_t counted = 0;
    player.PlayUntil([&] { return (counted = CountOfShower()) > 0; });
    return counted;
}

}
