#include "game/machines/kit/pick/JackpotPick.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::TaikoMax {

// The message before the jackpot pick. After it, the pick's board appears in place of the reels.
class TaikoMaxFeatureIntroSequence : public PickSequenceView {
protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Play(OwnerMachineView()->OwnSetting(soundSetting))},
                {Step::Message, At(0), OwnMusic(musicSetting)},
                {Step::Message, At(0), ShowMachine(false)},
                {Step::Message, At(0), Home("TriggerJPFeature")},
                {Step::Message, At(0), MakeWay(0.5)},
                {Step::Message, At(0.5), OpenButton()},
                {Step::Message, At(0.5), ShowMessage(true)},
                {Step::Message, At(1.5), Ready()},
                {Step::Finish, At(0), ShowMessage(false)},
                {Step::Finish, At(0), OwnMusic("FreeGameMusicLoopSoundId")},
                {Step::Finish, At(0.5), Home("Next")},
                {Step::Finish, At(0.2), ShowBoard(true)},
                {Step::Finish, At(2), Done()}};
    }

private:
    // The names of the settings with this message's sound and music, without the machine's title.
    std::string soundSetting, musicSetting;

    FIELDS(TaikoMaxFeatureIntroSequence, PickSequenceView, soundSetting, musicSetting)
};

COMPONENT(TaikoMaxFeatureIntroSequence)

}
