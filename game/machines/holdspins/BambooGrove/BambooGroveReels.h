#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveLogic.h"
#include "game/machines/kit/DimmableSymbolView.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::BambooGrove {

class BambooGroveMachineView;

// A lantern with its worth. Lock-win spins hold it over its reel, where it may grow, and let it rise at their end.
class BambooGroveLanternView : public BaseReelSymbolComponent {
public:
    void SetDisplayedLanternSymbolValue(const std::string& text);
    std::string GetDisplayedLanternSymbolValue() const { return valueText->Text(); }
    void PlayValueIncreaseAnimation() { Play("increases"); }
    // Lets the lantern leave its cell for good.
    void PlayCollectionAnimation();
    void OnReturnedToPool() override;

private:
    void Play(const char* animation);
    void ShowMovingLook(bool isMoving);

    Ref<Label> valueText;
    Ref<Skeleton4AnimationControllerComponent> lanternSkeleton;

    FIELDS(BambooGroveLanternView, BaseReelSymbolComponent, valueText, lanternSkeleton)
};

// Its covers are the bamboo on its upper rows, and the lanterns that lock-win spins hold.
class BambooGroveReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;
    void ToggleReelSymbolsVisual(bool isDimmed);
    // The symbols of its result that nothing covers.
    SymbolViews UncoveredSymbols(std::string_view symbolId);

    int OpenRows() { return NumberOfDisplayedSymbols() - Bamboo().Count(); }
    // The bamboo next to the open rows.
    Ref<BaseReelSymbolComponent> GetClosestLockedBambooSymbol();
    // Follows the state in force. New bamboo is seen and heard to grow if that is asked for, or if the reply covers all again.
    void UpdateLockedSymbols(bool changeState);
    void RemoveLockedSymbol(int row);
    // The closest bamboo bursts, and waits to be removed.
    void AnimateHitSymbol();

    // Holds those of the listed lanterns that are on this reel and not behind bamboo.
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
    // Shows the symbol behind the bamboo while the reel turns, and hides it at rest, as its foot would hang out below.
    void ToggleSymbolBehind(int row, bool isVisible);
    void AnimateBamboo(const Ref<BaseReelSymbolComponent>& cover, const char* animation);

    bool isLockSoundPlayed = true; // in this spin; the machine opens in silence

    FIELDS(BambooGroveReelView, BaseReelView)
};

}
