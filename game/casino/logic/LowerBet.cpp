#include "game/casino/logic/LowerBet.h"

#include "engine/core/values/Saturate.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

BetStep StepToLowerBet(std::int64_t minBet, const List<std::int64_t>& multipliers, int now) {
    constexpr int TimesToPlayOn = 5;
    const auto stats = CorvaneEngine::PlayerStats();
    const auto betAt = [&](int index) { return Saturate::Multiply(minBet, multipliers[index]); };
    int index = now - 1;
    while (index > 0 && !stats->CanAfford(Saturate::Multiply(betAt(index), TimesToPlayOn))) --index;
    return index >= 0 && stats->CanAfford(betAt(index)) ? BetStep{index - now, betAt(index)} : BetStep();
}

}
