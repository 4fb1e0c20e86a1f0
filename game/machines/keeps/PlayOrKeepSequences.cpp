/*
 * Runs the messages around the bonus game and the free games of play-or-keep machines. Starting a
 * view fills its labels, its timetable then says what happens at each step, and a hook at the end
 * hands control back to the machine view. The intro carries the player's choice in
 * `continueToBonus` from the start through the clicks to that hook, where it is logged and passed
 * on. The outro of the bonus game extends the one for free games, and also switches the stage back
 * to the base game.
 */
#include "game/machines/keeps/PlayOrKeepSequences.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayOrKeepIntroView)
COMPONENT(PlayOrKeepOutroView)
COMPONENT(PlayOrKeepExtraSpinsView)
COMPONENT(PlayOrKeepFreeIntroView)
COMPONENT(PlayOrKeepFreeOutroView)

void PlayOrKeepIntroView::OnComponentReady() {
    playNowButton->SetOnClick({this, &PlayOrKeepIntroView::OnPlayNowButtonClick});
    collectMoreButton->SetOnClick({this, &PlayOrKeepIntroView::OnCollectMoreButtonClick});
    Base::OnComponentReady();
}

void PlayOrKeepIntroView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t numberOfSpins) {
    // This must come first: `owner` is moved away here, and everything below reaches the machine
    // through `Machine()`.
    StartSequence(std::move(owner));
    // An earlier "collect more" may have left false here. No button sets it to true, and at the
    // highest tier no button is pressed at all, so the start must do it.
    continueToBonus = true;
    const PlayOrKeepMachineView& machine = *Machine();
    const BonusTier tier = machine.Logic().GetBonusGameTypeEnum(),
                    later = machine.Logic().Targets().Next(machine.Logic().NumberCollected());
    // The key of the text begins with the machine's title, so each machine needs its own `WinUpTo`
    // and `PlayOrKeep` texts.
    const auto winUpTo = [&](BonusTier of) {
        return Format(GetLocalizedString(machine.Title() + "WinUpTo"), FormatCount(machine.GetMaxBonusGameReward(of)));
    };
    playOrKeepText->SetText(Format(GetLocalizedString(machine.Title() + "PlayOrKeep"), machine.GetBonusGameBadgeString(tier)));
    numberOfSpinsText->SetText(ToText(numberOfSpins));
    winUpToText->SetText(winUpTo(tier));
    // How many symbols are still missing for the next tier. With targets of 10, 20, 30 and 40 and
    // 12 symbols collected, `later` is Silver and the label says 20 - 12 = 8. From 40 on, `later`
    // stays Platinum and the difference is zero or less, but then there is no choice to show.
    laterTargetText->SetText(ToText(machine.Logic().Targets().Of(later) - machine.Logic().NumberCollected()));
    laterWinUpToText->SetText(winUpTo(later));
    PlayOrKeepMachineView::ShowBadge(bonusLevelBadges, tier);
    PlayOrKeepMachineView::ShowBadge(laterLevelBadges, later);
    Begin();
}

void PlayOrKeepIntroView::NextStep() {
    // The base moves on by one step from `currentStep`. Pretending that `Prompt` is already over
    // makes it go from `Start` straight to `Intro`.
    if (CurrentStep<Step>() == Step::Start && Machine()->Logic().IsMaxBonusGame()) currentStep = int(Step::Prompt);
    Base::NextStep();
}

BaseSlotGameUISequenceView::Rows PlayOrKeepIntroView::CreateTimetable() {
    const PlayOrKeepMachineView& machine = *Machine();
    // `Prompt` hides the common next button, so that the player has to use one of the two buttons
    // of the choice, and `Intro` shows it again. `Finish` and `Cancel` must both turn `KeepBehind`
    // off and end with `Done`, since either can be the last step. By default `enterSound` and
    // `introSound` name the same setting, so the sound comes again at `Intro`.
    return {{Step::Prompt, At(0), Play(machine.OwnSetting(enterSound))},
            {Step::Prompt, At(0), {this, [this] { HideNextButton(); }}},
            {Step::Prompt, At(0), Trigger(homeViewAnimator, "BonusPrompt")},
            {Step::Prompt, At(0), KeepBehind(baseMachineAnimator, true)},
            {Step::Prompt, At(0), Visible(baseMachineAnimator, false)},
            {Step::Prompt, At(0), Active(bonusPromptAnimator, true)},
            {Step::Prompt, At(1), Visible(bonusPromptAnimator, true)},
            {Step::Prompt, At(1.5), OpenButton()},

            {Step::Intro, At(0), {this, [this] { ShowNextButton(); }}},
            {Step::Intro, At(0), Trigger(homeViewAnimator, machine.AnimatorBonusGameTriggerName())},
            {Step::Intro, At(0), MakeWay(1, baseMachineAnimator)},
            {Step::Intro, At(0), Visible(baseMachineAnimator, false)},
            {Step::Intro, At(0), Play(machine.OwnSetting(introSound))},
            {Step::Intro, At(0), Music(machine.FreeGameIntroLoopSoundId())},
            {Step::Intro, At(1), Visible(bonusIntroAnimator, true)},
            {Step::Intro, At(1.5), Ready()},

            {Step::Finish, At(0), Trigger(homeViewAnimator, "Next")},
            // Darkens the machine until the bonus game appears.
            {Step::Finish, At(0.3), MakeWay(0, baseMachineAnimator)},
            {Step::Finish, At(0.7), KeepBehind(baseMachineAnimator, false)},
            {Step::Finish, At(0), Visible(bonusIntroAnimator, false)},
            {Step::Finish, At(0), Music(machine.BonusMusicLoopId())},
            {Step::Finish, At(1), Visible(bonusMachineAnimator, true)},
            {Step::Finish, At(1), LetVeilRise()},
            {Step::Finish, At(1.5), Done()},

            {Step::Cancel, At(0), Trigger(homeViewAnimator, "Cancel")},
            {Step::Cancel, At(0), Visible(bonusPromptAnimator, false)},
            {Step::Cancel, At(1), Visible(baseMachineAnimator, true)},
            {Step::Cancel, At(1), KeepBehind(baseMachineAnimator, false)},
            {Step::Cancel, At(1.5), Done()}};
}

void PlayOrKeepIntroView::OnPlayNowButtonClick() {
    // Both buttons obey the switch of the common next button, so a click can't move the sequence
    // on while that is off.
    if (!IsNextButtonInteractionEnabled()) return;
    AudioUtils::PlayButtonSound();
    // `Intro` has no row that hides the prompt, so it is done here. For the other button, `Cancel`
    // has such a row.
    bonusPromptAnimator->SetBool("IsVisible", false);
    NextStep();
}

void PlayOrKeepIntroView::OnCollectMoreButtonClick() {
    if (!IsNextButtonInteractionEnabled()) return;
    AudioUtils::PlayButtonSound();
    continueToBonus = false;
    // `NextStep` goes one step further than this, to `Cancel`, so `Intro` and `Finish` are never
    // run on this path.
    currentStep = int(Step::Finish);
    NextStep();
}

void PlayOrKeepIntroView::LogGameFeatureSelection() const {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    // Without an analytics manager the choice goes unrecorded, and the sequence ends as usual.
    if (!analytics) return;
    const PlayOrKeepLogic& logic = Machine()->Logic();
    Guarded([&] {
        analytics->RecordFeatureGameSelection(logic.SlotsConfigVO()->Id, logic.SlotsConfigVO()->CasinoGamesEnum(), logic.NumberCollected(),
                                              NameOf(logic.GetBonusGameTypeEnum()), continueToBonus);
    });
}

void PlayOrKeepIntroView::SequenceComplete() {
    // Undoes the row of `Prompt` that made this object active, so that the prompt is off until
    // that row runs again.
    bonusPromptAnimator->OwnerSceneObject().SetActive(false);
    Base::SequenceComplete();
}

void PlayOrKeepIntroView::ExecuteOnSequenceCompleteLogic() {
    // The choice is logged before the machine acts on it, so that the count and the tier are those
    // that the player saw.
    LogGameFeatureSelection();
    Machine()->OnBonusIntroSequenceComplete(continueToBonus);
}

void PlayOrKeepExtraSpinsView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) {
    Base::StartSequence(std::move(owner), spins);
    // Set after the base has started, so that this text is the one that stays. With the default
    // format, 5 spins give "5"; with "+{0}" they would give "+5".
    spinsText->SetText(Format(format, spins));
}

BaseSlotGameUISequenceView::Rows PlayOrKeepFreeIntroView::CreateTimetable() {
    const Ref<PlayOrKeepMachineView> machine = Cast<PlayOrKeepMachineView>(OwnerMachineView());
    // These rows only add sound and music; the rest of the message comes from the rows of the
    // base, which are appended below.
    Rows rows = {{Step::Message, At(0), Music(machine->OwnSetting(music))},
                 {Step::Message, At(0), Play(machine->OwnSetting(enterSound))},
                 {Step::Finish, At(0), Play(machine->OwnSetting(exitSound))}};
    rows.AddRange(Base::CreateTimetable());
    return rows;
}

BaseSlotGameUISequenceView::Rows PlayOrKeepFreeOutroView::CreateTimetable() {
    const Ref<PlayOrKeepMachineView> machine = Cast<PlayOrKeepMachineView>(OwnerMachineView());
    // The outro of the bonus game inherits these rows, so a change here is heard there too.
    Rows rows = {{Step::Message, At(0), Play(machine->OwnSetting(enterSound))},
                 {Step::Message, At(0), Music(machine->OwnSetting(music))},
                 {Step::Finish, At(0), Play(machine->OwnSetting(exitSound))}};
    rows.AddRange(Base::CreateTimetable());
    return rows;
}

// Starts the message about the end of the bonus game. The won amount flies there from the ladder of prizes.
void PlayOrKeepOutroView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t winnings) {
    Base::StartSequence(std::move(owner), winnings);
    const auto reward = Cast<PlayOrKeepMachineView>(OwnerMachineView())->ReachedReward();
    const auto veil = StageVeil::Of(*OwnerMachineView());
    // Without a win, a reached prize or a veil, nothing flies. The message itself was already
    // started above.
    if (winnings < 1 || !reward || !veil) return;
    veil->Gather(*reward);
    veil->FlyToMessage(MessageAnimatorCallbackDuration());
}

BaseSlotGameUISequenceView::Rows PlayOrKeepOutroView::CreateTimetable() {
    // The bonus machine goes, the base machine comes and the mode changes at one and the same
    // time, so that the picture and the mode stay in step.
    Rows rows = {{Step::Message, At(StageVeil::ClosedTime), Visible(bonusMachineAnimator, false)},
                 {Step::Message, At(StageVeil::ClosedTime), Visible(baseMachineAnimator, true)},
                 {Step::Message, At(StageVeil::ClosedTime), {this, [this] { OwnerMachineView()->ApplyMode(MachineMode::Base); }}},
                 {Step::Finish, At(0), Music(OwnerMachineView()->ActiveSlotsConfigVO()->AudioConfigVO()->MusicLoopId)}};
    rows.AddRange(Base::CreateTimetable());
    return rows;
}

// Doesn't call the base: the end of a bonus game goes to the machine by its own method.
void PlayOrKeepOutroView::ExecuteOnSequenceCompleteLogic() {
    Cast<PlayOrKeepMachineView>(OwnerMachineView())->OnBonusOutroSequenceComplete();
}

}
