#pragma once
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane {

// Announces the free spins, and on a panel of its own what the bonus spins behind them have in store. A panel that `opensFirst`, as
// doors do, comes before the message, stays behind it and then opens. The clips of both report their ends.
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
    // Settings of the machine, without the title.
    std::string appearSoundSetting, openSoundSetting;

    FIELDS(BonusPromiseSequenceView, BaseFreeGamesSequenceView, bonusGamesNumberText, promise, opensFirst, appearSoundSetting,
           openSoundSetting)
};

}
