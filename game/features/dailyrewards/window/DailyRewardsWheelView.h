#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/dailybonus/wheel/BonusWheel.h"
#include "game/features/dailyrewards/DailyRewardsEvents.h"

namespace Com::Velquor::Corvane {

// The wheel of a reward that has been collected. It appears, spins, counts up the coins, shows the multiplier and disappears. Twice it
// waits for a tap, but not for long. At the end it sends `OnWheelSpinsCompleted`, and `DailyRewardsView` destroys it.
class DailyRewardsWheelView : public BaseViewComponent {
public:
    void Populate(const DailyRewardsManagerEvent& collect);

private:
    Routine Present(std::string wedgeId, std::int64_t amount, std::int64_t multiplier);
    void AwaitAnimation(Delegate<void()> goOn) { onAnimationComplete = std::move(goOn); }
    void AwaitTap(const char* hint, Delegate<void()> goOn);
    void NextStep();
    void OnNextButtonClick();
    void AnimationComplete() { std::exchange(onAnimationComplete, {})(); }
    void OnStickerDisplayedAnimationEvent() { AnimationComplete(); }

    Delegate<void()> onAnimationComplete, onNext;
    Running autoSkip;

    Ref<Animator> wheelAnimator, rewardAnimator;
    Ref<BonusWheel> wheel;
    Ref<Label> rewardText, stickerText, tapHint;
    Ref<SceneObject> rewardPopEffect, stickerContainer;
    Ref<Button> nextButton;

    CALLS(DailyRewardsWheelView, AnimationComplete, OnStickerDisplayedAnimationEvent)
    FIELDS(DailyRewardsWheelView, BaseViewComponent, wheelAnimator, rewardAnimator, wheel, rewardText, stickerText, tapHint,
           rewardPopEffect, stickerContainer, nextButton)
};

}
