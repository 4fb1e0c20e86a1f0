#include "game/machines/kit/pick/JackpotPick.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

// The message before the jackpot pick. The reels move away, and then the pick's board appears.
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
                {Step::Finish, At(0.2), ShowBoard(true)},
                {Step::Finish, At(2), Done()}};
    }

    FIELDS(SilkRoadSecretFeatureIntroSequence, PickSequenceView)
};

COMPONENT(SilkRoadSecretFeatureIntroSequence)

}
