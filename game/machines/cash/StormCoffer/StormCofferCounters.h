#pragma once
#include "engine/ui/graphics/Label.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/cash/StormCoffer/StormCofferSlotDataSTO.h"
#include "game/machines/kit/meter/Meter.h"

namespace Com::Velquor::Corvane::StormCoffer {

// Coffers on the reels hold coins. In a free game of level 2 these are multiplied: a light runs over the possible multipliers, each in a
// circle, and stops at the one that this spin has won.
class StormCofferCashMultiplierCounterView : public BaseViewComponent {
public:
    static constexpr int CASH_MULT_COUNT = 5;

    bool IsValidComponent() override { return multiplierSkeletons.Count() == CASH_MULT_COUNT && Base::IsValidComponent(); }

    void Populate(bool isLvl2);
    // The index of the circle that shows this multiplier; -1 if there is none.
    static int CircleOf(int multiplier);
    // Lights the circles one after the other, until in the third round the light stops at `multiplier`, which must have a circle.
    void PlayMultSelectionSequence(int multiplier, Delegate<void()> done);
    void ResetLastSelectedMultiplier();
    Vec2 GetMultiplierPosition(int multiplier) const;

private:
    Routine Pick(int selected, Delegate<void()> done);

    int currentSelectedMultIndex = -1;

    // Darkens the multipliers, except in a free game of level 2, as only that one uses them.
    Ref<SceneObject> tintObject;
    List<Ref<Skeleton4AnimationControllerComponent>> multiplierSkeletons;

    FIELDS(StormCofferCashMultiplierCounterView, BaseViewComponent, tintObject, multiplierSkeletons)
};

// Shows for each of the free game's two levels how many free spins it would give now. A ring fills until the level gets another free spin.
class StormCofferFreeSpinsCounterView : public BaseViewComponent {
public:
    // Shows how many free spins each level would give now, from the number of spins in `state`. With `onSpin`, adds the spin that is just
    // starting, which `state` doesn't count yet.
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
