#pragma once
#include "engine/core/Object.h"
#include "game/casino/logic/ISlotsLogicController.h"

namespace Com::Velquor::Corvane {

// What spins can win beside coins: items, cards and a better place in the tournament.
class SpinRewards {
public:
    // Stores, shows and reports the items in the controller's last reply, and removes them from there.
    static void EvaluateRegularRewards(BaseSlotsLogicController& logic);
    static void EvaluateCollectionRewards(BaseSlotsLogicController& logic);

    void OnTournamentRankUp(std::int64_t rank);
    // Returns the player's tournament rank if it should be announced: if it has improved by a certain share since the last announcement.
    // Otherwise returns 0.
    std::int64_t TakeRankToAnnounce();

private:
    std::int64_t currentTournamentRank = 0, lastDisplayedTournamentRank = 0;
};

}
