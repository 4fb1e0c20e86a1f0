// Every change of scene happens behind the temple's doors.
#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneWheelView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::QuetzalStone {

// The rows that all four messages share, on top of a base that has its labels and its end.
template <class View> class BehindDoors : public View {
protected:
    // `scene` and `sceneUI` are triggers of the screen: for the closing doors, and for what they open on.
    Timetable::Rows DoorRows(const char* scene, const char* sceneUI, int autoSkipMS = View::GenericAutoDismissMS()) {
        using enum SequenceStep;
        const Ref<Animator> home = this->OwnerMachineView()->HomeViewAnimator();
        return {{Message, Timetable::At(0), this->Trigger(home, scene)},
                {Message, Timetable::At(0.5), this->Visible(transitionAnimator, true)},
                {Message, Timetable::At(2), this->Ready(autoSkipMS)},
                {Finish, Timetable::At(0), this->Trigger(home, sceneUI)},
                {Finish, Timetable::At(0.5), this->Visible(transitionAnimator, false)}};
    }

    // With a message that stands before the doors.
    Timetable::Rows MessageRows(const char* scene, const char* sceneUI, const Ref<Animator>& message) {
        using enum SequenceStep;
        Timetable::Rows rows = DoorRows(scene, sceneUI);
        rows.AddRange({{Message, Timetable::At(1.5), this->Visible(message, true)},
                       {Finish, Timetable::At(0), this->Visible(message, false)},
                       {Finish, Timetable::At(1.5), this->Trigger(this->OwnerMachineView()->HomeViewAnimator(), "TriggerBarsVisible")},
                       {Finish, Timetable::At(2), this->Done()}});
        return rows;
    }

    Ref<Animator> transitionAnimator;
};

class QuetzalStoneFreeIntroSequenceView : public BehindDoors<BaseFreeGameIntroSequenceView> {
protected:
    Rows CreateTimetable() override {
        Rows rows = MessageRows("TriggerFreeGame", "TriggerFreeGameUI", freeIntroAnimator);
        rows.Add({Step::Message, At(1.5), FreshenReels()});
        return rows;
    }

    FIELDS(QuetzalStoneFreeIntroSequenceView, BaseFreeGameIntroSequenceView, transitionAnimator)
};

class QuetzalStoneFreeOutroSequenceView : public BehindDoors<BaseFreeGameOutroSequenceView> {
protected:
    Rows CreateTimetable() override {
        Rows rows = MessageRows("TriggerBaseGame", "TriggerBaseGameUI", freeOutroAnimator);
        rows.Add({Step::Message, At(1.5), EndOldWin()});
        return rows;
    }

    FIELDS(QuetzalStoneFreeOutroSequenceView, BaseFreeGameOutroSequenceView, transitionAnimator)
};

// The doors open on the prize wheel, with the light of its last win put out.
class QuetzalStoneFeatureIntroSequence : public BehindDoors<PickSequenceView> {
protected:
    Rows CreateTimetable() override {
        Rows rows = {{Step::Message, At(0), OwnMusic("FeatureGameIntroLoop")},
                     {Step::Message, At(1.5), ShowMachine(false)},
                     {Step::Finish, At(0), ShowBoard()},
                     {Step::Finish, At(0), {this, [this] { wheelView->ToggleWinHighlighter(false); }}}};
        rows.AddRange(MessageRows("TriggerFeatureGame", "TriggerFeatureGameUI", message));
        return rows;
    }

private:
    Ref<QuetzalStoneWheelView> wheelView;

    FIELDS(QuetzalStoneFeatureIntroSequence, PickSequenceView, transitionAnimator, wheelView)
};

// The doors say which jackpot it is, and the spin's results celebrate it.
class QuetzalStoneFeatureOutroSequence : public BehindDoors<PickSequenceView> {
protected:
    Rows CreateTimetable() override {
        Rows rows = DoorRows("TriggerSourceGame", OwnerMachineView()->IsInFreeGame() ? "TriggerFreeGameUI" : "TriggerBaseGameUI", 1);
        rows.AddRange({{Step::Message, At(1.2), ShowMessage(true)},
                       {Step::Message, At(1.5), ShowMachine(true)},
                       {Step::Finish, At(0), Active(pick, false)},
                       {Step::Finish, At(0), {this, [this] { wheelView->ToggleWinHighlighter(true); }}},
                       {Step::Finish, At(0.5), ShowMessage(false)},
                       {Step::Finish, At(1.5), Done()}});
        return rows;
    }

private:
    Ref<QuetzalStoneWheelView> wheelView;

    FIELDS(QuetzalStoneFeatureOutroSequence, PickSequenceView, transitionAnimator, wheelView)
};

COMPONENT(QuetzalStoneFreeIntroSequenceView)
COMPONENT(QuetzalStoneFreeOutroSequenceView)
COMPONENT(QuetzalStoneFeatureIntroSequence)
COMPONENT(QuetzalStoneFeatureOutroSequence)

}
