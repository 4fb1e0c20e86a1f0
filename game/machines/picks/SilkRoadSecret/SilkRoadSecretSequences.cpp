#include "game/machines/kit/pick/JackpotPick.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

// The reels step aside for its message, and the jackpot pick takes their place.
class SilkRoadSecretFeatureIntroSequence : public PickSequenceView {
protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), OwnMusic("JackpotFeatureLoopSoundId")},
                {Step::Message, At(0), Home("TriggerJPFeature")},
                {Step::Message, At(0.5), MakeWay(1, baseMachineAnimator)},
                {Step::Message, At(0.5), ShowMachine(false)},
                {Step::Message, At(1.5), ShowMessage(true)},
                {Step::Message, At(2), Ready()},
                {Step::Finish, At(0), ShowMessage(false)},
                {Step::Finish, At(0), KeepBehind(baseMachineAnimator, false)},
                {Step::Finish, At(0.5), Home("Next")},
                {Step::Finish, At(0.2), ShowBoard()},
                {Step::Finish, At(2), Done()}};
    }

    FIELDS(SilkRoadSecretFeatureIntroSequence, PickSequenceView)
};

// The message passes by itself. The reels have come back behind it, though they are in place only half a second after its end.
class SilkRoadSecretFeatureOutroSequence : public PickSequenceView {
protected:
    Rows CreateTimetable() override {
        const Action bringReelsBack{this, [this] {
                                        CallAfter(0.5, Home("Next"));
                                        CallAfter(0.5, ShowMachine(true));
                                        CallAfter(0.5, KeepBehind(baseMachineAnimator, false));
                                    }};
        return {{Step::Message, At(0), Home("TriggerBaseGame")},
                {Step::Message, At(0), MakeWay(1.5)},
                {Step::Message, At(1.5), ShowMessage(true)},
                {Step::Message, At(1.5), Active(pick, false)},
                {Step::Message, At(1.5), Visible(baseMachineAnimator, true, "IsBehind")},
                {Step::Message, At(2), Ready(1)},
                {Step::Finish, At(2), bringReelsBack},
                {Step::Finish, At(2), Done()}};
    }

    FIELDS(SilkRoadSecretFeatureOutroSequence, PickSequenceView)
};

COMPONENT(SilkRoadSecretFeatureIntroSequence)
COMPONENT(SilkRoadSecretFeatureOutroSequence)

}
