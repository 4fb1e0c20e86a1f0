#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/GildedBough/GildedBoughSlotDataSTO.h"

namespace Com::Velquor::Corvane::GildedBough {

// The free game's apples, of which three are a level, and the dragons that stand for the wild reels.
class GildedBoughAccumulationMeterView : public BaseViewComponent {
public:
    void StartFreeGame();
    void OnBackToBaseGame();
    void UpdateMeter(const GildedBoughSlotDataSTO& data);
    void UpdateDragonsIdleState(const GildedBoughSlotDataSTO& data);
    // For a level that is announced.
    void FillMeter(const GildedBoughSlotDataSTO& data);

private:
    void Play(const std::string& state);

    std::string lastAnimationState;

    int applesOfLevel = 0;
    Ref<SkeletonAnimationControllerComponent> bonusAccumulatorSkeleton;
    Ref<Animator> dragonsAnimator;
    Ref<SceneObject> mainContainer;

    FIELDS(GildedBoughAccumulationMeterView, BaseViewComponent, applesOfLevel, bonusAccumulatorSkeleton, dragonsAnimator, mainContainer)
};

}
