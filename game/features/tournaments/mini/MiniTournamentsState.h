#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"

namespace Com::Velquor::Corvane {

// The schedules of the mini tournaments, and the prizes that the player can claim.
class MiniTournamentsState : public FeatureStateOf<MiniTournamentsSlice> {
public:
    MiniTournamentsState() : FeatureStateOf(Place{70}) {}

private:
    void TakeSlotsReply(const SlotsReply& reply) override;
};

}
