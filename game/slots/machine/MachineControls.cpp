#include "engine/core/Clock.h"
#include "engine/scene/SceneHooks.h"
#include "engine/ui/controls/Taps.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/haptics/HapticsManager.h"
#include "framework/ui/animation/OnPointerTrigger.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/machine/SpinTimeoutView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// The spin button. `Meaning` says what a press on it means now, and `RowOf` what the button then shows and does. It acts when the player's
// finger goes up on it, if it still means the same as when the finger came down. Only STOP for auto spins acts on touch, so that no further
// bet is taken before the finger goes up.

SpinPress BaseSlotsMachineView::Meaning() const {
    using enum SpinPress;
    if (onLentPress) return Lent;
    if (CanEndAutoSpins()) return EndSpins;
    if (!ActiveController() || IsHeld() || IsPurchasing() || isAborted) return Nothing;
    if (ResultsRenderer()->KeepsSpinButton()) return Nothing;
    if (isNextButtonMode) return Next;
    if (IsSpinning()) return isResultReceived && !isForcedStop ? StopReels : Nothing;
    // While a win is shown, a press usually starts the next spin. But if the spin has won a jackpot, it only shortens the show, so that the
    // player still sees the jackpot's name. The same holds where free spins follow a paid one or end, so that he never pays by mistake.
    const bool isAtBorder = IsFreeGameTriggered() || DoesNextSpinCost() != DidSpinCost();
    if (IsFeaturePlayingItself() || (IsShowingWinnings() && (isAtBorder || HasJackpotWins()))) return Hurry;
    if (!DoesNextSpinCost()) return SpinFree;
    return IsInCompetitiveGame() && !Battle()->CanSpin() ? Nothing : SpinPaid;
}

struct BaseSlotsMachineView::SpinButtonRow {
    const char *caption, *lineBelow = "";
    void (BaseSlotsMachineView::*onRelease)() = nullptr;
    void (BaseSlotsMachineView::*onTouch)() = nullptr;
};

BaseSlotsMachineView::SpinButtonRow BaseSlotsMachineView::RowOf(SpinPress meaning) {
    using enum SpinPress;
    using View = BaseSlotsMachineView;
    switch (meaning) {
    case Nothing: return {"SpinButtonLabel"};
    case Lent: return {"SpinButtonLabel", "TapToSpin", &View::PressLentButton};
    case EndSpins: return {.caption = "StopButtonLabel", .onTouch = &View::StopAutoSpins}; // LineBelow adds how many spins are left
    case Next: return {"NextButtonLabel"}; // an open message covers the button, and handles the tap itself
    case StopReels: return {"StopButtonLabel", "", &View::StopReels};
    case Hurry: return {"SpinButtonLabel", "", &View::Hurry};
    case SpinFree: return {"SpinButtonLabel", "TapToSpin", &View::SpinOnce};
    case SpinPaid: return {"SpinButtonLabel", "HoldForAutoSpinLabel", &View::SpinOnce};
    }
    return {""};
}

void BaseSlotsMachineView::RefreshSpinButton() {
    using enum SpinPress;
    const SpinPress now = Meaning();
    // While the machine is held, the player may tap the button to speed up what is shown. So what the button does after that counts as new,
    // even if it is the same as before.
    if ((now != Nothing || IsHeld()) && now != StopReels && now != latestMeaning) NoteNewMeaning(now);

    const SpinButtonRow row = RowOf(now);
    const std::string line = LineBelow(now);
    SpinButton()->SetInteractable(row.onRelease || row.onTouch);
    SpinButtonText()->SetText(GetLocalizedString(row.caption));
    SpinButtonSubText()->SetText(line);
    SpinButtonSubText()->OwnerSceneObject().SetActive(!line.empty());
    if (!bottomBarView) return;
    bottomBarView->ShowStop(now == EndSpins || now == StopReels);
    bottomBarView->ShowEndless(now == EndSpins && orders == EndlessSpins);
    bottomBarView->AskForTap(now == Lent || now == SpinFree);
    bottomBarView->TellThatHoldingPlaysAll(now == SpinFree);
    if (const auto clock = bottomBarView->SpinTimeout()) ShouldDisplayspinTimeout() ? clock->Display() : clock->Close();
}

// Called when a press on the spin button would now do something else. If it would now take a bet or press a feature's button, taps are
// ignored for a moment, as the player may not have seen the change.
void BaseSlotsMachineView::NoteNewMeaning(SpinPress now) {
    latestMeaning = now;
    if (now == SpinPress::SpinPaid || now == SpinPress::Lent) Taps::Renew(SpinButton()->OwnerSceneObject());
}

std::string BaseSlotsMachineView::LineBelow(SpinPress now) const {
    using enum SpinPress;
    if (now == EndSpins && orders > 0 && orders != EndlessSpins)
        return Format("{0} {1}", orders, GetLocalizedString(orders == 1 ? "Spin" : "Spins"));
    // While the reels turn, the line depends on whether this spin took a bet, and not on whether the next one will. Otherwise it would tell
    // the player before the reels stop that he has won free games.
    const bool isOfReels = now == StopReels || (now == Nothing && IsSpinning());
    const std::string key = !isOfReels ? RowOf(now).lineBelow : DidSpinCost() ? "HoldForAutoSpinLabel" : "";
    return key.empty() ? "" : GetLocalizedString(key);
}

bool BaseSlotsMachineView::StillMeansStop() const { return stopFrame > SceneHooks::FrameBefore(Taps::FramesToReact); }

void BaseSlotsMachineView::OnSpinButtonPointerChange(bool isPointerDown, Ref<OnPointerTrigger>) {
    const SpinPress now = Meaning(), said = std::exchange(pressed, isPointerDown && !StillMeansStop() ? now : SpinPress::Nothing);
    const auto act = isPointerDown ? RowOf(now).onTouch : said == now ? RowOf(said).onRelease : nullptr;
    if (act) (this->*act)();
}

void BaseSlotsMachineView::OnSpinButtonHoldTrigger() {
    if (pressed == SpinPress::Lent) return; // a feature has borrowed the button, and reacts only when the player lets go
    const SpinPress said = std::exchange(pressed, SpinPress::Nothing);
    const bool stopsRespin = said == SpinPress::StopReels && !DidSpinCost() && !IsFeaturePlayingItself();
    if (said == SpinPress::SpinFree || stopsRespin) return PlayRespins();
    const bool offersSpins = said == SpinPress::SpinPaid || (said == SpinPress::StopReels && DidSpinCost());
    if (const auto battle = Battle(); battle && offersSpins) OrderSpins(battle->RemainingSpins());
    else ToggleAutoSpinSelector(offersSpins);
}

void BaseSlotsMachineView::PressLentButton() {
    const Delegate<void()> press = onLentPress; // a copy, as the call may replace `onLentPress`
    press();
}

void BaseSlotsMachineView::StopAutoSpins() {
    EndAutoSpins();
    if (IsSpinning()) StopReels();
    else AudioUtils::PlayButtonSound();
}

void BaseSlotsMachineView::StopReels() {
    isForcedStop = true;
    AudioUtils::PlayAudioClip(GameSettings().StopSpinButtonSoundId());
    RequestStopSpin();
}

void BaseSlotsMachineView::Hurry() {
    if (IsShowingWinnings()) SkipWinnings();
    else pause = 0;
}

void BaseSlotsMachineView::SpinOnce() {
    Hurry();
    // `Hurry` has skipped the rest of the last win's show. If a message about a big win follows now, or if a window has just opened, no
    // spin starts yet.
    if (!IsReadyToSpin() || IsBehindWindow(*this)) return;
    HapticsManager::Play(Haptic::Light);
    if (DoesNextSpinCost()) OrderSpins(1);
    else RequestSpin();
}

// Orders `count` spins for which the player pays. RequestSpin starts them one by one, and counts `orders` down.

void BaseSlotsMachineView::OrderSpins(int count) {
    orders = count;
    pause = 0;
    SpinIfWanted();
}

void BaseSlotsMachineView::EndAutoSpins() {
    orders = 0;
    playsRespins = false;
}

bool BaseSlotsMachineView::IsAutoSpin() const {
    return IsInStandardGame() && (orders > 0 || (playsRespins && ActiveController() && !DoesNextSpinCost()));
}

bool BaseSlotsMachineView::IsFeaturePlayingItself() const { return !IsInStandardGame() || (!DoesNextSpinCost() && HasAutomaticRespins()); }

// Called once a frame: starts auto spins, free spins and respins as soon as the machine is ready and no window covers it.
void BaseSlotsMachineView::SpinIfWanted() {
    constexpr double GlanceSeconds = 0.3;
    if (pause > 0 || !(IsAutoSpin() || IsFeaturePlayingItself()) || !IsReadyToSpin()) return;
    if (IsBehindWindow(*this)) pause = GlanceSeconds;
    else if (!RequestSpin()) PauseBeforeNextSpin();
}

void BaseSlotsMachineView::PauseBeforeNextSpin() {
    const int divisor = isInTurboMode ? std::max(GameSettings().GlobalTurboMultiplier(), 1) : 1;
    pause = GameSettings().AutoSpinDelayMS() / 1000.0 / divisor;
}

void BaseSlotsMachineView::OnUpdate() {
    if (!ActiveController()) return;
    pause -= Clock::DeltaTime();
    SpinIfWanted();
}

void BaseSlotsMachineView::OnLateUpdate() {
    if (!ActiveController() || !SpinButton()) return;
    RefreshSpinButton();
    RefreshControls();
}

void BaseSlotsMachineView::ToggleAutoSpinSelector(bool isOn) {
    if (const auto selector = AutoSpinSelector()) selector->ToggleVisibility(isOn);
}

void BaseSlotsMachineView::OnAutoSpinSelecedEvent(const Ptr<SlotsViewEvent>& event) {
    if (!event || !event->AutoSpinSelector || !IsInStandardGame()) return;
    ToggleAutoSpinSelector(false);
    const int count = event->AutoSpinSelector->NumberOfSpins();
    const auto logic = ActiveController();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordAutoSpinSelection(ActiveSlotsConfigVO()->Id, CasinoGameEnum(), count, logic->PendingPlayerBet(),
                                           logic->CurrentSpinMultiplierBetLevel(), logic->CurrentSpinBetMultiplier());
    OrderSpins(count);
}

void BaseSlotsMachineView::OnBettingChanged() {
    const auto logic = ActiveController();
    logic->SetPendingPlayerBetMultiplier(BettingView()->CurrentBetMultiplier());
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnBetChanged, logic, 1, logic->PendingPlayerBetMultiplier());
}

bool BaseSlotsMachineView::CanLeave() const {
    const bool isBusy = IsSpinning() || IsHeld() || IsPurchasing() || isNextButtonMode || orders > 0;
    return !isBusy && DoesNextSpinCost() && !BlockCriticalButtons();
}

// Whether the player can change the bet. After a win he can't until the message about it has come, as the choice of the message depends on
// how many times his bet he has won.
bool BaseSlotsMachineView::CanBet() const {
    const ResultStepEnum step = ResultsRenderer()->CurrentResultStep();
    const bool isWinAhead = IsShowingWinnings() && step != ResultStepEnum::Idle && step < ResultStepEnum::MatchesWin;
    return CanLeave() && !isWinAhead && !IsInCompetitiveGame();
}

bool BaseSlotsMachineView::CanBuy() const { return CanBet() && currentMachineState == MachineState::Idle && IsHyperBonusOffered(); }

void BaseSlotsMachineView::RefreshControls() {
    if (BettingView()->IsBettingControlsActive() != CanBet()) BettingView()->ToggleActive(CanBet());
    if (hyperBonusButton) {
        hyperBonusButton->SetInteractable(CanBuy());
        ToggleHyperBonusTextAnimationBool(CanBuy());
    }
    if (CanLeave() == isWayOutOpen) return;
    isWayOutOpen = CanLeave();
    ownerHomeView->TopBarHostcomponent()->ToggleCriticalButtons(isWayOutOpen);
    ToggleCriticalButtons(isWayOutOpen);
}

void BaseSlotsMachineView::ToggleCriticalButtons(bool isOn) {
    for (const Ref<Button>& button : {InfoButton(), bottomBarView->BingoButton()}) button->SetInteractable(isOn);
    ownerHomeView->Guests().ToggleCriticalContent(isOn);
}

}
