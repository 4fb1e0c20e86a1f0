#pragma once
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane {

// A message between two machines of one screen. The old machine goes as the message comes, and the new one comes as it goes.
template <class Message> class MachineChangeView : public Message {
public:
    // Makes the arriving machine ready, behind the message.
    Delegate<void()> onArrival;

protected:
    Timetable::Rows CreateTimetable() override {
        Timetable::Rows rows = {
            {SequenceStep::Message, Timetable::At(leaveTime),
             leaveTrigger.empty() ? nullptr : this->Trigger(this->homeViewAnimator, leaveTrigger)},
            {SequenceStep::Message, Timetable::At(leaveTime), this->KeepBehind(leavingMachine, true)},
            {SequenceStep::Message, Timetable::At(leaveTime), this->Visible(leavingMachine, false)},
            {SequenceStep::Finish, Timetable::At(0), this->KeepBehind(leavingMachine, false)},
            {SequenceStep::Finish, Timetable::At(0), onArrival},
            {SequenceStep::Finish, Timetable::At(this->FinishShowMachineDuration()), this->Visible(arrivingMachine, true)}};
        rows.AddRange(Message::CreateTimetable());
        return rows;
    }

private:
    Ref<Animator> leavingMachine, arrivingMachine;
    float leaveTime = 0;
    // The trigger for the screen as the message leaves, if that changes only then and the message has `isOverMachine`.
    std::string leaveTrigger;

    OPTIONAL(leavingMachine, arrivingMachine)
    FIELDS(MachineChangeView, Message, leavingMachine, arrivingMachine, leaveTime, leaveTrigger)
};

class MachineChangeIntroView : public MachineChangeView<BaseFreeGameIntroSequenceView> {
    FIELDS(MachineChangeIntroView, MachineChangeView)
};

class MachineChangeOutroView : public MachineChangeView<BaseFreeGameOutroSequenceView> {
    FIELDS(MachineChangeOutroView, MachineChangeView)
};

}
