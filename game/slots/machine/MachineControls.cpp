#include "framework/services/audio/AudioUtils.h"
#include "framework/services/haptics/HapticsManager.h"
#include "framework/ui/animation/OnPointerTrigger.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/machine/LentSpinButton.h"
#include "game/slots/machine/SpinPrice.h"
#include "game/slots/machine/SpinTimeoutView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

namespace {

void ShowOrHide(Label& label, const std::string& text) {
    label.SetText(text);
    label.OwnerSceneObject().SetActive(!text.empty());
}

}

// The spin button

void BaseSlotsMachineView::OnSpinButtonPointerChange(bool isPointerDown, Ref<OnPointerTrigger>) {
    // A press on NEXT, or during a show, must not spin, and take a bet, when that ends before the finger lifts.
    if (isPointerDown && (isNextButtonMode || IsHeld())) isSpinHoldTriggered = true;
    if (isPointerDown) SpinPrice::Of(*this).NotePress(*this);
    LentSpinButton::Of(*this).OnPointerChange(isPointerDown);
    // Every release ends a hold, also one on a button that was switched off meanwhile.
    const bool endsHold = !isPointerDown && std::exchange(isSpinHoldTriggered, false);
    if (isPointerDown || endsHold || !ActiveController() || isNextButtonMode || IsHeld()) return;
    // What he pressed still said STOP, perhaps because the reels were quicker than his finger.
    if (!SpinButton()->Interactable() || (SpinPrice::IsDue(*this) && !IsSpinning() && !SpinPrice::Of(*this).IsMeant())) return;
    isForcedStop = false;
    if (IsShowingWinnings()) {
        isSkipped = true;
        SkipWinnings();
        // Its great win comes now. What he taps next closes that.
        if (ResultsRenderer()->CurrentResultStep() == ResultStepEnum::MatchesWin) isSkipped = false;
    } else {
        if (IsInStandardGame() && (IsAutoSpin() || IsSpinning())) { // the last respin is no auto spin any more
            autoSpins.parked = 0;                                   // nor shall those that take bets come back after respins
            ToggleAutoSpin(false);
        }
        if (IsSpinning()) {
            isForcedStop = true;
            AudioUtils::PlayAudioClip(GameSettings().StopSpinButtonSoundId());
            RequestStopSpin();
        } else {
            HapticsManager::Play(Haptic::Light);
            RequestSpin();
        }
    }
    RefreshSpinButton();
}

void BaseSlotsMachineView::OnSpinButtonHoldTrigger() {
    const bool offersNone = isNextButtonMode || LentSpinButton::Of(*this).IsLent() || !IsInStandardGame() || IsAutoSpin() ||
                            SpinPrice::Of(*this).HasEndedAutoSpins();
    if (!SpinButton()->Interactable() || offersNone) return ToggleAutoSpinSelector(false);
    isSpinHoldTriggered = true;
    const auto battle = Battle();
    if (!battle) return ToggleAutoSpinSelector(true);
    autoSpins.left = battle->RemainingSpins();
    ToggleAutoSpin(true);
}

void BaseSlotsMachineView::ToggleSpinButtonInteraction(bool isInteractable) {
    wanted.spin = isInteractable;
    const bool canSpin = isInteractable && !isForcedDisabledSpinButton && !IsHeld();
    // STOP works in the midst of a show, too.
    const bool canStop = IsAutoSpin() && isResultReceived && SpinPrice::IsDue(*this);
    SpinButton()->SetInteractable(canSpin || canStop || LentSpinButton::Of(*this).IsLent());
}

void BaseSlotsMachineView::ToggleNextButtonMode(bool isOn) {
    isNextButtonMode = isOn;
    RefreshSpinButton();
}

void BaseSlotsMachineView::RefreshSpinButton() {
    SpinPrice::Of(*this).Refresh(*this);
    const auto battle = Battle();
    if (isNextButtonMode || (battle && IsInStandardGame() && !ActiveController()->IsFreeOfCharge() && !battle->CanSpin())) {
        SpinButtonText()->SetText(GetLocalizedString(isNextButtonMode ? "NextButtonLabel" : "SpinButtonLabel"));
        if (bottomBarView) bottomBarView->ShowStop(false);
        SpinButtonSubText()->SetText("");
        HideSpinButtonSubText();
        ToggleSpinButtonInteraction(isNextButtonMode);
        if (battle) ToggleSpinTimeout(false);
        return;
    }
    if (!IsInStandardGame()) autoSpins.left = 0;
    RefreshSpinButtonCaption();
    RefreshSpinButtonSubText();
    if (!battle) return;
    const bool waitsForPlayer = ShouldDisplayspinTimeout();
    ToggleSpinTimeout(waitsForPlayer);
    if (waitsForPlayer) ToggleSpinButtonInteraction(true);
}

void BaseSlotsMachineView::RefreshSpinButtonCaption() {
    const bool isLent = LentSpinButton::Of(*this).IsLent();
    // Those that take bets can be ended at any time. All others have been paid for, and a press on their win hurries them.
    const bool endsAutoSpins = IsAutoSpin() && (!IsShowingWinnings() || SpinPrice::IsDue(*this));
    const bool stops = !isLent && (IsSpinning() ? isResultReceived : endsAutoSpins);
    SpinButtonText()->SetText(GetLocalizedString(stops ? "StopButtonLabel" : "SpinButtonLabel"));
    if (bottomBarView) bottomBarView->ShowStop(stops);
    if (IsSpinning()) ToggleSpinButtonInteraction(isResultReceived && !isForcedStop);
}

void BaseSlotsMachineView::RefreshSpinButtonSubText() {
    Label& label = *SpinButtonSubText();
    // The reply is here before the reels, or the wheel after them, tell what it brings.
    const bool isFeatureTold = IsFreeGameTriggered() && currentMachineState != MachineState::Spinning,
               offersNone = isFeatureTold || !IsInStandardGame() || IsAutoSpin() || isForcedDisabledSpinButton;
    // The last spin of a feature has none left of its own, and the parked ones go on after it.
    const int spins = autoSpins.left > 0 || offersNone ? autoSpins.left : autoSpins.parked;
    const bool isLent = LentSpinButton::Of(*this).IsLent(), isEndless = spins == AutoSpins::Endless && !isLent;
    // Respins of the base game wait for the player, unlike free spins.
    const bool isTapDue = isLent || (!offersNone && !IsSpinning() && ActiveController()->IsFreeOfCharge());
    if (isLent) ShowOrHide(label, GetLocalizedString("TapToSpin"));
    else if (spins > 0 && !isEndless) ShowOrHide(label, Format("{0} {1}", spins, GetLocalizedString(spins == 1 ? "Spin" : "Spins")));
    else if (offersNone || isEndless) ShowOrHide(label, "");
    else if (!IsSpinning()) ShowOrHide(label, GetLocalizedString(isTapDue ? "TapToSpin" : "HoldForAutoSpinLabel"));
    if (bottomBarView) {
        bottomBarView->ShowEndless(isEndless);
        bottomBarView->AskForTap(isTapDue);
    }
    if (IsHideSpinButtonSubText()) HideSpinButtonSubText();
}

void BaseSlotsMachineView::HideSpinButtonSubText() {
    SpinButtonSubText()->OwnerSceneObject().SetActive(false);
    if (!bottomBarView) return;
    bottomBarView->ShowEndless(false);
    bottomBarView->AskForTap(false);
}

void BaseSlotsMachineView::ToggleSpinTimeout(bool isDisplayed) {
    const Ref<SpinTimeoutView> clock = bottomBarView ? bottomBarView->SpinTimeout() : nullptr;
    if (clock) isDisplayed ? clock->Display() : clock->Close();
}

// Auto spin

void BaseSlotsMachineView::ToggleAutoSpinSelector(bool isOn) {
    if (const auto selector = AutoSpinSelector()) selector->ToggleVisibility(isOn);
}

void BaseSlotsMachineView::OnAutoSpinSelecedEvent(const Ptr<SlotsViewEvent>& event) {
    if (!event || !event->AutoSpinSelector || !IsInStandardGame()) return;
    ToggleAutoSpinSelector(false);
    SpinPrice::Of(*this).SetHasEndedSpins(false);
    autoSpins.left = event->AutoSpinSelector->NumberOfSpins();
    const auto logic = ActiveController();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordAutoSpinSelection(ActiveSlotsConfigVO()->Id, CasinoGameEnum(), autoSpins.left, logic->PendingPlayerBet(),
                                           logic->CurrentSpinMultiplierBetLevel(), logic->CurrentSpinBetMultiplier());
    ToggleAutoSpin(true);
}

void BaseSlotsMachineView::ToggleAutoSpin(bool isOn) {
    autoSpins.isOn = isOn;
    if (isOn && !IsSpinning() && IsInStandardGame()) {
        if (IsBehindWindow(*this)) {
            ToggleHyperBonusButton(false); // nothing can be bought before a respin that waits
            ScheduleAutoSpin();
        } else {
            RequestSpin();
        }
    }
    if (!autoSpins.isOn) autoSpins.Unschedule();
    if (!isOn) autoSpins.left = 0;
    ToggleSpinButtonInteraction(wanted.spin);
    RefreshSpinButton();
    if (!isOn && IsSpinning()) HideSpinButtonSubText(); // it has told how many were left
    if (!isOn && currentMachineState == MachineState::Idle && IsInStandardGame()) ToggleHyperBonusButton(true);
}

void BaseSlotsMachineView::ScheduleAutoSpin() { autoSpins.Schedule(isInTurboMode, {this, &BaseSlotsMachineView::OnAutoSpinTimeDone}); }

void BaseSlotsMachineView::OnAutoSpinTimeDone() {
    if (IsBehindWindow(*this)) return ScheduleAutoSpin();
    autoSpins.Unschedule();
    RefreshBettingControls();
    RequestSpin();
}

void BaseSlotsMachineView::CancelAutoSpin() {
    autoSpins.left = 0;
    HideSpinButtonSubText();
}

void BaseSlotsMachineView::ParkAutoSpins() {
    if (autoSpins.parked == 0) autoSpins.parked = autoSpins.left;
    CancelAutoSpin();
}

void BaseSlotsMachineView::ReturnAutoSpins() {
    autoSpins.left = std::exchange(autoSpins.parked, 0);
    const bool goesOn = autoSpins.left > 0;
    ToggleTopBarCriticalButtons(!goesOn);
    ToggleAutoSpin(goesOn);
}

// The bet and the buttons that lead away from the machine

void BaseSlotsMachineView::OnBettingChanged() {
    const auto logic = ActiveController();
    logic->SetPendingPlayerBetMultiplier(BettingView()->CurrentBetMultiplier());
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnBetChanged, logic, 1, logic->PendingPlayerBetMultiplier());
}

// A spin that costs nothing is played at the bet that has won it.
void BaseSlotsMachineView::ToggleBettingControlsActiveState(bool isActive) {
    wanted.bet = isActive;
    const bool isNextSpinFree = ActiveController() && ActiveController()->IsFreeOfCharge();
    BettingView()->ToggleActive(isActive && !isNextSpinFree && !IsInCompetitiveGame() && !IsHeld());
}

// What a result has won is told at the bet that has won it.
void BaseSlotsMachineView::RefreshBettingControls() {
    const ResultStepEnum step = ResultsRenderer()->CurrentResultStep();
    const bool isWinAhead = IsShowingWinnings() && step != ResultStepEnum::Idle && step < ResultStepEnum::MatchesWin;
    ToggleBettingControlsActiveState(!IsSpinning() && IsInStandardGame() && !IsAutoSpin() && !IsFreeGameTriggered() && !isWinAhead);
}

void BaseSlotsMachineView::ToggleCriticalButtons(bool active) {
    wanted.critical = active;
    if (active && IsHeld()) return LockControls(); // the host has switched its own on already
    for (const Ref<Button>& button : {InfoButton(), bottomBarView->BingoButton()}) button->SetInteractable(active);
    if (ownerHomeView) ownerHomeView->Guests().ToggleCriticalContent(active);
}

void BaseSlotsMachineView::ToggleTopBarCriticalButtons(bool active) { ownerHomeView->TopBarHostcomponent()->ToggleCriticalButtons(active); }

void BaseSlotsMachineView::GiveControlsBack() {
    ToggleAutoSpin(false);
    ToggleBettingControlsActiveState(true);
    ToggleTopBarCriticalButtons(true);
    RefreshSpinButton();
}

// Under a hold. Both go through the hooks, so that a machine's own controls follow.

void BaseSlotsMachineView::LockControls() {
    const auto asked = wanted;
    ToggleSpinButtonInteraction(false);
    ToggleBettingControlsActiveState(false);
    ToggleTopBarCriticalButtons(false);
    ToggleHyperBonusButton(false);
    wanted = asked;
}

void BaseSlotsMachineView::OnLastHoldClosed() {
    haste.End();
    const auto asked = wanted;
    ToggleSpinButtonInteraction(asked.spin);
    ToggleBettingControlsActiveState(asked.bet);
    ToggleTopBarCriticalButtons(asked.critical);
    ToggleHyperBonusButton(asked.purchase);
    RefreshSpinButton();
}

void BaseSlotsMachineView::RepeatRefusedRequest() {
    if (std::exchange(autoSpins.isOverdue, false) && (IsAutoSpin() || IsForcedAutoSpin()) && IsReadyToSpin()) OnAutoSpinTimeDone();
}

}
