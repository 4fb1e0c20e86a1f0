#pragma once
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveLogic.h"
#include "game/machines/meters/bonusGame/GoldenSymbols.h"

namespace Com::Velquor::Corvane::CaravanTrove {

// The crystal wild. In the free game it says what it is worth; in the bonus game it is of gold until it is collected.
class CaravanTroveReelSymbolView : public GoldenSymbolView {
public:
    void ShowMark(std::int64_t mark) override;
    void OnReturnedToPool() override;

    void ToggleGoldCrystalBallAnimation(bool isOn);
    // Fades the number on its way to the meter.
    void ToggleNumberWipeAnimation(bool isOn);

private:
    Tween numberWipeSequence;

    Ref<Label> wildValueText;
    Ref<SceneObject> numbersWipeContainer, goldCrystalBallAnimationContainer;

    FIELDS(CaravanTroveReelSymbolView, GoldenSymbolView, wildValueText, numbersWipeContainer, goldCrystalBallAnimationContainer)
};

// A vision that rises over the reels and wins the free game.
class CaravanTroveRandomFeatureView : public BaseViewComponent {
public:
    void StartRandomFeatureSequence(Ref<BaseSlotsMachineView> owner, Delegate<void()> done);

protected:
    void OnComponentDestroyed() override;

private:
    void OnAudioPlayEnded(const BaseAudioEvent& event);
    void StopListening();
    void OpenPopup();

    Ref<BaseSlotsMachineView> machine;
    Delegate<void()> onShown;

    Ref<CanvasGroup> randomFeaturePopupContainer;

    FIELDS(CaravanTroveRandomFeatureView, BaseViewComponent, randomFeaturePopupContainer)
};

// Its meter gathers the coins of the wilds in the free game, and in the bonus game counts the crystal balls that will each pay them.
class CaravanTroveMachineView : public GoldenBonusMachineView {
public:
    bool IsValidComponent() override;

    std::string IncrementLoopId() const override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void ShowMode(MachineMode mode) override;
    void SwitchToStandardGame() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;
    void RecordSpinResultAnalytics(const std::string& featureGameType) override;

    // A random feature is pending from its reply until its show begins; until then its spin counts as an ordinary one.
    bool ShouldStartRandomFeature() const;
    bool IsFreeGameTriggered() const override { return !ShouldStartRandomFeature() && Base::IsFreeGameTriggered(); }
    bool ShouldRackMainWins() const override { return !ShouldStartRandomFeature() && Base::ShouldRackMainWins(); }
    bool ShouldShowBalanceOnSpin() const override { return !ShouldStartRandomFeature(); }
    bool BlockCriticalButtons() const override { return ShouldStartRandomFeature() || Base::BlockCriticalButtons(); }

    // For the results
    void CollectWildValue(std::int64_t total);
    void CollectGoldCrystal(int count);
    // Shows the meter as the logic has it, at once.
    void RefreshMeter();
    Ref<CaravanTroveReelSymbolView> Crystal(Cell cell) const;
    CaravanTroveFreeGameLogicController& FreeLogic() const;
    CaravanTroveBonusGameLogicController& BonusLogic() const;

protected:
    void OnComponentReady() override;

private:
    Counter collected, multiplier;
    bool shouldLogRandomFeature = false;
    Ptr<const BaseSlotDataSTO> begunFeature; // the last reply whose random feature has begun

    Ref<Label> collectedText, multiplierText;
    Ref<Animator> collectionMeterAnimation;
    Ref<CaravanTroveRandomFeatureView> randomFeature;

    FIELDS(CaravanTroveMachineView, GoldenBonusMachineView, collectedText, multiplierText, collectionMeterAnimation, randomFeature)
};

}
