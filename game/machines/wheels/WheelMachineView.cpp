#include "game/machines/wheels/WheelMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane {

COMPONENT(WheelMessageView)
COMPONENT(WheelResultsRenderer)

namespace {

// Before each message, and for the count of the win.
constexpr int WheelPauseMS = 1000;

}

void WheelMessageView::Tell(Ref<BaseSlotsMachineView> owner, std::int64_t winnings, Delegate<void()> done) {
    StartSequence(std::move(owner));
    onComplete = std::move(done);
    if (winningsText) TellWinnings(winningsText, winnings);
    Begin();
}

Timetable::Rows WheelMessageView::CreateTimetable() {
    return {{Step::Message, At(0), Visible(additionalSpinsAnimator, true)},
            {Step::Message, At(0.5), Ready(staysLong ? GenericAutoDismissMS() : ShortAutoDismissMS())},
            {Step::Finish, At(0), Visible(additionalSpinsAnimator, false)},
            {Step::Finish, At(0.5), Done()}};
}

void WheelMachineView::OnPopulate() {
    Base::OnPopulate();
    PopulateWheel();
    wheelSpinButton->SetOnClick({this, [this] {
                                     AudioUtils::PlayHappyButtonSound();
                                     StartWheelSpin();
                                 }});
    ToggleWheelButton(false);
    ToggleWheelStage(false);
}

void WheelMachineView::StartSpin() {
    wheelView->ResetWedgesState();
    Base::StartSpin();
}

void WheelMachineView::OnAllReelsStopped() {
    if (!WheelWon() && !WonWedgeId().empty()) LogMissingWedge(*this, WonWedgeId());
    if (!IsInStandardGame() || !WheelWon()) return Base::OnAllReelsStopped();
    showResults = Hold("the wheel", {this, [this] { Base::OnAllReelsStopped(); }}, Waits::ForPlayer);
    UnDimAllReels();
    HighlightWheelSymbols();
    nextStep.Start(WheelPauseMS, {this, &WheelMachineView::StartWheelIntro});
}

void WheelMachineView::StartWheelIntro() { wheelIntroView->Tell(this, 0, {this, &WheelMachineView::OnWheelWinIntroSequenceComplete}); }

void WheelMachineView::OnWheelWinIntroSequenceComplete() {
    ToggleWheelButton(true);
    ToggleWheelStage(true);
    EndOldWin(*this);
    if (!IsAutoSpin()) return;
    nextStep.Start(GameSettings().Get<SettingKind::Int>(Title() + "AutomaticWheelStartTime"), {this, &WheelMachineView::StartWheelSpin});
}

// The spin button turns it, too.
void WheelMachineView::ToggleWheelButton(bool isUsable) {
    wheelSpinButton->SetInteractable(isUsable);
    LendSpinButton(isUsable ? Delegate<void()>(this, [this] { wheelSpinButton->Click(); }) : nullptr);
}

void WheelMachineView::StartWheelSpin() {
    nextStep.Cancel();
    ToggleWheelButton(false);
    AudioUtils::PlayAudioClip(OwnSetting("WheelLoopSoundId"));
    wheelView->Turn(WonWedgeId(),
                    {GameSettings().Get<SettingKind::Int>(Title() + "NumberOfWheelSpins"),
                     GameSettings().Get<SettingKind::Float>(Title() + "WheelSpinTime")},
                    {this, &WheelMachineView::OnWheelStopped});
}

void WheelMachineView::OnWheelStopped() {
    AudioUtils::StopAudioClip(OwnSetting("WheelLoopSoundId"), 1);
    AudioUtils::PlayAudioClip(OwnSetting("WheelWinSoundId"));
    if (IsFreeGameTriggered()) return OnWheelSequenceComplete();
    nextStep.Start(WheelPauseMS,
                   {this, [this] {
                        wheelOutroView->Tell(this, Data()->TotalAdditionalPay, {this, &WheelMachineView::OnWheelSequenceComplete});
                    }});
}

void WheelMachineView::OnWheelSequenceComplete() {
    const std::int64_t won = Data()->AllWinnings();
    if (IsFreeGameTriggered()) {
        ShowResults();
    } else {
        FlyPrize(*this, won);
        nextStep.Start(WheelPauseMS, {this, &WheelMachineView::OnWheelRewardComplete});
    }
    if (const auto renderer = Cast<WheelResultsRenderer>(ResultsRenderer())) renderer->CheckMatchWinLine();
    if (won > 0) ResultsRenderer()->SetWinsTextTo(won, WheelPauseMS);
    ToggleWheelStage(false);
}

void WheelMachineView::OnWheelRewardComplete() {
    // The results end the display of lines, and would leave the one that it has come to on the reels.
    ResultsRenderer()->ClearAllSymbolsHighlights();
    ShowResults();
}

void WheelMachineView::ToggleWheelStage(bool isForward) {
    reelDimmer->SetActive(isForward);
    wheelStage->SetBool("IsForward", isForward);
}

void WheelResultsRenderer::CheckMatchWinLine() {
    if (ShouldDrawLines()) StartLineDisplay();
}

void CustomPayResultsRenderer::OnSpinStopped() {
    isCustomPaySymbolHighlighted = false;
    Base::OnSpinStopped();
}

void CustomPayResultsRenderer::HighlightAllWinningSymbols(bool playSounds) {
    const Ptr<SlotPayResult> win = CurrentPayResult().At(0);
    if (!win || !IsCustomPay(win->PayEntryVO->MatchSymbol)) return Base::HighlightAllWinningSymbols(playSounds);
    if (std::exchange(isCustomPaySymbolHighlighted, true)) return;
    for (const auto& reel : CurrentReels()) {
        if (!IsLit(*win, reel->ReelNumber())) continue;
        const int row = win->LineVO ? win->LineVO->Reels.At(reel->ReelNumber()) : 0;
        HighlightSymbol(*reel, row, false);
        AnimateWinningSymbol(*reel, row, *win, playSounds);
    }
}

}
