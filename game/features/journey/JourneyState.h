#pragma once
#include "game/data/player/PlayerShare.h"
#include "game/features/journey/JourneyRecords.h"

namespace Com::Velquor::Corvane {

// The player's journey as of the last payload. Batch replies don't change it: a completed location that they bring is only announced.
class JourneyState : public StandingShare<JourneyShare> {
public:
    JourneyState() : StandingShare(Place{80}) {}

    bool HasAnnounced(const JourneyLocation& location) const { return announced.Contains(location.Id); }

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<std::string> announced;
};

}
