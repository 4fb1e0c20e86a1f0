#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/VeldTrek/VeldTrekSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::VeldTrek {

// Announces extra spins. While symbols are left to transform, it first shows the one or two that this award transforms.
class VeldTrekAdditionalSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override {
        StartSequence(std::move(owner));
        HideTransformation();
        ToggleSpins(false);
        spinsText->SetText(ToText(spins));
        spinsLabelText->SetText(GetLocalizedString(spins == 1 ? "ExtraSpinLabel" : "ExtraSpinsLabel"));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        const BaseSlotsMachineView& machine = *OwnerMachineView();
        const bool hasTransformation = Record()->TransformedSymbols.Count() < VeldTrekSlotDataSTO::TransformableSymbols;
        return {{Step::Message, At(0), Visible(additionalSpinsAnimator, true)},
                {Step::Message, At(0), hasTransformation ? Play(machine.OwnSetting("EfsPopupSoundId")) : nullptr},
                {Step::Message, At(0), hasTransformation ? Action(this, &VeldTrekAdditionalSequenceView::PlayTransformAnimation) : nullptr},
                {Step::Message, At(hasTransformation ? 3 : 0), {this, &VeldTrekAdditionalSequenceView::OnTransformationDone}},
                {Step::Message, Then(0), Play(machine.OwnSetting("AccEfsWinspinsSoundId"))},
                {Step::Message, At(hasTransformation ? 4 : 0.5), Ready(ShortAutoDismissMS())},
                {Step::Finish, At(0), Visible(additionalSpinsAnimator, false)},
                {Step::Finish, At(0.2), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override { OwnerMachineView()->OnAdditionalGamesSequenceComplete(); }

private:
    Ptr<VeldTrekSlotDataSTO> Record() const { return OwnerMachineView()->Data<VeldTrekSlotDataSTO>(); }

    // The symbols count from 2. The second of two marks may lie beyond the last of them.
    void PlayTransformAnimation() {
        const int symbol = Record()->TransformedSymbols.Count() + 2;
        const bool isDouble = Record()->NumberOfExtraFreeSpins > spinsOfOneMark && symbol <= VeldTrekSlotDataSTO::TransformableSymbols;
        ShowSymbol(isDouble ? transformSkeletonController1 : transformSkeletonController, symbol);
        if (isDouble) ShowSymbol(transformSkeletonController2, symbol + 1);
    }

    static void ShowSymbol(const Ref<SkeletonAnimationControllerComponent>& controller, int symbol) {
        controller->Show();
        controller->SetSkin("m" + ToText(symbol));
    }

    void OnTransformationDone() {
        HideTransformation();
        ToggleSpins(true);
        efsskeletonController->Play();
    }

    void HideTransformation() {
        for (const auto& controller : {transformSkeletonController, transformSkeletonController1, transformSkeletonController2})
            controller->Hide();
    }

    void ToggleSpins(bool isShown) {
        for (const auto& label : {spinsText, spinsLabelText}) label->OwnerSceneObject().SetActive(isShown);
        efsskeletonController->ToggleVisibility(isShown);
    }

    int spinsOfOneMark = 0; // an award of more spins is one for two marks
    Ref<Label> spinsText, spinsLabelText;
    Ref<Animator> additionalSpinsAnimator;
    Ref<SkeletonAnimationControllerComponent> transformSkeletonController, transformSkeletonController1, transformSkeletonController2,
        efsskeletonController;

    FIELDS(VeldTrekAdditionalSequenceView, BaseSlotGameUISequenceView, spinsOfOneMark, spinsText, spinsLabelText, additionalSpinsAnimator,
           transformSkeletonController, transformSkeletonController1, transformSkeletonController2, efsskeletonController)
};

COMPONENT(VeldTrekAdditionalSequenceView)

}
