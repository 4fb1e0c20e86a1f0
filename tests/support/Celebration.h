#pragma once
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

// What the present coin shower counts up to, or 0.
inline std::int64_t CountOfShower() {
    const auto shower = Scene::Root().GetInChildren<BaseCoinShowerViewComponent>();
    return shower ? shower->TotalWins() : 0;
}

// Plays until a coin shower has counted a win, and answers it.
inline std::int64_t AwaitCelebration(MachineFixture& player) {
    std::int64_t counted = 0;
    player.PlayUntil([&] { return (counted = CountOfShower()) > 0; });
    return counted;
}

}
