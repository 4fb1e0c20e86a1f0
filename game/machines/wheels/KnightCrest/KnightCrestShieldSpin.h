#pragma once
#include "game/machines/wheels/KnightCrest/KnightCrestRecords.h"
#include "game/machines/wheels/dials/WheelStageView.h"

namespace Com::Velquor::Corvane::KnightCrest {

// A round shield with multipliers on it, which turns like a wheel. There is one in bronze, one in silver and one in gold.
class KnightCrestShieldView : public WheelStageView {
public:
    // Shows the shield that has this field. Once it has appeared, turns it to the field, a second for each turn.
    void Spin(const KnightCrestWheelsWeightsVO& won, Delegate<void()> done);

    FIELDS(KnightCrestShieldView, WheelStageView)
};

// Tells which shield is won, turns it, and then tells what the free spin has paid with it, unless that is a jackpot.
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
    // Bronze, silver and gold.
    List<Ref<SceneObject>> awardedShields;

    FIELDS(KnightCrestShieldSpinSequenceView, BaseSlotGameUISequenceView, shield, awardedAnimator, resultsAnimator, awardedText,
           resultsText, sumText, rewardsNumberText, awardedShields)
};

}
