#pragma once
#include "game/machines/kit/collect/CollectingMachineView.h"

namespace Com::Velquor::Corvane {

// Explains between the intro and the first free spin what there is to collect.
class GatheringMachineView : public CollectingMachineView {
public:
    void StartFreeGameSequence() override;
    void OnFreeGamesSequenceComplete() override;
    void OnFreeGameEnded() override;

protected:
    bool ShouldCollect() const override { return IsInFreeGame() && ShownCount() < CollectedCount(); }
    // Shows the server's count, whatever was seen to fly.
    void OnCollectionCompleted(Delegate<void()> done) override;

private:
    bool isFeatureInfoTriggered = false;

    Ref<BaseSlotGameUISequenceView> featureInfoSequence;
    Ref<SceneObject> collectionContainer;

    FIELDS(GatheringMachineView, CollectingMachineView, featureInfoSequence, collectionContainer)
};

}
