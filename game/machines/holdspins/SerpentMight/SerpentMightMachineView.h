#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightSettings.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightSlotDataSTO.h"

namespace Com::Velquor::Corvane::SerpentMight {

// What an orb may say while it only passes by.
struct SerpentMightPrizeWeightVO : BaseValueObject {
    std::int64_t Value = 0; // times the bet
    std::string JPType;
    int NonWinWeight = 0;

    FIELDS(SerpentMightPrizeWeightVO, BaseValueObject, Value, JPType, NonWinWeight)
};

// Respins on blue and golden orbs, a serpent that turns the third reel to gold, and free spins whose wins it multiplies.
class SerpentMightMachineView : public HoldSpinMachineView {
public:
    static constexpr int GoldenReel = 2;

    void OnPopulate() override;
    bool RequestSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnFreeGameEnded() override;

    std::string RespinMusicLoopId() const override { return GameSettings().SerpentMightFeaturesLoopSoundId(); }
    std::string IncrementLoopId() const override;

    // Calls back once the multiplier can be read.
    void ShowMultiplier(Delegate<void()> onShown);

    // The moments of the two animations

    void OnGoldFeaturePlayAudioAnimationEvent();
    void OnGoldFeatureReelSwapAnimationEvent();
    void OnMultiplierDisplayedAnimEvent() { std::exchange(onMultiplierShown, {})(); }

private:
    Delegate<void()> handResultOver, onMultiplierShown;

    Ref<Animator> goldFeatureAnimator, freeGameMultiplierAnimator;
    Ref<Label> freeGameMultiplierText;

    CALLS(SerpentMightMachineView, OnGoldFeaturePlayAudioAnimationEvent, OnGoldFeatureReelSwapAnimationEvent,
          OnMultiplierDisplayedAnimEvent)
    FIELDS(SerpentMightMachineView, HoldSpinMachineView, goldFeatureAnimator, freeGameMultiplierAnimator, freeGameMultiplierText)
};

}
