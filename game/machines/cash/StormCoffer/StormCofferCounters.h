#pragma once
#include "engine/ui/graphics/Label.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/cash/StormCoffer/StormCofferSlotDataSTO.h"
#include "game/machines/kit/meter/Meter.h"

namespace Com::Velquor::Corvane::StormCoffer {

// The circles of the multipliers, one of which is drawn for the coffers of a free game of level 2.
class StormCofferCashMultiplierCounterView : public BaseViewComponent {
public:
    static constexpr int CASH_MULT_COUNT = 5;

    bool IsValidComponent() override { return multiplierSkeletons.Count() == CASH_MULT_COUNT && Base::IsValidComponent(); }

    void Populate(bool isLvl2);
    // -1 for one that has no circle.
    static int CircleOf(int multiplier);
    // The light goes round three times. `multiplier` must have a circle.
    void PlayMultSelectionSequence(int multiplier, Delegate<void()> done);
    void ResetLastSelectedMultiplier();
    Vec2 GetMultiplierPosition(int multiplier) const;

private:
    Routine Pick(int selected, Delegate<void()> done);

    int currentSelectedMultIndex = -1;

    // Lies over the circles while they are out of play.
    Ref<SceneObject> tintObject;
    List<Ref<Skeleton4AnimationControllerComponent>> multiplierSkeletons;

    FIELDS(StormCofferCashMultiplierCounterView, BaseViewComponent, tintObject, multiplierSkeletons)
};

// How many free spins each level has by now, and how near the next one is.
class StormCofferFreeSpinsCounterView : public BaseViewComponent {
public:
    // `onSpin` shows them as they will be after the spin that begins.
    void UpdateCounters(const StormCofferStateEntry& state, bool onSpin);

private:
    struct Counter {
        Label& text;
        Meter& radialBar;
        Skeleton4AnimationControllerComponent& skeleton;
        int& freeSpins;
    };

    static void Update(const Counter& counter, const StormCofferLevel& level, int spins, bool onSpin);

    int bonus1FreeSpins = 0, bonus2FreeSpins = 0;

    Ref<Label> bonus1FSCounterText, bonus2FSCounterText;
    Ref<Meter> bonus1FSRadialBar, bonus2FSRadialBar;
    Ref<Skeleton4AnimationControllerComponent> bonus1FSCounterSkeleton, bonus2FSCounterSkeleton;

    FIELDS(StormCofferFreeSpinsCounterView, BaseViewComponent, bonus1FSCounterText, bonus2FSCounterText, bonus1FSRadialBar,
           bonus2FSRadialBar, bonus1FSCounterSkeleton, bonus2FSCounterSkeleton)
};

}
