#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::LassoRunDeluxe {

// A short word over the reels: before each wild respin, and after the last.
class LassoRunDeluxeWildMessageView : public BaseSlotGameUISequenceView {
public:
    void Announce(Ref<BaseSlotsMachineView> owner, const std::string& words, Delegate<void()> done) {
        StartSequence(std::move(owner));
        messageText->SetText(words);
        onDone = std::move(done);
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Visible(introAnimator, true)},
                {Step::Message, At(0.5), Ready(ShortAutoDismissMS())},
                {Step::Finish, At(0), Visible(introAnimator, false)},
                {Step::Finish, At(0.5), Done()}};
    }

    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onDone, {})(); }

private:
    Delegate<void()> onDone;

    Ref<Animator> introAnimator;
    Ref<Label> messageText;

    FIELDS(LassoRunDeluxeWildMessageView, BaseSlotGameUISequenceView, introAnimator, messageText)
};

// The free game's messages each change the music.

class LassoRunDeluxeFreeIntroSequence : public BaseFreeGameIntroSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Insert(0, {Step::Message, At(0), Music(GameSettings().LassoRunDeluxeFreeGameMusicIntroSoundId())});
        return rows;
    }

    FIELDS(LassoRunDeluxeFreeIntroSequence, BaseFreeGameIntroSequenceView)
};

class LassoRunDeluxeFreeOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    Rows CreateTimetable() override {
        Rows rows = Base::CreateTimetable();
        rows.Insert(0, {Step::Message, At(0), Music(GameSettings().LassoRunDeluxeFreeGameMusicOutroSoundId())});
        return rows;
    }

    FIELDS(LassoRunDeluxeFreeOutroSequence, BaseFreeGameOutroSequenceView)
};

}
