#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/GildedBough/GildedBoughSlotDataSTO.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::GildedBough {

// The free game's apples, of which three are a level, and the dragons that stand for the wild reels.
class GildedBoughAccumulationMeterView : public BaseViewComponent {
public:
    void StartFreeGame();
    void OnBackToBaseGame();
    // Apples of a spin fly from the reels to their places, as many as this level still has.
    void Fetch(const SymbolViews& fallen, const GildedBoughSlotDataSTO& data);
    void UpdateMeter(const GildedBoughSlotDataSTO& data);
    void UpdateDragonsIdleState(const GildedBoughSlotDataSTO& data);
    // Fills the meter for a level that is announced.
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
