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
    // One wild after the other. The look then rises by one step at most; `coinsAfter` is the server's count, for the next collection.
    void Collect(SymbolViews wilds, int coinsAfter, Delegate<void()> done);
    void Empty() { UpdateCoinStack(CoinStackState::Empty); }
    // Shows the present heap, also after the free game, in which the bowl is away.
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
