#include "game/machines/meters/bonusGame/BonusPromiseSequenceView.h"

#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

COMPONENT(BonusPromiseSequenceView)

void BonusPromiseSequenceView::OnComponentReady() {
    Base::OnComponentReady();
    promise->OwnerSceneObject().SetActive(false);
}

void BonusPromiseSequenceView::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) {
    bonusGamesNumberText->SetText(owner->OwnSetting("NumOfBonusSpins"));
    Base::StartSequence(std::move(owner), games);
}

Timetable::Rows BonusPromiseSequenceView::CreateTimetable() {
    const BaseSlotsMachineView& machine = *OwnerMachineView();
    const Action hideButton{this, &BonusPromiseSequenceView::HideNextButton}, showButton{this, &BonusPromiseSequenceView::ShowNextButton};
    return {{Step::Opening, At(0), hideButton},
            {Step::Opening, At(0), ButtonSays("SequenceContinue")},
            {Step::Opening, At(0), Music(IntroLoopSoundId())},
            {Step::Opening, At(0), Trigger(machine.HomeViewAnimator(), machine.AnimatorFreeGameTriggerName())},
            {Step::Opening, At(0), opensFirst ? Active(promise, true) : Next()},
            {Step::Opening, At(0), Play(machine.OwnSetting(appearSoundSetting))},
            {Step::Opening, AfterAnimation(), Next()},
            {Step::Congrats, At(0), Active(messageAnimator, true)},
            {Step::Congrats, AfterAnimation(), showButton},
            {Step::Congrats, Then(0), Ready()},
            {Step::Promise, At(0), hideButton},
            {Step::Promise, At(0), ButtonSays("SequenceStart")},
            {Step::Promise, At(0), Trigger(messageAnimator, "Dismiss")},
            {Step::Promise, AfterAnimation(), Active(messageAnimator, false)},
            {Step::Promise, Then(0), opensFirst ? Trigger(promise, "Open") : Active(promise, true)},
            {Step::Promise, Then(0), Play(machine.OwnSetting(openSoundSetting))},
            {Step::Promise, AfterAnimation(), showButton},
            {Step::Promise, Then(0), Ready()},
            {Step::Finish, At(0), hideButton},
            {Step::Finish, At(0), Trigger(promise, "Dismiss")},
            {Step::Finish, AfterAnimation(), Active(promise, false)},
            {Step::Finish, Then(0), Done()}};
}

}
