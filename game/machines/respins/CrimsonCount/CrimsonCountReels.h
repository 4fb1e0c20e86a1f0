#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::CrimsonCount {

// A symbol on the reels or the respin grid. Bats and castles can glow. On the grid, a bat also shows how much it pays, as a multiple of the
// bet.
class CrimsonCountReelSymbolView : public BaseRespinReelSymbolView {
public:
    void SetDisplayedRespinSymbolValue(const std::string&) override {}
    void SetBatMultiplier(std::int64_t timesBet) { Base::SetDisplayedRespinSymbolValue(Format("{0}X", timesBet)); }
    // Starts or ends the glow of a bat or a castle. Other symbols have none.
    void ToggleStickyOverlay(bool isShown);
    void RestartStickyAnim();
    void OnReturnedToPool() override;

private:
    Ref<SceneObject> stickyOverlay;

    OPTIONAL(stickyOverlay)
    FIELDS(CrimsonCountReelSymbolView, BaseRespinReelSymbolView, stickyOverlay)
};

// A reel of four rows. In a free game, a bat that lands on it wakes the vampire, who turns the whole reel wild.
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

// A cell of the respin grid. Writes on a bat how much it pays, as a multiple of the bet.
class CrimsonCountIndependentReelView : public BaseRespinIndependentReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    FIELDS(CrimsonCountIndependentReelView, BaseRespinIndependentReelView)
};

}
