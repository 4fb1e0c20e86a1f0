#include "game/machines/meters/gathering/GatheringMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(GatheringMachineView)

// Before the free spins start, shows the message that explains what is collected.
void GatheringMachineView::OnFreeGamesSequenceComplete() {
    if (IsResuming()) Base::OnFreeGamesSequenceComplete();
    else featureInfoSequence->StartSequence(this, 0);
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
