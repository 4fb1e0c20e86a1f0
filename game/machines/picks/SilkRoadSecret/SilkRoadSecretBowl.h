#pragma once
#include "engine/animation/Skeleton.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SilkRoadSecret {

// A bowl beside the reels, which shows how many wilds have landed since the last pick game: from every wild of the base game, a coin flies
// into it.
class SilkRoadSecretBowl : public BaseViewComponent {
public:
    enum class CoinStackState { Empty = 1, OneQuarter, Half, ThirdQuarter, Full };

    static CoinStackState LookOf(int coins);
    CoinStackState Look() const { return currentCoinStackState; }

    void Populate(int coins);
    // Lets a coin fly from each wild into the bowl, one after the other. Afterwards the heap of coins may grow by one step. `coinsAfter` is
    // the number of coins that are in the bowl then.
    void Collect(SymbolViews wilds, int coinsAfter, Delegate<void()> done);
    void Empty() { UpdateCoinStack(CoinStackState::Empty); }
    // Shows the heap of coins again, after the free game has hidden the bowl.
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
