#include "game/machines/kit/pick/JackpotPick.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneWheelView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::QuetzalStone {

// A message for which doors close over the screen. The reels change behind them.
template <class View> class BehindDoors : public View {
protected:
    // Closes the doors, shows the message, and opens the doors again. `scene` and `sceneUI` are the triggers of the screen's animator for
    // closing and opening them.
    Timetable::Rows MessageRows(const char* scene, const char* sceneUI, const Ref<Animator>& message) {
        using enum SequenceStep;
        const Ref<Animator> home = this->OwnerMachineView()->HomeViewAnimator();
        return {{Message, Timetable::At(0), this->Trigger(home, scene)},
                {Message, Timetable::At(0.5), this->Visible(transitionAnimator, true)},
                {Message, Timetable::At(1.5), this->Visible(message, true)},
                {Message, Timetable::At(2), this->Ready()},
                {Finish, Timetable::At(0), this->Trigger(home, sceneUI)},
                {Finish, Timetable::At(0), this->Visible(message, false)},
                {Finish, Timetable::At(0.5), this->Visible(transitionAnimator, false)},
                {Finish, Timetable::At(1.5), this->Trigger(home, "TriggerBarsVisible")},
                {Finish, Timetable::At(2), this->Done()}};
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

// The message before the game in which the player turns over tiles to find a jackpot. Doors close over the reels for it. When they open
// again, the tiles are there.
class QuetzalStoneFeatureIntroSequence : public BehindDoors<PickSequenceView> {
protected:
    Rows CreateTimetable() override {
        Rows rows = {{Step::Message, At(0), OwnMusic("FeatureGameIntroLoop")},
                     {Step::Message, At(1.5), ShowMachine(false)},
                     {Step::Finish, At(0), ShowBoard(true)},
                     {Step::Finish, At(0), {this, [this] { wheelView->ToggleWinHighlighter(false); }}}};
        rows.AddRange(MessageRows("TriggerFeatureGame", "TriggerFeatureGameUI", message));
        return rows;
    }

private:
    Ref<QuetzalStoneWheelView> wheelView;

    FIELDS(QuetzalStoneFeatureIntroSequence, PickSequenceView, transitionAnimator, wheelView)
};

// Ends the jackpot pick without a message: the doors close, and when they open, the reels are back.
class QuetzalStoneFeatureOutroSequence : public BehindDoors<PickSequenceView> {
protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Home("TriggerSourceGame")},
                {Step::Message, At(0), Visible(transitionAnimator, true)},
                {Step::Message, At(1), ShowMachine(true)},
                {Step::Message, At(1), Active(pick, false)},
                {Step::Message, At(1), {this, [this] { wheelView->ToggleWinHighlighter(true); }}},
                {Step::Message, At(1.2), Home(OwnerMachineView()->IsInFreeGame() ? "TriggerFreeGameUI" : "TriggerBaseGameUI")},
                {Step::Message, At(1.2), Visible(transitionAnimator, false)},
                {Step::Message, At(2.2), Done()}};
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
