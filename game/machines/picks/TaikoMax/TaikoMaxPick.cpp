#include "game/machines/kit/pick/JackpotPick.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::TaikoMax {

// The messages before and after the pick, which take the reels' place and give it back.
class TaikoMaxFeatureSequence : public PickSequenceView {
protected:
    Rows MessageRows(const char* homeViewTrigger, Action ready) {
        return {
            {Step::Message, At(0), Home(homeViewTrigger)}, {Step::Message, At(0), MakeWay(0.5)}, {Step::Message, At(0.5), OpenButton()},
            {Step::Message, At(0.5), ShowMessage(true)},   {Step::Message, At(1.5), ready},      {Step::Finish, At(0), ShowMessage(false)}};
    }

    FIELDS(TaikoMaxFeatureSequence, PickSequenceView)
};

class TaikoMaxFeatureIntroSequence : public TaikoMaxFeatureSequence {
protected:
    Rows CreateTimetable() override {
        Rows rows = {{Step::Message, At(0), Play(OwnerMachineView()->OwnSetting(soundSetting))},
                     {Step::Message, At(0), OwnMusic(musicSetting)},
                     {Step::Message, At(0), ShowMachine(false)}};
        rows.AddRange(MessageRows("TriggerJPFeature", Ready()));
        rows.AddRange({{Step::Finish, At(0), OwnMusic("FreeGameMusicLoopSoundId")},
                       {Step::Finish, At(0.5), Home("Next")},
                       {Step::Finish, At(0.2), ShowBoard()},
                       {Step::Finish, At(2), Done()}});
        return rows;
    }

private:
    // What it opens with: the machine's settings, without its title.
    std::string soundSetting, musicSetting;

    FIELDS(TaikoMaxFeatureIntroSequence, TaikoMaxFeatureSequence, soundSetting, musicSetting)
};

// Names the jackpot, or says that none was won.
class TaikoMaxFeatureOutroSequence : public TaikoMaxFeatureSequence {
protected:
    void WriteTexts() override {
        Base::WriteTexts();
        const bool isWon = pick->HasWinner();
        titleText->SetText(isWon ? "CONGRATULATIONS!" : "NO LUCK");
        youHaveWonText->SetText(isWon ? "YOU HAVE WON THE" : "YOU HAVE NOT WON");
        creditText->SetText(isWon ? "" : "ANY JACKPOT");
    }

    Rows CreateTimetable() override {
        Rows rows = MessageRows("TriggerBaseGame", ReadyForWin());
        rows.AddRange({{Step::Message, At(0.5), Active(pick, false)},
                       {Step::Finish, At(0), Home("Next")},
                       {Step::Finish, At(0), ShowMachine(true)},
                       {Step::Finish, At(0.5), Done()}});
        return rows;
    }

private:
    Ref<Label> titleText, youHaveWonText, creditText;

    FIELDS(TaikoMaxFeatureOutroSequence, TaikoMaxFeatureSequence, titleText, youHaveWonText, creditText)
};

COMPONENT(TaikoMaxFeatureIntroSequence)
COMPONENT(TaikoMaxFeatureOutroSequence)

}
