#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

#include "engine/ui/controls/Taps.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/sequences/CountedWords.h"
#include "game/slots/sequences/FeatureTitle.h"
#include "game/slots/sequences/FreshReels.h"
#include "game/slots/sequences/JackpotWords.h"
#include "game/slots/sequences/RisingNumber.h"
#include "game/slots/sequences/SpoilsView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

namespace {

using View = BaseSlotGameUISequenceView;

constexpr double SecondsToRead = 1;

Ref<FeatureTitle> TitleOf(const View& sequence) { return sequence.OwnerSceneObject().GetInChildren<FeatureTitle>(Search::IncludeInactive); }

}

void View::OnComponentReady() { HideNextButton(); }

void View::OnComponentDestroyed() {
    KillAutoSkipTask();
    timetable.Stop();
}

void View::StartSequence(Ref<BaseSlotsMachineView> owner) {
    KillAutoSkipTask();
    timetable.Stop();
    isRunning = true;
    isInSight = !IsBehindWindow(*owner);
    Show();
    SetOwnerMachineView(std::move(owner));
    if (const auto title = TitleOf(*this)) title->Reset();
    if (nextButton) nextButton->SetOnClick({this, &View::OnNextButtonClick});
    DisableNextButtonInteraction();
    ShowNextButton();
}

void View::Begin() {
    if (!std::exchange(isInSight, true)) {
        const auto begin = [this] {
            Show();
            Begin();
        };
        Hide();
        return WhenInSight(OwnerMachineView(), {this, begin});
    }
    if (const auto title = TitleOf(*this)) title->Announce(*OwnerMachineView());
    timetable.SetRows(CreateTimetable());
    currentStep = int(Step::Start);
    NextStep();
}

void View::NextStep() {
    KillAutoSkipTask();
    DisableNextButtonInteraction();
    const Ref<BaseSlotsMachineView> machine = OwnerMachineView();
    const auto play = [this, machine] {
        machine->EndHaste();
        machine->NoteProgress(SecondsToRead);
        timetable.Play(++currentStep);
    };
    WhenInSight(machine, {this, play}); // waits if the player has opened the store or another window over the machine
}

void View::AnimationComplete(bool) { timetable.AnimationComplete(); }

void View::OnNextButtonClick() {
    if (!isNextButtonInteractionEnabled) return;
    AudioUtils::PlayButtonSound();
    if (RisingNumber::FinishIn(*this)) return Taps::Renew(nextButton->OwnerSceneObject());
    KillAutoSkipTask();
    NextStep();
}

void View::ScheduleAutoSkip(int delayMS) { autoSkipTimedTask.Start(delayMS, {this, &View::AutoSkip}); }

void View::AutoSkip() {
    KillAutoSkipTask();
    NextStep();
}

void View::SequenceComplete() {
    if (!std::exchange(isRunning, false)) return;
    KillAutoSkipTask();
    timetable.Stop();
    ExecuteOnSequenceCompleteLogic();
    // Doesn't hide the view if ExecuteOnSequenceCompleteLogic has started it again.
    if (isRunning) return;
    Hide();
    HideNextButton();
}

void View::TellWinnings(const Ref<Label>& number, std::int64_t winnings) {
    number->SetText(FormatCount(winnings));
    RisingNumber::Prepare(number, winnings);
    CountedWords::ShowIn(*this, winnings);
    JackpotWords::ShowIn(*this, winnings);
    SpoilsView::ShowIn(*this, winnings);
}

void View::ShowNextButton() {
    if (nextButton) nextButton->OwnerSceneObject().SetActive(true);
}

void View::HideNextButton() {
    if (nextButton) nextButton->OwnerSceneObject().SetActive(false);
}

void View::AnimatedToggle(const Ref<Animator>& animator, bool isVisible) {
    if (animator) animator->SetBool("IsVisible", isVisible);
}

int View::GenericAutoDismissMS() { return GameSettings().GenericAutoDismissPopupTimeMS(); }
int View::ShortAutoDismissMS() { return GameSettings().ShortAutoDismissPopupTimeMS(); }

View::Action View::Trigger(Ref<Animator> animator, std::string name) {
    return {this, [animator, name] {
                if (animator) animator->SetTrigger(name);
            }};
}

View::Action View::Visible(Ref<Animator> animator, bool isVisible, std::string parameter) {
    return {this, [animator, isVisible, parameter] {
                if (animator) animator->SetBool(parameter, isVisible);
            }};
}

View::Action View::Active(Ref<Component> part, bool isActive) {
    return {this, [part, isActive] {
                if (part) part->OwnerSceneObject().SetActive(isActive);
            }};
}

View::Action View::Play(std::string soundId) {
    return {this, [soundId] { AudioUtils::PlayAudioClip(soundId); }};
}

View::Action View::Music(std::string soundId) {
    return {this, [soundId] {
                if (IAudioManager* audio = GameEngine::FindService<IAudioManager>(); audio && !soundId.empty())
                    audio->ChangeMusicLoop(soundId, 0.5f);
            }};
}

View::Action View::AnimationEnds() {
    return {this, [this] { AnimationComplete(false); }};
}

View::Action View::ButtonSays(std::string key) {
    return {this, [this, key] { nextButton->OwnerSceneObject().GetInChildren<Label>()->SetText(GetLocalizedString(key)); }};
}

View::Action View::Ready(int autoSkipMS) {
    return {this, [this, autoSkipMS] {
                OpenButton()();
                ScheduleAutoSkip(autoSkipMS);
            }};
}

// Returns an action that lets the player tap the next button. For a moment his taps are still ignored (`Taps::Renew`), as he may be tapping
// without having read the message.
View::Action View::OpenButton() {
    return {this, [this] {
                if (nextButton && !isNextButtonInteractionEnabled) Taps::Renew(nextButton->OwnerSceneObject());
                EnableNextButtonInteraction();
            }};
}

View::Action View::Next() { return {this, &View::NextStep}; }
View::Action View::Done() { return {this, &View::SequenceComplete}; }

View::Action View::MakeWay(double seconds, Ref<Animator> machine) {
    return {this, [this, seconds, machine] {
                StageVeil::KeepBehind(machine, true);
                LetVeilFall()();
                FlyToMessage(seconds)();
            }};
}

View::Action View::LetVeilFall() {
    return {this, [this] {
                if (const auto veil = StageVeil::Of(*OwnerMachineView())) veil->FallFor(this);
            }};
}

View::Action View::CloseVeil() {
    return {this, [this] {
                if (const auto veil = StageVeil::Of(*OwnerMachineView())) veil->CloseFor(this);
            }};
}

View::Action View::FlyToMessage(double seconds) {
    return {this, [this, seconds = float(seconds)] {
                const Ref<StageVeil> veil = StageVeil::Of(*OwnerMachineView());
                if (!veil) return;
                veil->OpenIcon(seconds);
                veil->FlyToMessage(seconds);
            }};
}

View::Action View::KeepBehind(Ref<Animator> machine, bool isKept) {
    return {this, [machine, isKept] { StageVeil::KeepBehind(machine, isKept); }};
}

View::Action View::LetVeilRise() {
    return {this, [this] {
                if (const auto veil = StageVeil::Of(*OwnerMachineView())) veil->LetGo(*this);
            }};
}

View::Action View::EndOldWin() {
    return {this, [this] { Corvane::EndOldWin(*OwnerMachineView()); }};
}

View::Action View::FreshenReels() {
    return {this, [this] { Corvane::FreshenReels(*OwnerMachineView()); }};
}

}
