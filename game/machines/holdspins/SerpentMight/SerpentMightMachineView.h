#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightSettings.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightSlotDataSTO.h"

namespace Com::Velquor::Corvane::SerpentMight {

// One of the values that orbs can show while they roll past. The higher its `NonWinWeight`, the more often it appears.
struct SerpentMightPrizeWeightVO : BaseValueObject {
    std::int64_t Value = 0; // as a multiple of the bet
    std::string JPType;
    int NonWinWeight = 0;

    FIELDS(SerpentMightPrizeWeightVO, BaseValueObject, Value, JPType, NonWinWeight)
};

// Blue and golden orbs win respins. In some spins, a serpent turns the third reel golden, and golden orbs land there, which are worth more.
// In free spins it may multiply the wins.
class SerpentMightMachineView : public HoldSpinMachineView {
public:
    static constexpr int GoldenReel = 2;

    void OnPopulate() override;
    bool RequestSpin() override;
    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override;
    void OnFreeGameEnded() override;

    std::string RespinMusicLoopId() const override { return GameSettings().SerpentMightFeaturesLoopSoundId(); }
    std::string IncrementLoopId() const override;

    // Shows the multiplier of a free spin. `onShown` is called once the player can read it.
    void ShowMultiplier(Delegate<void()> onShown);

    // Called by the animation clips of `goldFeatureAnimator` and `freeGameMultiplierAnimator`.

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
