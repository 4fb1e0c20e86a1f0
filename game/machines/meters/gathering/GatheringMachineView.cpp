#include "game/machines/meters/gathering/GatheringMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(GatheringMachineView)

void GatheringMachineView::StartFreeGameSequence() {
    isFeatureInfoTriggered = false;
    Base::StartFreeGameSequence();
}

// Before the free spins start, shows the message that explains what is collected. When that has closed, this function is called again.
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
