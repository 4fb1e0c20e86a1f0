#include "game/machines/meters/gathering/GatheringMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(GatheringMachineView)

void GatheringMachineView::StartFreeGameSequence() {
    isFeatureInfoTriggered = false;
    Base::StartFreeGameSequence();
}

// Called a second time when the message that explains the collection has closed.
void GatheringMachineView::OnFreeGamesSequenceComplete() {
    if (std::exchange(isFeatureInfoTriggered, true) || IsResuming()) return Base::OnFreeGamesSequenceComplete();
    featureInfoSequence->StartSequence(this, 0);
}

void GatheringMachineView::OnFreeGameEnded() {
    collectionContainer->SetActive(false);
    Base::OnFreeGameEnded();
}

void GatheringMachineView::OnCollectionCompleted(Delegate<void()> done) {
    ShowCounter();
    done();
}

}
