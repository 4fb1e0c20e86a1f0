#pragma once
#include "engine/animation/Skeleton.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

// The bowl beside the reels, into which every wild of the base game throws a coin.
class SilkRoadSecretBowl : public BaseViewComponent {
public:
    enum class CoinStackState { Empty = 1, OneQuarter, Half, ThirdQuarter, Full };

    static CoinStackState LookOf(int coins);
    CoinStackState Look() const { return currentCoinStackState; }

    void Populate(int coins);
    // Lets one wild after the other throw its coin. Then the heap grows by one step at most. `coinsAfter` is the reply's count, from which
    // the next call goes on.
    void Collect(SymbolViews wilds, int coinsAfter, Delegate<void()> done);
    void Empty() { UpdateCoinStack(CoinStackState::Empty); }
    // Shows the heap for `Look()`. Needed again after the free game, during which the bowl is hidden.
    void ShowCoinStack();

private:
    Routine RunCollection(SymbolViews wilds, int coinsAfter, Delegate<void()> done);
    void Jingle();
    void UpdateCoinStack(CoinStackState look);

    int tempCoinCountInBowl = 0;
    CoinStackState currentCoinStackState = CoinStackState::Empty;

    Ref<Skeleton> bowlSkeleton, coinSkeleton;
    Ref<Animator> coinAnimator, collectionFxAnimator;
    Ref<SceneObject> collectionTarget;

    FIELDS(SilkRoadSecretBowl, BaseViewComponent, bowlSkeleton, coinSkeleton, coinAnimator, collectionFxAnimator, collectionTarget)
};

}
