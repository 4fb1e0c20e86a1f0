#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Corvane {

// The player's journey, as the backend last sent it. `HasAnnounced` is true for each location that he has completed since the game's start.
class JourneyState : public FeatureStateOf<JourneySlice> {
public:
    JourneyState() : FeatureStateOf(Place{80}) {}

    bool HasAnnounced(const JourneyLocation& location) const { return announced.Contains(location.Id); }

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<std::string> announced;
};

}
