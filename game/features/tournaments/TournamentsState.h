#pragma once
#include "engine/core/Routine.h"
#include "game/data/player/FeatureState.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Corvane {

// The tournaments' schedules, and what the player has won in them.
class TournamentsState : public FeatureStateOf<TournamentsSlice> {
public:
    TournamentsState() : FeatureStateOf(Place{70}) {}

private:
    void TakePurchaseReply(const StoreReply& reply) override;
    void TakeBatchReply(const BaseBatchResponse& reply) override;
    Routine AnnouncingChips(std::int64_t bonus);
};

}
