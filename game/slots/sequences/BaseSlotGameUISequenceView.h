#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/animation/AnimationEventSender.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/TimedCall.h"
#include "game/slots/blocks/Timetable.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// The steps of a full-screen message, such as the one that opens a free game. A message with other steps has an enum of its own, which must
// also begin with Start.
ENUM(SequenceStep, Start, Message, Finish)

// A full-screen message, as at the start and end of a feature. A tap on its next button, or a timer, leads from step to step. A subclass
// fills its labels in StartSequence, calls Begin, and says in CreateTimetable what happens in each step.
class BaseSlotGameUISequenceView : public BaseViewComponent, public IAnimatedSequence {
public:
    using Step = SequenceStep;

    virtual Ref<BaseSlotsMachineView> OwnerMachineView() const { return ownerMachineView; }
    virtual void SetOwnerMachineView(Ref<BaseSlotsMachineView> owner) { ownerMachineView = std::move(owner); }
    template <class Steps = Step> Steps CurrentStep() const { return Steps(currentStep); }
    bool IsNextButtonInteractionEnabled() const { return isNextButtonInteractionEnabled; }
    bool Ignores(const Selectable& control) const { return &control == nextButton.Get() && !isNextButtonInteractionEnabled; }

    virtual void StartSequence(Ref<BaseSlotsMachineView> owner);
    virtual void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t /*number*/) { StartSequence(std::move(owner)); }
    virtual void OnNextButtonClick();
    void AnimationComplete(bool isPreviousAnimation = false) override;

protected:
    using Action = Delegate<void()>;
    using Rows = Timetable::Rows;

    void OnComponentReady() override;
    void OnComponentDestroyed() override;

    // Override it to say what happens in each step, and when. It is called whenever the sequence starts, so the answer may depend on the
    // last spin.
    virtual Rows CreateTimetable() { return {}; }
    // Starts the sequence as soon as no window covers the machine.
    void Begin();
    virtual void NextStep();
    virtual void ExecuteOnSequenceCompleteLogic() = 0;
    // Ends the sequence. A second call before the next start does nothing.
    virtual void SequenceComplete();

    // Fills the message that says what a feature has won: the number, the words that fit it, and for a large win the gold that lies around
    // it (see `SpoilsView`).
    void TellWinnings(const Ref<Label>& number, std::int64_t winnings);

    void ScheduleAutoSkip(int delayMS);
    void KillAutoSkipTask() { autoSkipTimedTask.Cancel(); }
    virtual void AutoSkip();
    virtual void ShowNextButton();
    virtual void HideNextButton();
    virtual void EnableNextButtonInteraction() { isNextButtonInteractionEnabled = true; }
    virtual void DisableNextButtonInteraction() { isNextButtonInteractionEnabled = false; }

    // Times and actions for CreateTimetable. If an animator or object is null, its action does nothing.
    static Timetable::When At(double seconds) { return Timetable::At(seconds); }
    static Timetable::When Then(double seconds) { return Timetable::Then(seconds); }
    static Timetable::When AfterAnimation() { return Timetable::AfterAnimation(); }
    Action Trigger(Ref<Animator> animator, std::string name);
    Action Visible(Ref<Animator> animator, bool isVisible, std::string parameter = "IsVisible");
    Action Active(Ref<Component> part, bool isActive);
    Action Play(std::string soundId);
    // Cross-fades to this music. If the id is empty, the present music goes on.
    Action Music(std::string soundId);
    // Calls AnimationComplete, for an animation that doesn't do so itself.
    Action AnimationEnds();
    // Changes the text of `nextButton`, for a sequence that shows this button with several messages.
    Action ButtonSays(std::string key);
    // From now on `nextButton` works, and after `autoSkipMS` the message goes on by itself.
    Action Ready(int autoSkipMS = GenericAutoDismissMS());
    // From now on the next button works, but the message doesn't go on by itself. For a message that the player may close before it is
    // complete.
    Action OpenButton();
    Action Next();
    Action Done();

    // Prepares the screen for a message that appears after `seconds`: darkens the machine, and lets the symbols that have won fly to the
    // message. With `machine`, the animator of the reels and their frame, these stay visible in the dark.
    Action MakeWay(double seconds, Ref<Animator> machine = {});
    // `MakeWay` in two parts: `LetVeilFall` darkens the machine, and `FlyToMessage` lets the symbols that have won fly to the message.
    Action FlyToMessage(double seconds);
    Action LetVeilFall();
    // Hides the machine completely for a moment, so that the scene can change unseen. It may change after `StageVeil::ClosedTime` seconds.
    Action CloseVeil();
    Action KeepBehind(Ref<Animator> machine, bool isKept);
    // Brightens the machine again. Without this action, it stays dark behind the StageVeil until the message has disappeared.
    Action LetVeilRise();
    Action EndOldWin();
    Action FreshenReels();

    static int GenericAutoDismissMS();
    static int ShortAutoDismissMS();
    static void AnimatedToggle(const Ref<Animator>& animator, bool isVisible);

    Timetable timetable;
    int currentStep = 0;
    Ref<Button> nextButton;

private:
    Ref<BaseSlotsMachineView> ownerMachineView;
    TimedCall autoSkipTimedTask;
    bool isNextButtonInteractionEnabled = false, isRunning = false, isInSight = true;

    FIELDS(BaseSlotGameUISequenceView, BaseViewComponent, nextButton)
};

}
