#include "game/machines/respins/TaikoStack/TaikoStackFreeGameSelectionView.h"

#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/TaikoStack/TaikoStackSettings.h"

namespace Com::Velquor::Corvane::TaikoStack {

COMPONENT(TaikoStackFreeGameSelectionView)

namespace {

using Selection = TaikoStackFreeGameSelectionView;

constexpr int SecondMS = 1000, TimeUpMS = 2000, ClosingMS = 500;

}

void Selection::OnComponentDestroyed() {
    countdown.Cancel();
    Base::OnComponentDestroyed();
}

void Selection::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t) {
    StartSequence(std::move(owner));
    Hide();
    isSelectedByUser = false;
    controls->SetInteractable(true);
    for (int mode = 0; mode < modeCards.Count(); ++mode) {
        modeCards[mode]->ShowSpins(TaikoStackMachineView::Modes()[mode].numOfFreeSpins);
        modeCards[mode]->SetOnClick({this, [this, mode] { OnFreeGamesModeButtonClicked(mode, true); }});
        modeCards[mode]->SetChosen(false);
    }
    continueButton->SetOnClick({this, &Selection::OnContinueButtonClicked});
    continueButton->SetInteractable(false);
    ShowCountdown(TaikoStackConstants::RESPIN_SELECTION_COUNTER_TIME + 1);
    TsMachine()->CloseDoorsForChoice();
}

void Selection::StartView() {
    Show();
    AudioUtils::PlayAudioClip(GameSettings().TaikoStackFreeGameIntroSoundId());
    AnimatedToggle(freeIntroAnimator, true);
}

void Selection::OnFreeGamesModeButtonClicked(int index, bool byUser) {
    isSelectedByUser = byUser;
    freeGameModeIndex = index;
    for (int mode = 0; mode < modeCards.Count(); ++mode) modeCards[mode]->SetChosen(mode == index);
    if (byUser) continueButton->SetInteractable(true);
    AudioUtils::PlayAudioClip(GameSettings().TaikoStackRespinModeButtonSoundId());
}

void Selection::ShowCountdown(int seconds) {
    countDownTime = seconds;
    countdownText->SetText(ToText(seconds));
    countdown.Start(SecondMS, {this, &Selection::ContinueCountdown});
}

void Selection::ContinueCountdown() {
    ShowCountdown(countDownTime - 1);
    if (countDownTime == 0) OnTimeUp();
}

void Selection::OnTimeUp() {
    controls->SetInteractable(false);
    if (!isSelectedByUser) OnFreeGamesModeButtonClicked(Random::Shared().Index(modeCards.Count()), false);
    OwnerMachineView()->NoteProgress();
    countdown.Start(TimeUpMS, {this, &Selection::OnContinueButtonClicked});
}

void Selection::OnContinueButtonClicked() {
    controls->SetInteractable(false);
    const int bought = TsMachine()->CurrentHBIndex();
    TsMachine()->OnFreeGameSelectionComplete(bought < 0 ? freeGameModeIndex : bought);
    AudioUtils::PlayAudioClip(GameSettings().TaikoStackRespinSelectedSoundId());
    homeViewAnimator->SetTrigger("Next");
    AnimatedToggle(freeIntroAnimator, false);
    countdown.Start(ClosingMS, {this, &Selection::OnClosed});
}

void Selection::OnClosed() {
    Hide();
    TsMachine()->ToggleDoors(true);
    SequenceComplete();
}

}
