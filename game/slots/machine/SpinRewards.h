#pragma once
#include "engine/core/Object.h"
#include "game/casino/logic/ISlotsLogicController.h"

namespace Com::Velquor::Corvane {

// What spins bring beside coins: items, cards and a better place in the tournament.
class SpinRewards {
public:
    // Stores, shows and reports the items of the controller's last reply, and takes them from it.
    static void EvaluateRegularRewards(ISlotsLogicController& logic);
    static void EvaluateCollectionRewards(ISlotsLogicController& logic);

    void OnTournamentRankUp(std::int64_t rank);
    // The player's tournament rank if it has improved enough since the last one announced; else 0.
    std::int64_t TakeRankToAnnounce();

private:
    std::int64_t currentTournamentRank = 0, lastDisplayedTournamentRank = 0;
};

}
