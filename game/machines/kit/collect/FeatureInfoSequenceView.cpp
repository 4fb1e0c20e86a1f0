#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane {

// The message between the intro and the first free spin that says what the player can collect.
class FeatureInfoSequenceView : public BaseModeChangeSequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t) override {
        StartSequence(std::move(owner));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Visible(featureInfoAnimator, true)},
                {Step::Message, At(0.5), Ready()},
                {Step::Finish, At(0), Visible(featureInfoAnimator, false)},
                {Step::Finish, At(0), Trigger(homeViewAnimator, "Next")},
                {Step::Finish, At(FinishAnimationCompleteDuration()), Done()}};
    }
    // Calls the function of the base class. The machine's own `OnFreeGamesSequenceComplete` has opened this message, and would open it
    // again.
    void ExecuteOnSequenceCompleteLogic() override { OwnerMachineView()->BaseSlotsMachineView::OnFreeGamesSequenceComplete(); }

private:
    Ref<Animator> featureInfoAnimator;

    FIELDS(FeatureInfoSequenceView, BaseModeChangeSequenceView, featureInfoAnimator)
};

COMPONENT(FeatureInfoSequenceView)

}
