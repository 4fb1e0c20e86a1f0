#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/GildedBough/GildedBoughSlotDataSTO.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::GildedBough {

// The free game's meter, which collects apples, the scatters. A level is full after `applesOfLevel` apples. The meter's dragons show how
// many reels may be wild in one spin.
class GildedBoughAccumulationMeterView : public BaseViewComponent {
public:
    void StartFreeGame();
    void OnBackToBaseGame();
    // Lets this spin's apples fly from the reels to the meter, as many as the current level still has room for.
    void Fetch(const SymbolViews& fallen, const GildedBoughSlotDataSTO& data);
    void UpdateMeter(const GildedBoughSlotDataSTO& data);
    void UpdateDragonsIdleState(const GildedBoughSlotDataSTO& data);
    // Shows all apples of the level while the message about it is open.
    void FillMeter(const GildedBoughSlotDataSTO& data);

private:
    void Play(const std::string& state);

    std::string lastAnimationState;

    int applesOfLevel = 0;
    Ref<SkeletonAnimationControllerComponent> bonusAccumulatorSkeleton;
    Ref<Animator> dragonsAnimator;
    Ref<SceneObject> mainContainer;
    List<Ref<SceneObject>> apples;

    FIELDS(GildedBoughAccumulationMeterView, BaseViewComponent, applesOfLevel, bonusAccumulatorSkeleton, dragonsAnimator, mainContainer,
           apples)
};

}
