#include "game/machines/wheels/WheelMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane {

COMPONENT(WheelMessageView)
COMPONENT(WheelResultsRenderer)

namespace {

// The seconds of each pause before and after the wheel turns. The won coins take as long to count up.
constexpr double PauseSeconds = 1;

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
    Start(ShowWheel(Hold("the wheel", {this, [this] { Base::OnAllReelsStopped(); }}, Waits::ForPlayer)));
}

Routine WheelMachineView::ShowWheel(Delegate<void()> showResults) {
    HighlightWheelSymbols();
    co_await Seconds{PauseSeconds};
    Answer<> announced, told;
    wheelIntroView->Tell(this, 0, announced);
    co_await announced;
    ToggleWheelStage(true);
    EndOldWin(*this);
    Routine press = AwaitPress();
    co_await press;
    Routine turn = TurnWheel();
    co_await turn;

    if (IsFreeGameTriggered()) {
        showResults();
        ToggleWheelStage(false);
        co_return;
    }
    co_await Seconds{PauseSeconds};
    wheelOutroView->Tell(this, Data()->TotalAdditionalPay, told);
    co_await told;
    CountToldPrize(*this, Data()->AllWinnings(), PauseSeconds);
    if (const auto renderer = Cast<WheelResultsRenderer>(ResultsRenderer())) renderer->CheckMatchWinLine();
    ToggleWheelStage(false);
    co_await Seconds{PauseSeconds};
    // Removes the highlight of the last winning line, which would otherwise stay on the reels.
    ResultsRenderer()->ClearAllSymbolsHighlights();
    showResults();
}

Routine WheelMachineView::AwaitPress() {
    Answer<> pressed;
    const Delegate<void()> press = pressed;
    wheelSpinButton->SetOnClick({this, [press] {
                                     AudioUtils::PlayHappyButtonSound();
                                     press();
                                 }});
    ToggleWheelButton(true);
    if (IsAutoSpin()) CallAfter(GameSettings().Get<SettingKind::Int>(Title() + "AutomaticWheelStartTime") / 1000.0, press);
    co_await pressed;
    ToggleWheelButton(false);
}

// Enables or disables the wheel's button. While it is enabled, the spin button also starts the wheel.
void WheelMachineView::ToggleWheelButton(bool isUsable) {
    wheelSpinButton->SetInteractable(isUsable);
    LendSpinButton(isUsable ? Delegate<void()>(this, [this] { wheelSpinButton->Click(); }) : nullptr);
}

Routine WheelMachineView::TurnWheel() {
    Answer<> stopped;
    AudioUtils::PlayAudioClip(OwnSetting("WheelLoopSoundId"));
    wheelView->Turn(WonWedgeId(),
                    {GameSettings().Get<SettingKind::Int>(Title() + "NumberOfWheelSpins"),
                     GameSettings().Get<SettingKind::Float>(Title() + "WheelSpinTime")},
                    stopped);
    co_await stopped;
    AudioUtils::StopAudioClip(OwnSetting("WheelLoopSoundId"), 1);
    AudioUtils::PlayAudioClip(OwnSetting("WheelWinSoundId"));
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

bool CustomPayResultsRenderer::IsLit(const SlotPayResult& win, int reel) const {
    const Ptr<BaseSlotSymbol> symbol = win.WinningSymbols.At(reel);
    return symbol && (symbol->Id() == win.PayEntryVO->MatchSymbol || Logic()->IsWildSymbol(symbol->SymbolVO(), reel, 0));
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
