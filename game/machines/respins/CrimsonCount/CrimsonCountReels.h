#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::CrimsonCount {

// Any symbol. Bats and castles can glow. Bats also show what they are worth, but only on the respin grid, where this is known.
class CrimsonCountReelSymbolView : public BaseRespinReelSymbolView {
public:
    void SetDisplayedRespinSymbolValue(const std::string&) override {}
    void SetBatMultiplier(std::int64_t timesBet) { Base::SetDisplayedRespinSymbolValue(Format("{0}X", timesBet)); }
    // Does nothing on a symbol that has no glow.
    void ToggleStickyOverlay(bool isShown);
    void RestartStickyAnim();
    void OnReturnedToPool() override;

private:
    Ref<SceneObject> stickyOverlay;

    OPTIONAL(stickyOverlay)
    FIELDS(CrimsonCountReelSymbolView, BaseRespinReelSymbolView, stickyOverlay)
};

// A reel of four rows. In a free game, a bat on it wakes the vampire, who turns the whole reel wild.
class CrimsonCountLargeReelView : public BaseRespinReelView {
public:
    static constexpr float VAMPIRE_PRE_REVEAL_DUR = 0.5f, VAMPIRE_REVEAL_STEP_DUR = 1,
                           VAMPIRE_REVEAL_TOTAL_DUR = VAMPIRE_PRE_REVEAL_DUR + 2 * VAMPIRE_REVEAL_STEP_DUR;

    bool HasBatSymbol() const;
    void StartVampireEffect();
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    void SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) override;

private:
    void ShowVampire();

    Ref<Image> dramaticOverlay;
    Ref<SceneObject> vampireVFX;
    Ref<Skeleton4AnimationControllerComponent> skeletonController;

    FIELDS(CrimsonCountLargeReelView, BaseRespinReelView, dramaticOverlay, vampireVFX, skeletonController)
};

// A cell of the respins, where a bat says what it is worth.
class CrimsonCountIndependentReelView : public BaseRespinIndependentReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    FIELDS(CrimsonCountIndependentReelView, BaseRespinIndependentReelView)
};

}
