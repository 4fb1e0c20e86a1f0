#include "game/machines/kit/sidebet/BoughtWindows.h"

namespace Com::Velquor::Corvane {

COMPONENT(AdditionalBetToggleButton)
COMPONENT(BoughtWindowsMachineView)

namespace {

void ToggleDimmer(Animator& dimmer, std::optional<bool>& state, bool isDimmed) {
    if (std::exchange(state, isDimmed) == isDimmed) return;
    dimmer.ResetTrigger(isDimmed ? "IsDisabled" : "IsEnabled");
    dimmer.SetTrigger(isDimmed ? "IsEnabled" : "IsDisabled");
}

}

void AdditionalBetToggleButton::OnComponentReady() {
    Base::OnComponentReady();
    windowButton->SetOnClick({this, [this] { BetButton()->Click(); }});
}

void AdditionalBetToggleButton::ShowState(bool isNowOn, bool isChosen, bool isInteractable) {
    Base::ShowState(isNowOn, isChosen, isInteractable);
    windowButton->SetInteractable(isInteractable && !isNowOn);
    ToggleDimmer(*reelDimmerAnimator, isReelDimmed, !isNowOn);
    ToggleDimmer(*buttonDimmerAnimator, isButtonDimmed, !isInteractable);
}

void AdditionalBetToggleButton::ShowLevel(int level, std::int64_t bet, std::int64_t added) {
    Say(Format(GetLocalizedString("SideBetWindow"), level + 1), "+" + FormatCount(added));
    if (!IsOn()) priceText->SetText(Format(GetLocalizedString("SideBetTotal"), FormatCount(bet)));
}

bool BoughtWindowsMachineView::IsValidComponent() {
    return Base::IsValidComponent() && betSelectorView->HighestLevel() == additionalReelParents.Count();
}

void BoughtWindowsMachineView::OnPopulate() {
    Base::OnPopulate();
    betSelectorView->Populate(this);
}

void BoughtWindowsMachineView::AddDividers(const List<Ref<Animator>>& animators, Lights::Names triggers, Lights::Reach reach) {
    dividers.Add().Add(animators, triggers, reach);
}

void BoughtWindowsMachineView::SetMachineState(MachineStates state) {
    Base::SetMachineState(state);
    for (int i = 0; i < dividers.Count(); ++i)
        if (DividersFollow(Windows::Main + i, state)) dividers[i].Show(state);
}

}
