#pragma once
#include "game/machines/wheels/KnightCrest/KnightCrestRecords.h"
#include "game/machines/wheels/dials/WheelStageView.h"

namespace Com::Velquor::Corvane::KnightCrest {

// A round shield with multipliers on it, which turns like a wheel. There is one in bronze, one in silver and one in gold.
class KnightCrestShieldView : public WheelStageView {
public:
    // Shows the shield that has the prize `won`. Once the shield has appeared, turns it like a wheel until it stops at that prize, with one
    // second for each turn.
    void Spin(const KnightCrestWheelsWeightsVO& won, Delegate<void()> done);

    FIELDS(KnightCrestShieldView, WheelStageView)
};

// Shows that the free spin has won a shield, turns it like a wheel, and then says what the spin wins with the multiplier at which the
// shield has stopped. If it has stopped at a jackpot, this last message is left out, as the machine celebrates the jackpot anyway.
class KnightCrestShieldSpinSequenceView : public BaseSlotGameUISequenceView {
public:
    enum class Step { Start, Awarded, Spin, Results, Finish };

    void Run(Ref<BaseSlotsMachineView> owner, Ptr<KnightCrestWheelsWeightsVO> won, Delegate<void()> done);

protected:
    void OnComponentReady() override;
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onComplete, nullptr)(); }

private:
    void SpinShield();
    void HideParts();

    Ptr<KnightCrestWheelsWeightsVO> spinVO;
    Delegate<void()> onComplete;

    Ref<KnightCrestShieldView> shield;
    Ref<Animator> awardedAnimator, resultsAnimator;
    Ref<Label> awardedText, resultsText, sumText, rewardsNumberText;
    // The pictures of the bronze, the silver and the gold shield.
    List<Ref<SceneObject>> awardedShields;

    FIELDS(KnightCrestShieldSpinSequenceView, BaseSlotGameUISequenceView, shield, awardedAnimator, resultsAnimator, awardedText,
           resultsText, sumText, rewardsNumberText, awardedShields)
};

}
