#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Corvane {

// The player's journey as the client last fetched it with his other data. If a batch reply says that a location is completed, the player
// sees a toast, but these data stay as they are.
class JourneyState : public FeatureStateOf<JourneySlice> {
public:
    JourneyState() : FeatureStateOf(Place{80}) {}

    bool HasAnnounced(const JourneyLocation& location) const { return announced.Contains(location.Id); }

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<std::string> announced;
};

}
