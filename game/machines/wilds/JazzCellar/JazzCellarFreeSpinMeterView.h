#pragma once
#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// For each of three levels: how many free spins it would win, and a column that fills until one more is added.
class JazzCellarFreeSpinMeterView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    // Shows all levels as they are in the record.
    void InitializaMeter(const Backend::JazzCellarStateEntry& state);
    // Counts a paid spin before its reply has come. Celebrates a level that gets one more free spin.
    void Increment();
    // In a free game, lights only the column of its level, and shows it full.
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
