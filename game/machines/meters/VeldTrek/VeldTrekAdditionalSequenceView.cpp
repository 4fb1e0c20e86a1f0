#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/VeldTrek/VeldTrekSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::VeldTrek {

// Announces extra free spins, and shows the one or two kinds of animal that now become the best symbol. Once all kinds have done so, there
// are no more messages.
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
    // The symbols M2 to M5 are animals. They become the best symbol in this order, and the skins "m2" to "m5" have their pictures.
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

    int spinsOfOneMark = 0; // how many free spins the player gets for each mark of the meter
    Ref<Animator> additionalSpinsAnimator;
    Ref<SkeletonAnimationControllerComponent> transformSkeletonController, transformSkeletonController1, transformSkeletonController2;

    FIELDS(VeldTrekAdditionalSequenceView, BaseSlotGameUISequenceView, spinsOfOneMark, additionalSpinsAnimator, transformSkeletonController,
           transformSkeletonController1, transformSkeletonController2)
};

COMPONENT(VeldTrekAdditionalSequenceView)

}
