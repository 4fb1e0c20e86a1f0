#include "framework/services/audio/AudioUtils.h"
#include "framework/services/gateway/BaseGateway.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/BattlesContract.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/IMachineGuest.h"
#include "game/slots/machine/LastLook.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr float SoundFadeSeconds = 0.2f;
constexpr float LookSeconds = 0.6f;

std::string SoundOf(const SlotsConfigVO& config, std::string SlotAudioConfigVO::*sound) {
    const auto audio = config.AudioConfigVO();
    return audio ? (*audio).*sound : "";
}

}

void EndAfterALook(BaseSlotsMachineView& machine, const Delegate<void()>& endFeature) {
    if (machine.ResultsRenderer()->HasWins()) endFeature();
    else CallAfter(LookSeconds, machine.Hold("a look at the last spin", endFeature));
}

Delegate<void()> BaseSlotsMachineView::Hold(const char* reason, Delegate<void()> engineStep, Waits waits) {
    Delegate<void()> answer = holds.Open(reason, std::move(engineStep), waits);
    NoteProgress();
    return answer;
}

void BaseSlotsMachineView::NoteProgress(double secondsToRead) {
    holds.NoteProgress();
    hangWatch.NoteProgress();
    if (!IsHeld() && !isNextButtonMode) return;
    // `haste` may show a hint in the bottom bar that a tap speeds up the animations. During auto spins it gets no bar, as the hint would
    // cover the STOP button.
    haste.NoteStep(&hangWatch, CanEndAutoSpins() ? nullptr : bottomBarView, IsAutoSpin(), secondsToRead);
}

std::string BaseSlotsMachineView::WaitsFor() const {
    if (!ActiveController()) return "its game";
    if (IsHeld()) return holds.Reason();
    if (IsPurchasing()) return "the reply to a purchase";
    if (isAborted) return "nothing, after a fatal error";
    if (IsSpinning()) return isResultReceived ? "the reels" : "the reply to a spin";
    if (isNextButtonMode) return "a message";
    if (currentMachineState != MachineState::Idle) return "the results: " + ResultsRenderer()->WaitsFor();
    return IsAutoSpin() || IsFeaturePlayingItself() ? "its next spin" : "";
}

bool BaseSlotsMachineView::IsRequestUnderWay() const {
    const auto gateway = Cast<BaseGateway>(GameEngine::Gateway());
    return gateway && gateway->IsBusy();
}

Ref<IBattles> BaseSlotsMachineView::Battle() const { return IsInCompetitiveGame() ? GameEngine::GetService<IBattles>() : nullptr; }

bool BaseSlotsMachineView::IsReadyToSpin() const {
    if (!ActiveController() || ActiveController()->IsFatalGameError()) return false;
    if (IsShowingWinnings() || IsSpinning() || isAborted || IsHeld() || IsPurchasing()) return false;
    if (isModalPopupDisplayed || isNextButtonMode || IsCovered()) return false;
    if ((IsInFreeGame() && freeLogic->IsLastSpin()) || (IsInBonusGame() && bonusLogic->IsLastSpin())) return false;
    const auto battle = Battle();
    // In a battle, CanSpin is false after the last spin, but the respins that it has won may still be played.
    return !battle || (battle->IsConnected() && (!DoesNextSpinCost() || battle->CanSpin()));
}

std::int64_t BaseSlotsMachineView::ActiveCurrency() const {
    return IsInvitational() ? PlayerStats()->InvitationalCurrency() : PlayerStats()->RegularCurrency();
}

bool BaseSlotsMachineView::CanAffordSpin(std::int64_t currency, std::int64_t bet) const { return !DoesNextSpinCost() || currency >= bet; }

bool BaseSlotsMachineView::RequestSpin() {
    if (!IsReadyToSpin() || (DoesNextSpinCost() && orders < 1)) return false;
    if (!Guests().All([](const auto& guest) { return guest->AllowsSpin(); })) {
        EndAutoSpins();
        return false;
    }
    if (!IsInCompetitiveGame() && !CanAffordSpin()) {
        RefuseForLowBalance();
        return false;
    }
    didSpinCost = DoesNextSpinCost();
    if (didSpinCost) {
        playsRespins = isHyperBonusActive = false;
        if (orders != EndlessSpins) --orders;
    }
    isResultReceived = isForcedStop = false;
    ActiveController()->RequestSpin();
    return true;
}

void BaseSlotsMachineView::RefuseForLowBalance() {
    EndAutoSpins();
    if (!IsInvitational() && !isModalPopupDisplayed) ShowLowCoinsPopup({this, &BaseSlotsMachineView::OnOutOfCoinsPopupResult});
    GameEngine::DispatchEvent(SlotsControllerEvent::OnCannotAffordSpin);
}

void BaseSlotsMachineView::OnStartSpinRequestSuccessEvent(const Ptr<IGameEvent>&) {
    AudioUtils::PlayAudioClip(SoundOf(*ActiveSlotsConfigVO(), &SlotAudioConfigVO::PlayButtonSound));
    StartSpin();
    // A free spin leaves the top bar alone, as its feature may add all wins there at the end.
    if (DidSpinCost()) {
        if (DooberManager* doobers = GameEngine::FindService<DooberManager>()) doobers->ClearCurrentDoober();
        StatsView()->Refresh();
    }
    RefreshSpinCounters();
    if (ActiveController()->WasBetDeducted())
        for (const auto& guest : Guests()) guest->OnBetTaken();
}

void BaseSlotsMachineView::StartSpin() {
    currentMachineState = MachineState::Spinning;
    SetCurrentPayResultsList({});
    ResultsRenderer()->OnNewSpin();
    isSpinning = true;
    PlayInteractiveSpinMusic();
    // Reset before the reply comes, as a reel that doesn't turn in this spin may report by then that it has stopped.
    numberOfStoppedReels = currentStopSoundIndex = numberOfScatterSoundsPlayed = 0;
    isResultProcessed = false;
    hangWatch.NoteProgress();
    PreReelsSpinLoopStart();
    for (const auto& reel : ReelViews(Reels())) reel->Spin();
    AudioUtils::PlayAudioClip(SoundOf(*ActiveSlotsConfigVO(), &SlotAudioConfigVO::SpinSound), SoundFadeSeconds);
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnSpinStarted, ActiveController(), 1);
}

void BaseSlotsMachineView::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    const auto result = Cast<SlotsControllerEvent>(event);
    if (!result || result->SlotsController != ActiveController()) return;
    overrideTurboModeAnticipation = SetAnticipationSounds();
    SetReelsSpinData();
    isResultReceived = true;
    if ((isForcedStop || isInTurboMode) && !overrideTurboModeAnticipation) RequestStopSpin();
    // If no reel turns in this spin, none reports that it has stopped. The result is then processed in the next frame, when the whole reply
    // has been stored.
    if (IsSpinning() && HaveAllReelsStopped()) CallAfter(0, {this, &BaseSlotsMachineView::ProcessStoppedReels});
}

void BaseSlotsMachineView::SetMainReelsSpinData() {
    const auto logic = ActiveController();
    for (int i = 0; i < Reels().Count(); ++i)
        Reels()[i]->SetSpinResult(logic->CurrentSpinIndices()[i].First(), logic->CurrentReelsSymbols()[i], ExtendedReelSpinTimesArr().At(i),
                                  OverrideReelStopSoundArr().At(i));
}

void BaseSlotsMachineView::RequestStopSpin() {
    if (isResultReceived && !IsHeld()) ForceStop(Reels());
}

void BaseSlotsMachineView::ForceStop(ReelViews turning) {
    const int first = std::max(0, turning.FindIndex([](const Ref<BaseReelView>& reel) {
        return reel->RemainingSpinFrames() > BaseReelView::SpinStopFrameBuffer;
    }));
    for (int i = first; i < std::min(NumberOfReels(), turning.Count()); ++i) turning[i]->ForceStop(2 * (i - first), true);
}

void BaseSlotsMachineView::OnReelStopped(Ref<BaseReelView> reelView) {
    ++numberOfStoppedReels;
    AudioUtils::StopAudioClip(WindUpSoundId(), SoundFadeSeconds);
    if (numberOfStoppedReels < NumberOfReels() && ShouldPlayWindUpSound(reelView)) AudioUtils::PlayAudioClip(WindUpSoundId());
    if (const Ref<BaseReelView> next = Reels().At(numberOfStoppedReels)) next->OnPreviousReelStopped();
    if (HaveAllReelsStopped()) ProcessStoppedReels();
}

void BaseSlotsMachineView::ProcessStoppedReels() {
    if (!isResultReceived || std::exchange(isResultProcessed, true)) return;
    AudioUtils::StopAudioClip(SoundOf(*ActiveSlotsConfigVO(), &SlotAudioConfigVO::SpinSound), SoundFadeSeconds);
    UnDimAllReels();
    ResultsRenderer()->EndPreviousWin();
    SetCurrentPayResultsList(ActiveController()->ProcessResult());
    if (HasJackpotWins()) DispatchJackpotWonEvent();
    PreOnAllReelsStopped();
}

void BaseSlotsMachineView::DispatchJackpotWonEvent() {
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnJackpotHit, ActiveController(), 1);
}

void BaseSlotsMachineView::PreOnAllReelsStopped() {
    isSpinning = false;
    stopFrame = Clock::Frame();
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnReelsStopped, ActiveController());
    OnAllReelsStopped();
}

void BaseSlotsMachineView::OnAllReelsStopped() {
    currentMachineState = MachineState::ShowingResults;
    // Records the spin before OnSpinStopped: if the spin has won nothing, that call may already start what comes next.
    RecordSpinResultAnalytics();
    ResultsRenderer()->OnSpinStopped();
}

void BaseSlotsMachineView::SkipWinnings() {
    if (!isNextButtonMode && !IsHeld()) ResultsRenderer()->Skip();
}

void BaseSlotsMachineView::BecomeIdle() {
    currentMachineState = MachineState::Idle;
    PauseBeforeNextSpin();
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnAllWinningsDisplayed, ActiveController());
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnMachineIdle, ActiveController());
    EvaluateTournamentRank();
    EvaluateRewards();
}

void BaseSlotsMachineView::TellBattleOfResult() {
    if (const auto battle = Battle()) battle->OnResultRendered();
}

// Lets the win meter add up the wins of spins that belong together, such as respins. Afterwards it keeps their sum.
void BaseSlotsMachineView::FollowRun() {
    const SpinRun run = Run();
    if (!IsInStandardGame()) return;
    if (run.IsWon()) ResultsRenderer()->OnGameChanged(true);
    if (run.IsOver()) ResultsRenderer()->KeepSum();
}

void BaseSlotsMachineView::OnResultRenderCompleted() {
    FollowRun();
    BecomeIdle();
    TellBattleOfResult();
    if (IsInBonusGame() && bonusLogic->IsLastSpin()) EndAfterALook(*this, {this, &BaseSlotsMachineView::OnBonusGameEnded});
    else if (IsInFreeGame() && freeLogic->IsLastSpin()) EndAfterALook(*this, {this, &BaseSlotsMachineView::OnFreeGameEnded});
}

void BaseSlotsMachineView::PauseSpin() {
    isAborted = true;
    for (const auto& reel : Reels()) reel->SetIsPaused(true);
}

void BaseSlotsMachineView::DimOtherReels(int exceptReel) {
    for (const auto& reel : Reels())
        if (reel->ReelNumber() != exceptReel) reel->ToggleReelDimmer(true);
}

void BaseSlotsMachineView::UnDimAllReels() {
    for (const auto& reel : Reels()) reel->ToggleReelDimmer(false);
}

void BaseSlotsMachineView::ToggleAllSymbolsAnimations(bool isOn) {
    for (const auto& reel : Reels()) reel->ToggleAllSymbolsAnimations(isOn);
}

bool BaseSlotsMachineView::ShouldDisplayspinTimeout() const {
    const auto battle = Battle();
    return battle && battle->IsConnectedToGame() && !battle->IsFatalError() && IsInStandardGame() && !IsAutoSpin() && IsReadyToSpin() &&
           currentMachineState == MachineState::Idle && !IsFreeGameTriggered();
}

// Called when the player has let the battle's time for a spin run out: spins for him, even if a window covers the machine.
void BaseSlotsMachineView::OnSpinTimeoutEvent() {
    if (!IsInCompetitiveGame() || !IsReadyToSpin()) return;
    if (DoesNextSpinCost()) orders = std::max(orders, 1);
    RequestSpin();
}

}
