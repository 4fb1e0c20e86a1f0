#include "game/machines/meters/gathering/GatheringMachineView.h"

#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane {

COMPONENT(GatheringMachineView)

void GatheringMachineView::StartFreeGameSequence() {
    isFeatureInfoTriggered = false;
    Base::StartFreeGameSequence();
}

// The end of the info calls this again.
void GatheringMachineView::OnFreeGamesSequenceComplete() {
    if (std::exchange(isFeatureInfoTriggered, true) || IsResuming()) Base::OnFreeGamesSequenceComplete();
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

class GatheringInfoSequenceView : public BaseModeChangeSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t) override {
        StartSequence(std::move(owner));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Visible(featureInfoAnimator, true)},
                {Step::Message, At(MessageAnimationCompleteDuration()), Ready()},
                {Step::Finish, At(0), Visible(featureInfoAnimator, false)},
                {Step::Finish, At(0), Trigger(homeViewAnimator, "Next")},
                {Step::Finish, At(FinishShowMachineDuration()), Visible(baseMachineAnimator, true)},
                {Step::Finish, At(FinishAnimationCompleteDuration()), Done()}};
    }
    void ExecuteOnSequenceCompleteLogic() override { OwnerMachineView()->OnFreeGamesSequenceComplete(); }

private:
    Ref<Animator> featureInfoAnimator;

    FIELDS(GatheringInfoSequenceView, BaseModeChangeSequenceView, featureInfoAnimator)
};

COMPONENT(GatheringInfoSequenceView)

}
