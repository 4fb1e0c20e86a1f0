/*
 * Fills and times the messages at the start and end of a feature, and those for extra spins. Each
 * StartSequence hands the machine to the overload with one argument, writes the number into its
 * labels and then calls Begin. CreateTimetable lists what happens in the steps, and its last row
 * ends the sequence, after which ExecuteOnSequenceCompleteLogic tells the machine to go on. The
 * intro and outro share the rows of ModeChangeRows, which change the scene behind the veil, while
 * the other messages have rows of their own.
 */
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

std::string BaseModeChangeSequenceView::OpeningSoundId() const {
    const std::string set = soundSetting.empty() ? "" : GameSettings().GetText(soundSetting);
    // A setting that exists but is empty also leads to `soundId`.
    return set.empty() ? soundId : set;
}

Timetable::Rows BaseModeChangeSequenceView::ModeChangeRows(const std::string& homeViewTrigger, const Ref<Animator>& message) {
    constexpr double SecondsToReadTotal = 0.4;
    // Each trigger but this one counts as the start of a feature. An outro whose NextModeTrigger
    // names another mode thus lets the won symbols fly and freshens the reels, and doesn't call
    // EndOldWin.
    const bool isFeatureAhead = homeViewTrigger != "TriggerBaseGame";
    return {{Step::Message, At(0), CloseVeil()},
            {Step::Message, At(0), isFeatureAhead ? FlyToMessage(MessageAnimatorCallbackDuration()) : nullptr},
            {Step::Message, At(StageVeil::ClosedTime), Trigger(homeViewAnimator, homeViewTrigger)},
            {Step::Message, Then(0), isFeatureAhead ? FreshenReels() : EndOldWin()},
            {Step::Message, At(MessageAnimatorCallbackDuration()), Visible(message, true)},
            {Step::Message, Then(isFeatureAhead ? 0 : SecondsToReadTotal), Ready()},
            {Step::Finish, At(0), Trigger(homeViewAnimator, "Next")},
            {Step::Finish, At(0), Visible(message, false)},
            {Step::Finish, At(FinishAnimationCompleteDuration()), Done()}};
}

void BaseFreeGameIntroSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) {
    StartSequence(std::move(owner));
    spinsText->SetText(ToText(spins));
    // Comes after SetText, and before Begin starts the timetable.
    RisingNumber::Prepare(spinsText, spins);
    CountedWords::ShowIn(*this, spins);
    Begin();
}

Timetable::Rows BaseFreeGameIntroSequenceView::CreateTimetable() {
    Rows rows = ModeChangeRows(OwnerMachineView()->AnimatorFreeGameTriggerName(), freeIntroAnimator);
    // Both rows go to the front, since a Then row counts from the row before it. Put between the
    // shared rows, they could shift those times.
    rows.Insert(0, {Step::Message, At(0), Play(IntroLoopSoundId())});
    rows.Insert(1, {Step::Message, At(0), {this, &BaseFreeGameIntroSequenceView::ExecuteMessageStepAdditionalLogic}});
    return rows;
}

void BaseFreeGameIntroSequenceView::ExecuteOnSequenceCompleteLogic() { OwnerMachineView()->OnFreeGamesSequenceComplete(); }

void BaseFreeGameOutroSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) {
    StartSequence(std::move(owner));
    TellWinnings(winningsText, winnings);
    const auto veil = StageVeil::Of(*OwnerMachineView());
    // Without a win there is no total to bring to the message. If the number in the message rises,
    // coins are gathered from the machine's win number, and otherwise the number itself.
    if (veil && winnings > 0) {
        const Ref<Label> total = OwnerMachineView()->WinNumberText();
        if (RisingNumber::IsOn(winningsText)) veil->GatherCoins(*total);
        else veil->Gather(*total);
    }
    // The two conditions exclude each other, so a message shows either the parts with a score or
    // the one without: 0 gives the latter, 1 already the former.
    for (const auto& part : popupWithScore) part->SetActive(winnings > 0);
    popupWithoutScore->SetActive(winnings < 1);
    Begin();
    // Lets the total fly to the message, unless a FlyToMessage in the timetable has already done so.
    if (veil) veil->FlyToMessage(MessageAnimatorCallbackDuration());
}

Timetable::Rows BaseFreeGameOutroSequenceView::CreateTimetable() {
    Rows rows = ModeChangeRows(NextModeTrigger(), freeOutroAnimator);
    rows.Insert(0, {Step::Message, At(0), Play(OutroLoopSoundId())});
    // Listed before the row that hides the message, as it still needs the number in
    // `winningsText`.
    rows.Insert(0, {Step::Finish, At(0), {this, [this] { KeepTotal(*OwnerMachineView(), *winningsText); }}});
    return rows;
}

void BaseFreeGameOutroSequenceView::ExecuteOnSequenceCompleteLogic() { OwnerMachineView()->OnFeatureCompleteSequenceEnded(); }

void BaseFreeGameAdditionalSequenceView::OnComponentReady() {
    // CreateTimetable uses the difference of these times as a time of its own, so it mustn't be
    // negative. The defaults 1.5 and 2 give 0.5 seconds.
    if (doneTime < hideTime) GameEngine::LogError("The message [{0}] is done before it hides", OwnerSceneObject().Name());
    additionalSpinsAnimator->OwnerSceneObject().SetActive(false);
    Base::OnComponentReady();
}

void BaseFreeGameAdditionalSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) {
    StartSequence(std::move(owner));
    spinsText->SetText(ToText(spins));
    RisingNumber::Prepare(spinsText, spins);
    // Only exactly 1 takes the singular; 0 has the same words as 5.
    spinsLabelText->SetText(GetLocalizedString(spins == 1 ? oneSpinKey : manySpinsKey));
    Begin();
}

std::string BaseFreeGameAdditionalSequenceView::ExtraSpinAudioId() const {
    return soundSetting.empty() ? "" : GameSettings().GetText(soundSetting);
}

Timetable::Rows BaseFreeGameAdditionalSequenceView::CreateTimetable() {
    // The object is made active before its animator is told to show the message.
    Rows rows = {{Step::Message, At(0), Play(ExtraSpinAudioId())},
                 {Step::Message, At(0), Active(additionalSpinsAnimator, true)},
                 {Step::Message, At(0), Visible(additionalSpinsAnimator, true)},
                 {Step::Message, At(0), skeletonController ? Action(this, [this] { skeletonController->Play(); }) : nullptr}};
    // With 1.5 and 2 seconds, a message that can't be passed begins to hide at 1.5, and
    // AnimationEnds at 2 releases the Done row that waits for it. All this happens in the Message
    // step. One that can be passed has a working button from 0.5, and is done 0.5 seconds after
    // the Finish step begins.
    const float hide = MessageAnimatorCallbackDuration(), done = MessageAnimationCompleteDuration();
    // A veil darkens the reels behind the message. It rises while the message disappears, so that the player sees the win that is counted
    // next.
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
    // Makes the message inactive again, as OnComponentReady left it, so that the next start can
    // activate it anew.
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

std::string BaseFreeGamesSequenceView::IntroLoopSoundId() const { return OwnerMachineView()->FreeGameIntroLoopSoundId(); }

Timetable::Rows BaseFreeGamesSequenceView::CreateTimetable() {
    const BaseSlotsMachineView& machine = *OwnerMachineView();
    // The machine must already be in the new mode here, as the mode decides which trigger changes
    // the scene.
    const std::string trigger = machine.IsInFreeGame() ? machine.AnimatorFreeGameTriggerName() : machine.AnimatorBonusGameTriggerName();
    // Extra games leave music, scene and reels as they are. Their rows stay in the list with no
    // action, because the row with AfterAnimation still sets the moment from which the Then row
    // after it counts.
    return {{Step::Message, At(0), additionalGamesSequence ? nullptr : Music(IntroLoopSoundId())},
            {Step::Message, At(0), additionalGamesSequence ? nullptr : Trigger(machine.HomeViewAnimator(), trigger)},
            {Step::Message, At(0), Active(messageAnimator, true)},
            // Before extra spins, the reels keep the symbols of the last spin, as its win is shown after this message.
            {Step::Message, AfterAnimation(), additionalGamesSequence ? nullptr : FreshenReels()},
            {Step::Message, Then(0), Ready(additionalGamesSequence ? ShortAutoDismissMS() : GenericAutoDismissMS())},
            {Step::Finish, At(0), Trigger(messageAnimator, "Dismiss")},
            {Step::Finish, AfterAnimation(), Active(messageAnimator, false)},
            {Step::Finish, Then(0), Done()}};
}

void BaseFreeGamesSequenceView::ExecuteOnSequenceCompleteLogic() {
    BaseSlotsMachineView& machine = *OwnerMachineView();
    // The flag is asked first, since extra games can be won while IsInFreeGame is true, and the
    // machine must then not be told that a free game begins.
    if (additionalGamesSequence) machine.OnAdditionalGamesSequenceComplete();
    else if (machine.IsInFreeGame()) machine.OnFreeGamesSequenceComplete();
    else if (machine.IsInBonusGame()) machine.OnBonusGamesSequenceComplete();
}

void BaseFreeGamesCompleteView::OnComponentReady() {
    Base::OnComponentReady();
    // Both messages start hidden, and the timetable activates just one of them.
    youHaveWonAnimator->OwnerSceneObject().SetActive(false);
    freeGamesCompleteAnimator->OwnerSceneObject().SetActive(false);
}

void BaseFreeGamesCompleteView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) {
    StartSequence(std::move(owner));
    // Must be set before Begin, as CreateTimetable takes no argument and chooses the message by
    // this field.
    currentWinnings = winnings;
    TellWinnings(numberText, winnings);
    Begin();
}

std::string BaseFreeGamesCompleteView::FreeGameOutroLoopSoundId() const { return OwnerMachineView()->FreeGameOutroLoopSoundId(); }

Timetable::Rows BaseFreeGamesCompleteView::CreateTimetable() {
    // Chosen once for the whole timetable, so that the Finish step dismisses the same message that
    // the Results step has shown. Winnings of 0 give `freeGamesCompleteAnimator`.
    const Ref<Animator> result = currentWinnings < 1 ? freeGamesCompleteAnimator : youHaveWonAnimator;
    return {{Step::Results, At(0), Music(FreeGameOutroLoopSoundId())},
            {Step::Results, At(0), Active(result, true)},
            {Step::Results, AfterAnimation(), EndOldWin()},
            {Step::Results, Then(0), Ready()},
            {Step::Finish, At(0), {this, [this] { KeepTotal(*OwnerMachineView(), *numberText); }}},
            // There are two messages, with and without a win. Both use this button, which is part of neither, so it is hidden separately.
            {Step::Finish, At(0), Active(nextButton, false)},
            {Step::Finish, At(0), Trigger(result, "Dismiss")},
            {Step::Finish, AfterAnimation(), Active(result, false)},
            {Step::Finish, Then(0), Done()}};
}

void BaseFreeGamesCompleteView::ExecuteOnSequenceCompleteLogic() {
    // No row of this timetable changes the scene, so the trigger is set here, before the machine
    // goes on.
    OwnerMachineView()->HomeViewAnimator()->SetTrigger("TriggerBaseGame");
    OwnerMachineView()->OnFeatureCompleteSequenceEnded();
}

}
