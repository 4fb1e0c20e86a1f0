#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/meters/GildedBough/GildedBoughSlotDataSTO.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::GildedBough {

// The free game's meter for scatters, which are apples. A full meter wins more spins, and can also raise the number of reels that may turn
// wild in one spin. The dragons on the meter show this number.
class GildedBoughAccumulationMeterView : public BaseViewComponent {
public:
    void StartFreeGame();
    void OnBackToBaseGame();
    // Lets this spin's apples fly from the reels to the meter, as many as the current level still has room for.
    void Fetch(const SymbolViews& fallen, const GildedBoughSlotDataSTO& data);
    void UpdateMeter(const GildedBoughSlotDataSTO& data);
    void UpdateDragonsIdleState(const GildedBoughSlotDataSTO& data);
    // Shows the meter full of apples while a message says what it has won. Afterwards, `UpdateMeter` shows the next level.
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
