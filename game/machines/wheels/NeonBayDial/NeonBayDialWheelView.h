#pragma once
#include "engine/animation/Skeleton.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/machines/wheels/NeonBayDial/NeonBayDialSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::NeonBayDial {

// The three meters, each with the free spins that its level would win. In the free game it shows only that level, without a count.
class NeonBayDialFreeSpinMeterView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return meters.Count() == NeonBayDialStateEntry::Levels && Base::IsValidComponent(); }

    void UpdateAllMeter(const NeonBayDialStateEntry& state);
    // Another index than 0 to 2 changes nothing.
    void UpdateIndividualMeter(int index);
    // Raises each count that is not full by one: with skeletons after half a second, and with a show.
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
