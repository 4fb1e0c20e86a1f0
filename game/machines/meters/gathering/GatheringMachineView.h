#pragma once
#include "game/machines/kit/collect/CollectingMachineView.h"

namespace Com::Velquor::Corvane {

// A machine whose free game collects symbols on a counter. Before the first free spin, a message explains what they are for.
class GatheringMachineView : public CollectingMachineView {
public:
    void OnFreeGamesSequenceComplete() override;
    void OnFreeGameEnded() override;

protected:
    bool ShouldCollect() const override { return IsInFreeGame() && ShownCount() < CollectedCount(); }
    void OnCollectionCompleted(Delegate<void()> done) override;

private:
    Ref<BaseSlotGameUISequenceView> featureInfoSequence;
    Ref<SceneObject> collectionContainer;

    FIELDS(GatheringMachineView, CollectingMachineView, featureInfoSequence, collectionContainer)
};

}
