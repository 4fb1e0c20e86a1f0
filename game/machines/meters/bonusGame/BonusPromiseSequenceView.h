#pragma once
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane {

// The message before the free spins, on machines where bonus spins follow after them. A second panel, `promise`, announces the bonus spins.
// With `opensFirst`, this panel appears first, closed like doors, and opens after the message. The clips of `promise` and `messageAnimator`
// must call `AnimationComplete` at their end.
class BonusPromiseSequenceView : public BaseFreeGamesSequenceView {
public:
    enum class Step { Start, Opening, Congrats, Promise, Finish };

    using BaseFreeGamesSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) override;

protected:
    void OnComponentReady() override;
    Rows CreateTimetable() override;

private:
    Ref<Label> bonusGamesNumberText;
    Ref<Animator> promise;
    bool opensFirst = false;
    // The settings with the sounds for `promise` as it appears and as it opens. The machine's title is put before them.
    std::string appearSoundSetting, openSoundSetting;

    FIELDS(BonusPromiseSequenceView, BaseFreeGamesSequenceView, bonusGamesNumberText, promise, opensFirst, appearSoundSetting,
           openSoundSetting)
};

}
