#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/GildedBough/GildedBoughSlotDataSTO.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::GildedBough {

// The free game's meter for scatters, which are apples. Whenever `applesOfLevel` apples have filled it, the player wins more spins, and one
// more reel may turn wild in a spin, up to a limit. The dragons on the meter show how many reels may.
class GildedBoughAccumulationMeterView : public BaseViewComponent {
public:
    void StartFreeGame();
    void OnBackToBaseGame();
    // Lets this spin's apples fly from the reels to the meter, as many as the current level still has room for.
    void Fetch(const SymbolViews& fallen, const GildedBoughSlotDataSTO& data);
    void UpdateMeter(const GildedBoughSlotDataSTO& data);
    void UpdateDragonsIdleState(const GildedBoughSlotDataSTO& data);
    // Shows the meter full of apples, while a message says what it has won. `UpdateMeter` would already show it as it is afterwards.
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
