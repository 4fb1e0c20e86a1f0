#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveLogic.h"
#include "game/machines/kit/DimmableSymbolView.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::BambooGrove {

class BambooGroveMachineView;

// A lantern, a symbol that is worth coins. The lock-win spins, a feature of this machine, hold it in its cell and may make it more
// valuable. When they end, it rises into the sky.
class BambooGroveLanternView : public BaseReelSymbolComponent {
public:
    void SetDisplayedLanternSymbolValue(const std::string& text);
    std::string GetDisplayedLanternSymbolValue() const { return valueText->Text(); }
    void PlayValueIncreaseAnimation() { Play("increases"); }
    void PlayCollectionAnimation();
    void OnReturnedToPool() override;

private:
    void Play(const char* animation);
    void ShowMovingLook(bool isMoving);

    Ref<Label> valueText;
    Ref<Skeleton4AnimationControllerComponent> lanternSkeleton;

    FIELDS(BambooGroveLanternView, BaseReelSymbolComponent, valueText, lanternSkeleton)
};

// A reel on which bamboo can close the upper rows, and on which lanterns are held during some spins. Its `Covers()`, the symbols that lie
// over its own, are both the bamboo and the held lanterns.
class BambooGroveReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;
    void ToggleReelSymbolsVisual(bool isDimmed);
    // The views of this symbol that the player sees after the spin. Those behind bamboo or a held lantern are left out.
    SymbolViews UncoveredSymbols(std::string_view symbolId);

    int OpenRows() { return NumberOfDisplayedSymbols() - Bamboo().Count(); }
    // Bamboo covers the reel's upper rows. Returns its lowest piece.
    Ref<BaseReelSymbolComponent> GetClosestLockedBambooSymbol();
    // Shows bamboo on the cells that are locked now. New bamboo grows with an animation and a sound if `changeState` is true, or if the
    // reply locks all upper rows again.
    void UpdateLockedSymbols(bool changeState);
    void RemoveLockedSymbol(int row);
    // Lets the lowest bamboo burst. The caller must remove it afterwards.
    void AnimateHitSymbol();

    // Keeps the lanterns in these cells in place while the reel spins. Cells on other reels and behind bamboo are left out.
    void UpdateStickyLanternSymbols(std::string_view cells);
    void IncreaseLanternValue(int row);
    void ReleaseLanterns();
    void ClearStickyLanterns();

protected:
    void OnBounceSequenceDone() override;

private:
    Ref<BambooGroveMachineView> BGRMachine() const;
    SymbolViews CoversShowing(std::string_view symbolId);
    SymbolViews Bamboo();
    // Shows or hides the symbol behind a piece of bamboo. It can be seen while the reel turns, or while the bamboo disappears. When the
    // reel stands still, it must be hidden, as its lower edge would stick out below the bamboo.
    void ToggleSymbolBehind(int row, bool isVisible);
    void AnimateBamboo(const Ref<BaseReelSymbolComponent>& cover, const char* animation);

    // Whether the sound of growing bamboo was played since the last spin began. It is true at first, so that no sound is played when the
    // machine opens.
    bool isLockSoundPlayed = true;

    FIELDS(BambooGroveReelView, BaseReelView)
};

}
