#pragma once
#include "engine/ui/graphics/Image.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::ValorShrine {

// Shows a lottery that draws the free game's expanding symbol. It tells nobody when it is over: `ValorShrineFreeIntroSequence`, the message
// that starts it, goes on after a fixed time.
class ValorShrineLotterySequenceView : public BaseSlotGameUISequenceView {
public:
    void Draw(Ref<BaseSlotsMachineView> owner, const std::string& spriteId);

protected:
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override {}

private:
    Ref<Skeleton4AnimationControllerComponent> skeleton;
    Ref<Image> symbolImage;

    OPTIONAL(nextButton)
    FIELDS(ValorShrineLotterySequenceView, BaseSlotGameUISequenceView, skeleton, symbolImage)
};

// The free game's opening: first a message, then the lottery for the expanding symbol, and then the reels again.
class ValorShrineFreeIntroSequence : public BaseFreeGameIntroSequenceView {
public:
    enum class Step { Start, Message, Lottery, Finish };

    Delegate<void()> startLottery;

protected:
    Rows CreateTimetable() override;

private:
    Ref<Animator> baseMachineAnimator;

    FIELDS(ValorShrineFreeIntroSequence, BaseFreeGameIntroSequenceView, baseMachineAnimator)
};

}
