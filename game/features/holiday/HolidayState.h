#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/holiday/HolidayRecords.h"

namespace Com::Velquor::Corvane {

// Stores which day of the holiday calendar it is, and whether the player can collect it.
class HolidayState : public FeatureStateOf<HolidaySlice> {
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
};

}
