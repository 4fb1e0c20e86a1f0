#pragma once
#include "engine/animation/Skeleton.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::NeonBayDial {

// The meters of the three levels, each with the free spins that it would win. In a free game, shows only the level of that game, without a
// number.
class NeonBayDialFreeSpinMeterView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return meters.Count() == NeonBayDialStateEntry::Levels && Base::IsValidComponent(); }

    void UpdateAllMeter(const NeonBayDialStateEntry& state);
    // Shows only the meter with this index, 0 to 2. Does nothing for any other index.
    void UpdateIndividualMeter(int index);
    // Adds one to each number that isn't at its maximum. Meters with `skeletons` do so after half a second, with an animation and a sound.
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

// The wheel, which takes the reels' place, with meters of its own.
class NeonBayDialWheelView : public BaseViewComponent {
public:
    void Populate();
    bool Has(std::string_view wedgeId) const { return wheel->Has(wedgeId); }
    // Shows the wheel, with these counts on its meters.
    void Appear(const NeonBayDialStateEntry& state);
    void StartWheel(std::string_view wedgeId, Delegate<void()> onStopped);

private:
    Ref<Wheel> wheel;
    Ref<NeonBayDialFreeSpinMeterView> fsMeterView;

    FIELDS(NeonBayDialWheelView, BaseViewComponent, wheel, fsMeterView)
};

}
