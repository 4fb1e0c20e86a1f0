#pragma once
#include "engine/animation/Animator.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/chainsales/ChainSalesRecords.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class RewardStripView;

// The tile of one product of a chain sale: its rewards, its VIP points and its price. The buy button is disabled if the store doesn't have
// the product.
class ChainSalesItemTileView : public BaseViewComponent {
public:
    void Populate(const ChainSalesLevelVO& level, bool isFirst, Delegate<void(Ptr<StoreProductVO>)> onBuy);
    void ToggleTileActivation(bool isActive, bool buttonOnly = false);

private:
    Ptr<StoreProductVO> storeProductVo;

    Ref<Animator> itemTileAnimator, borderGlowAnimator;
    Ref<RewardStripView> mainReward, otherRewards;
    Ref<Button> buyButton;
    Ref<Label> buyButtonPriceText, levelText;

    FIELDS(ChainSalesItemTileView, BaseViewComponent, itemTileAnimator, borderGlowAnimator, mainReward, otherRewards, buyButton,
           buyButtonPriceText, levelText)
};

// A place in the row of tiles. `Shift` plays an animation that moves its tile to the place on the left.
class ChainSalesShifterView : public BaseViewComponent {
public:
    // Sets what `Shift` calls, with the index of this place: `onNext` when the next tile may start to move, and `onComplete` when this
    // place's tile has arrived.
    void Populate(Delegate<void(int)> onComplete, Delegate<void(int)> onNext);
    void Shift();
    const Ref<SceneObject>& TileContainer() const { return tileContainer; }

    Ref<ChainSalesItemTileView> TileView, MovableTileView; // the tile in this place, and the tile that is leaving it

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && shifterIndex >= 0; }

private:
    void OnNextShifterStartAnimationEvent() { shifterNextAnimationEventAction(shifterIndex); }
    void OnShifterCompleteAnimationEvent();

    Delegate<void(int)> shifterAnimationEventAction, shifterNextAnimationEventAction;

    int shifterIndex = -1;
    Ref<SceneObject> tileContainer;
    Ref<Animator> animator;

    CALLS(ChainSalesShifterView, OnNextShifterStartAnimationEvent, OnShifterCompleteAnimationEvent)
    FIELDS(ChainSalesShifterView, BaseViewComponent, shifterIndex, tileContainer, animator)
};

}
