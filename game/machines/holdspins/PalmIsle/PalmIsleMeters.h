#pragma once
#include "engine/animation/Animator.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSlotDataSTO.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane::PalmIsle {

// Three meters that paid spins fill. Each shows how many cash spins, the machine's respins, the player would win from it at the chosen bet.
class PalmIsleCashSpinsMeterView : public BaseViewComponent {
public:
    void ShowState(const PalmIsleCashSpinsStateEntry& state);
    // Counts the spin that has just started, before its reply arrives.
    void IncrementCashSpinsInfo();

private:
    PalmIsleCashSpinsStateEntry shown;

    // One for each level of the cash spins. The levels multiply the coins of a full grid by 2, 3 and 5.
    List<Ref<Meter>> spinsMeters;
    List<Ref<Label>> spinsTexts;

    FIELDS(PalmIsleCashSpinsMeterView, BaseViewComponent, spinsMeters, spinsTexts)
};

// Shows the sum of the collected orbs. During cash spins it also shows their level, and how full the grid is.
class PalmIsleOrbMeterView : public BaseViewComponent {
public:
    // Shows the sum `value`. During cash spins it also shows their `level`: how many times a full grid pays its coins. At all other times,
    // `level` is 0.
    void Populate(std::int64_t value, int level = 0);
    void UpdateMeter(int orbs) { spinsMeter->Show(float(orbs)); }
    void AddValue(std::int64_t value, Delegate<void()> done);
    void MultiplyValue(int factor, Delegate<void()> done);
    // Counts the sum down to 0.
    void ResetValue(Delegate<void()> done = {});
    std::int64_t Value() const { return total.Shown(); }

protected:
    void OnComponentReady() override { total.Bind(orbValueText); }

private:
    void RaiseTo(std::int64_t value, float seconds, Delegate<void()> done);

    Counter total;

    Ref<Label> orbValueText;
    Ref<Animator> orbAnimator;
    // The next four parts show the level of the cash spins, and how full the grid is. The copy of this meter beside the wheel lacks them.
    Ref<SceneObject> meterContainer;
    Ref<Meter> spinsMeter;
    Ref<Image> spinsMeterImage;
    Ref<Label> levelText;
    // The colours for the three levels of the cash spins: X2, X3 and X5.
    List<Color> levelColors;

    OPTIONAL(meterContainer, spinsMeter, spinsMeterImage, levelText)
    FIELDS(PalmIsleOrbMeterView, BaseViewComponent, orbValueText, orbAnimator, meterContainer, spinsMeter, spinsMeterImage, levelText,
           levelColors)
};

}
