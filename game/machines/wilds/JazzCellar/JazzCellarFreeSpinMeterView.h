#pragma once
#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// The free spins that each level would bring, over a column that fills towards the next one.
class JazzCellarFreeSpinMeterView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    // Shows all levels, as the server has them.
    void InitializaMeter(const Backend::JazzCellarStateEntry& state);
    // Counts a spin ahead of its reply, and cheers a level that has won one more.
    void Increment();
    // In a free game: only its level is lit, and full.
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
