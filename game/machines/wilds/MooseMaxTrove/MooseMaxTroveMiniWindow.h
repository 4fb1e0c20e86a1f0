#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

// The message that says how many moose the player has won in the small window. Enough moose unlock more rows of the reels.
class MooseMaxTroveMooseWinSequence : public BaseSlotGameUISequenceView {
public:
    void Populate(Delegate<void()> onComplete) { onSequenceComplete = std::move(onComplete); }
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t newMooseCount) override;

protected:
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onSequenceComplete, {})(); }

private:
    Delegate<void()> onSequenceComplete;

    Ref<Label> mooseCountText;
    Ref<Animator> mooseSequenceAnimator;

    FIELDS(MooseMaxTroveMooseWinSequence, BaseSlotGameUISequenceView, mooseCountText, mooseSequenceAnimator)
};

// A small window with a single reel, beside the reels of the free game. It turns if an eagle lands on those reels. If it stops on moose,
// they fly to a meter.
class MooseMaxTroveMiniWindowView : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> owner);
    // Turns the small reel and shows what it has won. `win` says how many moose fly to the meter, or is the name of the animation for
    // another prize. `accumulatedMooseCount` is the number on the meter afterwards.
    void AnimateMiniWindowSpin(const std::string& win, int accumulatedMooseCount, Delegate<void()> onComplete);
    void Reset();
    void UpdateMooseCountersOnResume(int count);
    Ref<SceneObject> EndOfMeter() const { return &maxMooseThresholdText->OwnerSceneObject(); }

private:
    Routine Spin(std::string win, int accumulatedMooseCount, Delegate<void()> onComplete);
    void CollectMoose(int count);
    void UpdateMooseMeter(int count, bool onResume);

    Ref<BaseSlotsMachineView> machine;
    Counter collected;
    bool hasReachedMaxMoose = false;

    Ref<Skeleton4AnimationControllerComponent> reelSkeleton;
    Ref<Animator> parentAnimator, winTextAnimator, collectionFX;
    Ref<Label> winValueText, mooseCounter, maxMooseThresholdText;
    Ref<Meter> mooseMeter;
    Ref<MooseMaxTroveMooseWinSequence> mooseWinSequence;

    FIELDS(MooseMaxTroveMiniWindowView, BaseViewComponent, reelSkeleton, parentAnimator, winTextAnimator, collectionFX, winValueText,
           mooseCounter, maxMooseThresholdText, mooseMeter, mooseWinSequence)
};

}
