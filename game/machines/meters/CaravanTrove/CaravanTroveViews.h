#pragma once
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveLogic.h"
#include "game/machines/meters/bonusGame/GoldenSymbols.h"

namespace Com::Velquor::Corvane::CaravanTrove {

// The crystal ball, which is the wild. In the free game it shows how many coins it is worth. In the bonus game it is golden until it is
// collected.
class CaravanTroveReelSymbolView : public GoldenSymbolView {
public:
    void ShowMark(std::int64_t mark) override;
    void OnReturnedToPool() override;

    void ToggleGoldCrystalBallAnimation(bool isOn);
    // Fades out the number while its coins go to the meter.
    void ToggleNumberWipeAnimation(bool isOn);

private:
    Tween numberWipeSequence;

    Ref<Label> wildValueText;
    Ref<SceneObject> numbersWipeContainer, goldCrystalBallAnimationContainer;

    FIELDS(CaravanTroveReelSymbolView, GoldenSymbolView, wildValueText, numbersWipeContainer, goldCrystalBallAnimationContainer)
};

// The popup that announces a free game which the player has won at random, without scatters.
class CaravanTroveRandomFeatureView : public BaseViewComponent {
public:
    void StartRandomFeatureSequence(Ref<BaseSlotsMachineView> owner, Delegate<void()> done);

private:
    void OnAudioPlayEnded(const BaseAudioEvent& event);
    void OpenPopup();

    Ref<BaseSlotsMachineView> machine;
    Delegate<void()> onShown;

    Ref<CanvasGroup> randomFeaturePopupContainer;

    FIELDS(CaravanTroveRandomFeatureView, BaseViewComponent, randomFeaturePopupContainer)
};

// The machine's meter adds up the coins of winning wilds in the free game. In the bonus game it counts the crystal balls, each of which
// pays that sum.
class CaravanTroveMachineView : public GoldenBonusMachineView {
public:
    bool IsValidComponent() override;

    std::string IncrementLoopId() const override;
    void OnResultRenderCompleted() override;
    void ShowMode(MachineMode mode) override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;
    void RecordSpinResultAnalytics(const std::string& featureGameType) override;

    // Whether the last spin has won a free game by the random feature, and the popup that announces this hasn't opened yet.
    bool ShouldStartRandomFeature() const;
    bool IsFreeGameTriggered() const override { return !ShouldStartRandomFeature() && Base::IsFreeGameTriggered(); }
    bool ShouldRackMainWins() const override { return !ShouldStartRandomFeature() && Base::ShouldRackMainWins(); }
    bool BlockCriticalButtons() const override { return ShouldStartRandomFeature() || Base::BlockCriticalButtons(); }

    // These two show a new number on the meter, with an animation: in the free game the coins of all wilds that have won so far, and in the
    // bonus game how many crystal balls have landed.
    void CollectWildValue(std::int64_t total);
    void CollectGoldCrystal(int count);
    // Shows on the meter the coins and crystal balls that were collected so far, without an animation.
    void RefreshMeter();
    Ref<CaravanTroveReelSymbolView> Crystal(Cell cell) const;
    CaravanTroveFreeGameLogicController& FreeLogic() const;
    CaravanTroveBonusGameLogicController& BonusLogic() const;

protected:
    void OnComponentReady() override;

private:
    Counter collected, multiplier;
    Ptr<const BaseSlotDataSTO> begunFeature; // the reply whose random feature was started last, so that it doesn't start twice

    Ref<Label> collectedText, multiplierText;
    Ref<Animator> collectionMeterAnimation;
    Ref<CaravanTroveRandomFeatureView> randomFeature;

    FIELDS(CaravanTroveMachineView, GoldenBonusMachineView, collectedText, multiplierText, collectionMeterAnimation, randomFeature)
};

}
