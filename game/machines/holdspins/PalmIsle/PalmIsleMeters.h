#pragma once
#include "engine/animation/Animator.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSlotDataSTO.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane::PalmIsle {

// The cash spins that the player has gathered at his bet, in three meters.
class PalmIsleCashSpinsMeterView : public BaseViewComponent {
public:
    void ShowState(const PalmIsleCashSpinsStateEntry& state);
    // Shows what the next reply will say, while the reels still turn.
    void IncrementCashSpinsInfo();

private:
    PalmIsleCashSpinsStateEntry shown;

    // X2, X3 and X5.
    List<Ref<Meter>> spinsMeters;
    List<Ref<Label>> spinsTexts;

    FIELDS(PalmIsleCashSpinsMeterView, BaseViewComponent, spinsMeters, spinsTexts)
};

// The running total of collected orbs. During the cash spins it also tells their level, and how full the grid is.
class PalmIsleOrbMeterView : public BaseViewComponent {
public:
    // Plain for a level of 0.
    void Populate(std::int64_t value, int level = 0);
    void UpdateMeter(int orbs) { spinsMeter->Show(float(orbs)); }
    void AddValue(std::int64_t value, Delegate<void()> done);
    void MultiplyValue(int factor, Delegate<void()> done);
    // Counts down to nothing.
    void ResetValue(Delegate<void()> done = {});
    std::int64_t Value() const { return total.Shown(); }

protected:
    void OnComponentReady() override { total.Bind(orbValueText); }

private:
    void RaiseTo(std::int64_t value, float seconds, Delegate<void()> done);

    Counter total;

    Ref<Label> orbValueText;
    Ref<Animator> orbAnimator;
    // The wheel's meter has none of these.
    Ref<SceneObject> meterContainer;
    Ref<Meter> spinsMeter;
    Ref<Image> spinsMeterImage;
    Ref<Label> levelText;
    // X2, X3 and X5.
    List<Color> levelColors;

    OPTIONAL(meterContainer, spinsMeter, spinsMeterImage, levelText)
    FIELDS(PalmIsleOrbMeterView, BaseViewComponent, orbValueText, orbAnimator, meterContainer, spinsMeter, spinsMeterImage, levelText,
           levelColors)
};

}
