#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/VeldTrek/VeldTrekSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::VeldTrek {

// Announces extra spins together with the one or two animals that they transform. Once all animals are transformed there is no message:
// only the meter tells extra spins.
class VeldTrekAdditionalSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t) override {
        if (owner->Data<VeldTrekSlotDataSTO>()->TransformedSymbols.Count() >= VeldTrekSlotDataSTO::TransformableSymbols)
            return owner->OnAdditionalGamesSequenceComplete();
        StartSequence(std::move(owner));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        const BaseSlotsMachineView& machine = *OwnerMachineView();
        return {{Step::Message, At(0), Visible(additionalSpinsAnimator, true)},
                {Step::Message, At(0), Play(machine.OwnSetting("EfsPopupSoundId"))},
                {Step::Message, At(0), {this, &VeldTrekAdditionalSequenceView::PlayTransformAnimation}},
                {Step::Message, At(1.6), Play(machine.OwnSetting("AccEfsWinspinsSoundId"))},
                {Step::Message, At(2), Ready(ShortAutoDismissMS())},
                {Step::Finish, At(0), Visible(additionalSpinsAnimator, false)},
                {Step::Finish, At(0.2), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override {
        for (const auto& controller : {transformSkeletonController, transformSkeletonController1, transformSkeletonController2})
            controller->Hide();
        OwnerMachineView()->OnAdditionalGamesSequenceComplete();
    }

private:
    // The first animal has the skin "m2". If two marks were reached at once, there may be only one animal left to transform.
    void PlayTransformAnimation() {
        const auto data = OwnerMachineView()->Data<VeldTrekSlotDataSTO>();
        const int symbol = data->TransformedSymbols.Count() + 2;
        const bool isDouble = data->NumberOfExtraFreeSpins > spinsOfOneMark && symbol <= VeldTrekSlotDataSTO::TransformableSymbols;
        ShowSymbol(isDouble ? transformSkeletonController1 : transformSkeletonController, symbol);
        if (isDouble) ShowSymbol(transformSkeletonController2, symbol + 1);
    }

    static void ShowSymbol(const Ref<SkeletonAnimationControllerComponent>& controller, int symbol) {
        controller->Show();
        controller->SetSkin("m" + ToText(symbol));
    }

    int spinsOfOneMark = 0; // how many spins one mark adds; more than that means that two marks were reached
    Ref<Animator> additionalSpinsAnimator;
    Ref<SkeletonAnimationControllerComponent> transformSkeletonController, transformSkeletonController1, transformSkeletonController2;

    FIELDS(VeldTrekAdditionalSequenceView, BaseSlotGameUISequenceView, spinsOfOneMark, additionalSpinsAnimator, transformSkeletonController,
           transformSkeletonController1, transformSkeletonController2)
};

COMPONENT(VeldTrekAdditionalSequenceView)

}
