#include "game/casino/logic/LowerBet.h"

#include "engine/core/values/Saturate.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

int PlaceOfLowerBet(const List<std::int64_t>& bets, int now) {
    constexpr int TimesToPlayOn = 5;
    const auto stats = CorvaneEngine::PlayerStats();
    int index = now - 1;
    while (index > 0 && !stats->CanAfford(Saturate::Multiply(bets[index], TimesToPlayOn))) --index;
    return index >= 0 && stats->CanAfford(bets[index]) ? index : now;
}

}
