#pragma once
#include "engine/animation/Skeleton.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::NeonBayDial {

// The wheel can win free spins of three levels. For each level, a meter shows how many it would win now. In a free game, only the meter of
// its level is shown, without a number.
class NeonBayDialFreeSpinMeterView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return meters.Count() == NeonBayDialStateEntry::Levels && Base::IsValidComponent(); }

    void UpdateAllMeter(const NeonBayDialStateEntry& state);
    // Shows only the meter with this index, from 0 to 2. Changes nothing for any other index.
    void UpdateIndividualMeter(int index);
    // Adds one free spin to each meter that isn't full. The meters beside the wheel also play an animation and a sound.
    void Increment();

private:
    void IncrementSequence();

    List<int> counts;

    List<Ref<SceneObject>> meters;
    List<Ref<Label>> spinsTexts;
    List<Ref<Skeleton>> skeletons;

    OPTIONAL(spinsTexts, skeletons)
    FIELDS(NeonBayDialFreeSpinMeterView, BaseViewComponent, meters, spinsTexts, skeletons)
};

// The wheel, which is shown in place of the reels and has its own copy of the meters.
class NeonBayDialWheelView : public BaseViewComponent {
public:
    void Populate();
    bool Has(std::string_view wedgeId) const { return wheel->Has(wedgeId); }
    // Shows the wheel. Beside it, a meter for each of the three levels shows how many free spins the wheel can win now; `state` has these
    // numbers.
    void Appear(const NeonBayDialStateEntry& state);
    void StartWheel(std::string_view wedgeId, Delegate<void()> onStopped);

private:
    Ref<Wheel> wheel;
    Ref<NeonBayDialFreeSpinMeterView> fsMeterView;

    FIELDS(NeonBayDialWheelView, BaseViewComponent, wheel, fsMeterView)
};

}
