#include "game/machines/classic/MoonLampMax/MoonLampMax.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::MoonLampMax {

namespace {

constexpr double GraphicsSwitchAt = 1.0, DoorsShutAt = 2.2;

// The steps between base game and free game: the doors of the old scene open, the new scene appears, and its own doors close.
Timetable::Rows DoorRows(SequenceStep step, const BaseSlotGameUISequenceView& sequence, Ref<Animator> leaving, Ref<Animator> coming,
                         bool toFreeGame) {
    const auto machine = Cast<MoonLampMaxMachineView>(sequence.OwnerMachineView());
    const auto row = [&](double seconds, auto action) { return Timetable::Row(step, Timetable::At(seconds), {machine.Get(), action}); };
    return {row(0, [=] { leaving->SetTrigger("Open"), coming->SetBool("IdleOpen", true); }),
            row(GraphicsSwitchAt, [=] { machine->SwitchGameGraphics(toFreeGame); }),
            row(1.1, [=] { leaving->SetBool("IdleOpen", false), coming->SetTrigger("Close"); }),
            row(1.2, [=] { coming->SetBool("IdleOpen", false); })};
}

}

// Opens and closes doors while the scene changes to the free game, and then announces the free spins.
class MoonLampMaxFreeIntroSequence : public BaseFreeGameIntroSequenceView {
    Rows CreateTimetable() override {
        Rows rows = DoorRows(Step::Message, *this, baseGameDoor, freeGameDoor, true);
        rows.AddRange({{Step::Message, At(DoorsShutAt), Music(OwnerMachineView()->OwnSetting("FreeGameIntroLoopSoundId"))},
                       {Step::Message, Then(0), Trigger(homeViewAnimator, OwnerMachineView()->AnimatorFreeGameTriggerName())},
                       {Step::Message, Then(0), Visible(freeIntroAnimator, true)},
                       {Step::Message, Then(0.5), Ready()},
                       {Step::Finish, At(0), Visible(freeIntroAnimator, false)},
                       {Step::Finish, At(0), Trigger(homeViewAnimator, "Next")},
                       {Step::Finish, At(0.5), Done()}});
        return rows;
    }

    Ref<Animator> baseGameDoor, freeGameDoor;

    FIELDS(MoonLampMaxFreeIntroSequence, BaseFreeGameIntroSequenceView, baseGameDoor, freeGameDoor)
};

// Says what the free spins have won, if anything, and then opens and closes doors while the scene changes back to the base game.
class MoonLampMaxFreeOutroSequence : public BaseFreeGameOutroSequenceView {
    Rows CreateTimetable() override {
        Rows rows = {{Step::Message, At(1.0), Visible(freeOutroAnimator, true)},
                     {Step::Message, At(1.5), Ready()},
                     {Step::Finish, At(0), Visible(freeOutroAnimator, false)}};
        rows.AddRange(DoorRows(Step::Finish, *this, freeGameDoor, baseGameDoor, false));
        rows.AddRange({{Step::Finish, At(GraphicsSwitchAt), EndOldWin()},
                       {Step::Finish, At(GraphicsSwitchAt), Trigger(homeViewAnimator, "TriggerBaseGame")},
                       {Step::Finish, At(DoorsShutAt), Trigger(homeViewAnimator, "Next")},
                       {Step::Finish, Then(0.5), Done()}});
        return rows;
    }

    Ref<Animator> baseGameDoor, freeGameDoor;

    FIELDS(MoonLampMaxFreeOutroSequence, BaseFreeGameOutroSequenceView, baseGameDoor, freeGameDoor)
};

COMPONENT(MoonLampMaxFreeIntroSequence)
COMPONENT(MoonLampMaxFreeOutroSequence)

}
