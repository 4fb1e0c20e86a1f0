#pragma once
#include "engine/core/Routine.h"
#include "game/data/player/FeatureState.h"
#include "game/features/puzzle/PuzzleRecords.h"

namespace Com::Velquor::Corvane {

// This week's puzzle and the player's progress, as last fetched. `announced` lists the milestones that he has reached since.
class PuzzleState : public FeatureStateOf<PuzzleSlice> {
public:
    PuzzleState() : FeatureStateOf(Place{90}) {}

    bool HasAnnounced(const PuzzleMilestoneVO& milestone) const { return announced.Contains(milestone.Id); }

private:
    void TakePayload(const FetchPlayerServiceResponse& reply) override;
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    List<std::string> announced;
    Running eventEnd;
};

}
