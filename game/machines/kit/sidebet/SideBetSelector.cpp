#include "game/machines/kit/sidebet/SideBetSelector.h"

#include "engine/platform/Input.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"

namespace Com::Velquor::Corvane {

COMPONENT(SideBetButton)
COMPONENT(SideBetLadder)
COMPONENT(SideBetStepper)

void SideBetSelector::Populate(Ref<BaseSlotsMachineView> ownerMachineView) {
    machine = std::move(ownerMachineView);
    if (helpButton) {
        helpPopupContainer->SetActive(false);
        helpButton->SetOnClick({this, &SideBetSelector::OpenHelpPopup});
    }
    Refresh();
}

void SideBetSelector::OnUpdate() {
    Refresh();
    // The first release is that of the tap which opened it.
    if (helpPopupContainer && helpPopupContainer->IsActive() && Input::WasPointerReleased() && ++numOfTouchRelease > 1) HideHelpPopup();
}

void SideBetSelector::ToggleAllButtonsInteraction(bool isInteractable) {
    isAllowed = isInteractable;
    Refresh();
}

bool SideBetSelector::CanChange() const {
    return isAllowed && machine->CurrentMachineState() == BaseSlotsMachineView::MachineState::Idle && machine->IsInStandardGame() &&
           !machine->IsAutoSpin() && machine->BettingView()->IsBettingControlsActive() && !machine->ActiveController()->IsFreeOfCharge();
}

void SideBetSelector::Refresh() {
    if (!machine || !machine->ActiveController()) return;
    const int level = machine->ActiveController()->AdditionalBetIndex();
    const bool canChange = CanChange();
    if (level == currentBetIndex && canChange == isUnlocked) return;
    currentBetIndex = level;
    ShowLevel(isUnlocked = canChange);
    if (helpButton) helpButton->SetInteractable(canChange);
}

void SideBetSelector::Choose(int level) {
    if (!CanChange()) return;
    AudioUtils::PlayButtonSound();
    SideBet::Announce(std::clamp(level, 0, HighestLevel()));
    Refresh();
}

void SideBetSelector::OpenHelpPopup() {
    numOfTouchRelease = 0;
    if (helpPopupContainer->IsActive()) return HideHelpPopup();
    AudioUtils::PlayButtonSound();
    helpPopupContainer->SetActive(true);
}

void SideBetSelector::HideHelpPopup() {
    AudioUtils::PlayButtonSound();
    helpPopupContainer->SetActive(false);
}

void SideBetButton::ShowState(bool isLit, bool isInteractable) {
    animator->SetBool("IsOn", isOn = isLit);
    betButton->SetInteractable(isInteractable);
}

void SideBetLadder::Populate(Ref<BaseSlotsMachineView> ownerMachineView) {
    for (int i = 0; i < betSelectorsButtons.Count(); ++i)
        betSelectorsButtons[i]->BetButton()->SetOnClick({this, [this, i] { OnBetToggle(firstLevel + i); }});
    Base::Populate(std::move(ownerMachineView));
}

void SideBetLadder::OnBetToggle(int level) {
    Machine().ResultsRenderer()->ClearAllSymbolsHighlights();
    Machine().ToggleAllSymbolsAnimations(false);
    const bool switchesOff = litPress == LitPress::SwitchesOff ? level <= CurrentBetIndex() : level == CurrentBetIndex();
    Choose(switchesOff ? level - 1 : level);
}

void SideBetLadder::ShowLevel(bool isInteractable) {
    for (int i = 0; i < betSelectorsButtons.Count(); ++i)
        betSelectorsButtons[i]->ShowState(firstLevel + i <= CurrentBetIndex(), isInteractable);
}

void SideBetStepper::Populate(Ref<BaseSlotsMachineView> ownerMachineView) {
    upButton->SetOnClick({this, [this] { Choose(CurrentBetIndex() + 1); }});
    downButton->SetOnClick({this, [this] { Choose(CurrentBetIndex() - 1); }});
    Base::Populate(std::move(ownerMachineView));
}

void SideBetStepper::ShowLevel(bool isInteractable) {
    for (int level = 0; level < levelImages.Count(); ++level) levelImages[level]->SetActive(level == CurrentBetIndex());
    upButton->SetInteractable(isInteractable && CurrentBetIndex() < HighestLevel());
    downButton->SetInteractable(isInteractable && CurrentBetIndex() > 0);
}

}
