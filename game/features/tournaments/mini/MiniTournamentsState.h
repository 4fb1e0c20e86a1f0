#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"

namespace Com::Velquor::Corvane {

// The mini tournaments' schedules, and what the player has won in them.
class MiniTournamentsState : public StandingShare<MiniTournamentsShare> {
public:
    MiniTournamentsState() : StandingShare(Place{70}) {}

private:
    void TakeSlotsReply(const SlotsReply& reply) override;
};

}
