#pragma once
#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// Shows for each of the free game's three levels how many free spins it would give now. A column fills until the level gets another free
// spin.
class JazzCellarFreeSpinMeterView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    // Shows the meters as `state` has them, without an animation.
    void InitializaMeter(const Backend::JazzCellarStateEntry& state);
    // Counts a paid spin in each column. If a column gets one more free spin, plays an animation and a sound.
    void Increment();
    // Shows the meters during a free game of this level: only the level's own column is lit, and it is full.
    void ShowOnly(int bonusLevel);
    void PlayWinAnimation(int bonusLevel);

private:
    void Draw(int meter);

    Backend::JazzCellarStateEntry shown;

    List<Ref<SceneObject>> fillMeterMasks, dimmers;
    List<Ref<Meter>> fillMeterControls;
    List<Ref<Label>> freeSpinCounterTexts;
    List<Ref<Skeleton>> skeletonControllers;

    FIELDS(JazzCellarFreeSpinMeterView, BaseViewComponent, fillMeterMasks, fillMeterControls, freeSpinCounterTexts, skeletonControllers,
           dimmers)
};

}
