#pragma once
#include "game/machines/wheels/KnightCrest/KnightCrestRecords.h"
#include "game/machines/wheels/dials/WheelStageView.h"

namespace Com::Velquor::Corvane::KnightCrest {

// A round shield of multipliers, in bronze, silver or gold.
class KnightCrestShieldView : public WheelStageView {
public:
    // Lays the shield that has this field, and turns it there once it has appeared, a second for each turn.
    void Spin(const KnightCrestWheelsWeightsVO& won, Delegate<void()> done);

    FIELDS(KnightCrestShieldView, WheelStageView)
};

// Says which shield is won, spins it, and says what the free spin has paid with it, unless that is a jackpot.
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
