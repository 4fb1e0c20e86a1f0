#include "game/slots/sequences/FreeGameSequenceViews.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/CountedWords.h"
#include "game/slots/sequences/KeepTotal.h"
#include "game/slots/sequences/RisingNumber.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseFreeGameIntroSequenceView)
COMPONENT(BaseFreeGameOutroSequenceView)
COMPONENT(BaseFreeGameAdditionalSequenceView)
COMPONENT(BaseFreeGamesSequenceView)
COMPONENT(BaseFreeGamesCompleteView)

namespace {

// How long the veil stays down at most after a feature's last message, to hide its counters until the base game takes over.
constexpr float MostSecondsHidden = 1.5f;
// How long the last spin can still be seen behind the veil, also if the message comes sooner.
constexpr float ReelsHiddenTime = 0.5f;
constexpr float VeilSeconds = 0.3f;
constexpr float SecondsToRead = 0.4f;

}

std::string BaseModeChangeSequenceView::OpeningSoundId() const {
    const std::string set = soundSetting.empty() ? "" : GameSettings().GetText(soundSetting);
    return set.empty() ? soundId : set;
}

Timetable::Rows BaseModeChangeSequenceView::ModeChangeRows(const std::string& homeViewTrigger, const Ref<Animator>& message) {
    const Ref<BaseSlotsMachineView> machine = OwnerMachineView();
    const Ref<StageVeil> veil = StageVeil::Of(*machine);
    const bool isFeatureAhead = homeViewTrigger != "TriggerBaseGame";
    // Whether the next scene stands ready behind the veil, to be seen as soon as the message goes.
    const bool isSceneReady = veil && !veil->IsSceneDue() && baseMachineAnimator && baseMachineAnimator->HasParameter("IsBehind");
    // The veil hides the counters of a finished feature. With a `nextTime`, the screen has a show of its own in place of that.
    const bool hidesCounters = !isFeatureAhead && nextTime == 0;
    const float riseTime = hidesCounters ? std::min(FinishAnimationCompleteDuration(), MostSecondsHidden) : 0;
    // If nothing was won, and so nothing flies, the veil falls late and keeps the last spin in view.
    const bool isInView = !baseMachineAnimator || baseMachineAnimator->HasParameter("IsBehind");
    const bool isFallLate = !isFeatureAhead && isInView && veil && !veil->HasGathered();
    const float fallTime = isFallLate ? std::max(0.0f, MessageAnimatorCallbackDuration() - VeilSeconds) : 0;
    const auto fall = [=, this] {
        if (!veil) return;
        veil->FallFor(this);
        if (isFeatureAhead) veil->OpenIcon(MessageAnimatorCallbackDuration());
        veil->FlyToMessage(MessageAnimatorCallbackDuration());
    };
    const auto rise = [=, this] { veil->LetGo(*this, riseTime); };
    // The reels change once: behind the message, or at its end if a quick tap has ended it before.
    areReelsOld = true;
    const Action changeReels{this, [this, change = isFeatureAhead ? FreshenReels() : EndOldWin()] {
                                 if (std::exchange(areReelsOld, false)) change();
                             }};
    return {{Step::Message, At(fallTime), {this, fall}},
            {Step::Message, At(0), isOverMachine ? nullptr : Trigger(homeViewAnimator, homeViewTrigger)},
            {Step::Message, At(0), KeepBehind(baseMachineAnimator, true)},
            {Step::Message, At(0), isOverMachine ? nullptr : Visible(baseMachineAnimator, false)},
            {Step::Message, At(MessageAnimatorCallbackDuration()), Visible(message, true)},
            // A machine that a wheel has sent away comes back now, and waits behind the veil.
            {Step::Message, Then(0), isSceneReady ? Visible(baseMachineAnimator, true, "IsBehind") : nullptr},
            // A total can't be passed before it could be read.
            {Step::Message, Then(isFeatureAhead ? 0 : SecondsToRead), canBePassedAtOnce ? OpenButton() : nullptr},
            {Step::Message, At(std::max(MessageAnimatorCallbackDuration(), ReelsHiddenTime)), changeReels},
            {Step::Message, At(MessageAnimationCompleteDuration()), AnimationEnds()},
            {Step::Message, AfterAnimation(), Ready()},
            {Step::Finish, At(0), changeReels},
            {Step::Finish, At(nextTime), ShouldTriggerNextStateOnFinish() ? Trigger(homeViewAnimator, "Next") : nullptr},
            {Step::Finish, At(0), Visible(message, false)},
            {Step::Finish, At(0), isSceneReady ? Action(this, rise) : nullptr},
            {Step::Finish, At(FinishShowMachineDuration()), isOverMachine ? nullptr : Visible(baseMachineAnimator, true)},
            {Step::Finish, At(FinishAnimationCompleteDuration()), AnimationEnds()},
            {Step::Finish, AfterAnimation(), KeepBehind(baseMachineAnimator, false)},
            {Step::Finish, Then(0), Done()}};
}

void BaseFreeGameIntroSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) {
    StartSequence(std::move(owner));
    spinsText->SetText(ToText(spins));
    RisingNumber::Prepare(spinsText, spins);
    CountedWords::ShowIn(*this, spins);
    Begin();
}

Timetable::Rows BaseFreeGameIntroSequenceView::CreateTimetable() {
    Rows rows = ModeChangeRows(OwnerMachineView()->AnimatorFreeGameTriggerName(), freeIntroAnimator);
    rows.Insert(0, {Step::Message, At(0), Play(IntroLoopSoundId())});
    rows.Insert(3, {Step::Message, At(0), {this, &BaseFreeGameIntroSequenceView::ExecuteMessageStepAdditionalLogic}});
    return rows;
}

void BaseFreeGameIntroSequenceView::ExecuteOnSequenceCompleteLogic() { OwnerMachineView()->OnFreeGamesSequenceComplete(); }

void BaseFreeGameOutroSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) {
    StartSequence(std::move(owner));
    TellWinnings(winningsText, winnings);
    const auto veil = StageVeil::Of(*OwnerMachineView());
    if (veil && winnings > 0) {
        const Ref<Label> total = OwnerMachineView()->WinNumberText();
        if (RisingNumber::IsOn(winningsText)) veil->GatherCoins(*total);
        else veil->Gather(*total);
    }
    for (const auto& part : popupWithScore) part->SetActive(winnings > 0);
    popupWithoutScore->SetActive(winnings < 1);
    Begin();
    // The total also flies to the message if the machine makes way in a manner of its own.
    if (veil) veil->FlyToMessage(MessageAnimatorCallbackDuration());
}

Timetable::Rows BaseFreeGameOutroSequenceView::CreateTimetable() {
    Rows rows = ModeChangeRows(NextModeTrigger(), freeOutroAnimator);
    rows.Insert(0, {Step::Message, At(0), Play(OutroLoopSoundId())});
    rows.Insert(0, {Step::Finish, At(0), {this, [this] { KeepTotal(*OwnerMachineView(), *winningsText); }}});
    return rows;
}

void BaseFreeGameOutroSequenceView::ExecuteOnSequenceCompleteLogic() { OwnerMachineView()->OnFeatureCompleteSequenceEnded(); }

void BaseFreeGameAdditionalSequenceView::OnComponentReady() {
    if (doneTime < hideTime) GameEngine::LogError("The message [{0}] is done before it hides", OwnerSceneObject().Name());
    additionalSpinsAnimator->OwnerSceneObject().SetActive(false);
    Base::OnComponentReady();
}

void BaseFreeGameAdditionalSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) {
    StartSequence(std::move(owner));
    spinsText->SetText(ToText(spins));
    RisingNumber::Prepare(spinsText, spins);
    spinsLabelText->SetText(GetLocalizedString(spins == 1 ? oneSpinKey : manySpinsKey));
    Begin();
}

std::string BaseFreeGameAdditionalSequenceView::ExtraSpinAudioId() const {
    return soundSetting.empty() ? "" : GameSettings().GetText(soundSetting);
}

Timetable::Rows BaseFreeGameAdditionalSequenceView::CreateTimetable() {
    Rows rows = {{Step::Message, At(0), Play(ExtraSpinAudioId())},
                 {Step::Message, At(0), Active(additionalSpinsAnimator, true)},
                 {Step::Message, At(0), Visible(additionalSpinsAnimator, true)},
                 {Step::Message, At(0), skeletonController ? Action(this, [this] { skeletonController->Play(); }) : nullptr}};
    const float hide = MessageAnimatorCallbackDuration(), done = MessageAnimationCompleteDuration();
    // The veil rises with the message's end, as the win behind it is counted next.
    if (canBePassed)
        rows.AddRange({{Step::Message, At(done - hide), Ready(ShortAutoDismissMS())},
                       {Step::Finish, At(0), Visible(additionalSpinsAnimator, false)},
                       {Step::Finish, At(0), LetVeilRise()},
                       {Step::Finish, At(done - hide), Done()}});
    else
        rows.AddRange({{Step::Message, At(hide), Visible(additionalSpinsAnimator, false)},
                       {Step::Message, At(hide), LetVeilRise()},
                       {Step::Message, At(done), AnimationEnds()},
                       {Step::Message, AfterAnimation(), Done()}});
    return rows;
}

void BaseFreeGameAdditionalSequenceView::ExecuteOnSequenceCompleteLogic() {
    additionalSpinsAnimator->OwnerSceneObject().SetActive(false);
    OwnerMachineView()->OnAdditionalGamesSequenceComplete();
}

void BaseFreeGamesSequenceView::OnComponentReady() {
    Base::OnComponentReady();
    messageAnimator->OwnerSceneObject().SetActive(false);
}

void BaseFreeGamesSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) {
    StartSequence(std::move(owner));
    gamesNumberText->SetText(ToText(games));
    RisingNumber::Prepare(gamesNumberText, games);
    CountedWords::ShowIn(*this, games);
    Begin();
}

std::string BaseFreeGamesSequenceView::IntroLoopSoundId() const {
    return OwnerMachineView() ? OwnerMachineView()->FreeGameIntroLoopSoundId() : "";
}

Timetable::Rows BaseFreeGamesSequenceView::CreateTimetable() {
    const BaseSlotsMachineView& machine = *OwnerMachineView();
    const std::string trigger = machine.IsInFreeGame() ? machine.AnimatorFreeGameTriggerName() : machine.AnimatorBonusGameTriggerName();
    return {{Step::Message, At(0), additionalGamesSequence ? nullptr : Music(IntroLoopSoundId())},
            {Step::Message, At(0), additionalGamesSequence ? nullptr : Trigger(machine.HomeViewAnimator(), trigger)},
            {Step::Message, At(0), Active(messageAnimator, true)},
            // Before extra games the reels keep their win, as it is counted after the message.
            {Step::Message, AfterAnimation(), additionalGamesSequence ? nullptr : FreshenReels()},
            {Step::Message, Then(0), Ready(additionalGamesSequence ? ShortAutoDismissMS() : GenericAutoDismissMS())},
            {Step::Finish, At(0), Trigger(messageAnimator, "Dismiss")},
            {Step::Finish, AfterAnimation(), Active(messageAnimator, false)},
            {Step::Finish, Then(0), Done()}};
}

void BaseFreeGamesSequenceView::ExecuteOnSequenceCompleteLogic() {
    BaseSlotsMachineView& machine = *OwnerMachineView();
    if (additionalGamesSequence) machine.OnAdditionalGamesSequenceComplete();
    else if (machine.IsInFreeGame()) machine.OnFreeGamesSequenceComplete();
    else if (machine.IsInBonusGame()) machine.OnBonusGamesSequenceComplete();
}

void BaseFreeGamesCompleteView::OnComponentReady() {
    Base::OnComponentReady();
    youHaveWonAnimator->OwnerSceneObject().SetActive(false);
    freeGamesCompleteAnimator->OwnerSceneObject().SetActive(false);
}

void BaseFreeGamesCompleteView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) {
    StartSequence(std::move(owner));
    currentWinnings = winnings;
    TellWinnings(numberText, winnings);
    Begin();
}

std::string BaseFreeGamesCompleteView::FreeGameOutroLoopSoundId() const {
    return OwnerMachineView() ? OwnerMachineView()->FreeGameOutroLoopSoundId() : "";
}

Timetable::Rows BaseFreeGamesCompleteView::CreateTimetable() {
    const Ref<Animator> result = currentWinnings < 1 ? freeGamesCompleteAnimator : youHaveWonAnimator;
    return {{Step::Results, At(0), Music(FreeGameOutroLoopSoundId())},
            {Step::Results, At(0), Active(result, true)},
            {Step::Results, AfterAnimation(), EndOldWin()},
            {Step::Results, Then(0), Ready()},
            {Step::Finish, At(0), {this, [this] { KeepTotal(*OwnerMachineView(), *numberText); }}},
            // The two messages share the button, so it goes with neither.
            {Step::Finish, At(0), Active(nextButton, false)},
            {Step::Finish, At(0), Trigger(result, "Dismiss")},
            {Step::Finish, AfterAnimation(), Active(result, false)},
            {Step::Finish, Then(0), Done()}};
}

void BaseFreeGamesCompleteView::ExecuteOnSequenceCompleteLogic() {
    OwnerMachineView()->HomeViewAnimator()->SetTrigger("TriggerBaseGame");
    OwnerMachineView()->OnFeatureCompleteSequenceEnded();
}

}
