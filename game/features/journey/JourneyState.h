#pragma once
#include "game/data/player/FeatureState.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Corvane {

// The player's journey, as it was when the client last fetched all his data. If he then completes a location, the reply to his spin
// contains only that location, not the new journey. So he sees a toast, and `HasAnnounced` is true for the location.
class JourneyState : public FeatureStateOf<JourneySlice> {
public:
    JourneyState() : FeatureStateOf(Place{80}) {}

    bool HasAnnounced(const JourneyLocation& location) const { return announced.Contains(location.Id); }

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<std::string> announced;
};

}
