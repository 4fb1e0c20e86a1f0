#include "game/features/chainsales/windows/ChainSalesTiles.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/features/store/StoreManager.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// The main reward of a level, shown large. If it is coins, their amount decides which pile of coins is shown.
class ChainSalesMainReward : public BaseStorageItemView {
public:
    void Populate(const Ptr<IStorageItem>& item, StorageItemViewDelegate onClick, const StorageItemViewOptions& options) override {
        if (item->StorageItemId() != GameSettings().RegularCurrencyId()) return Base::Populate(item, std::move(onClick), options);
        const int size = pilesGrowAt.Where([&](std::int64_t coins) { return coins <= item->AmountToStore(); }).Count();
        Base::Populate(Create<BaseStorageItem>(item->StorageItemId(), item->AmountToStore(), piles[size]), std::move(onClick), options);
    }

private:
    List<std::string> piles; // sprite ids of the piles of coins, from small to large
    List<std::int64_t> pilesGrowAt;

    FIELDS(ChainSalesMainReward, BaseStorageItemView, piles, pilesGrowAt)
};

COMPONENT(ChainSalesMainReward)
COMPONENT(ChainSalesItemTileView)
COMPONENT(ChainSalesShifterView)

void ChainSalesItemTileView::Populate(const ChainSalesLevelVO& level, bool isFirst, Delegate<void(Ptr<StoreProductVO>)> onBuy) {
    storeProductVo = GameEngine::GetVO<StoreProductVO>(level.ProductId);
    if (storeProductVo) buyButtonPriceText->SetText(Store().PriceText(*storeProductVo));
    else GameEngine::LogError("Product not found for {0}", level.ProductId);
    levelText->SetText(Format(GetLocalizedString("ChainSalesDeal"), level.Level));

    ToggleTileActivation(isFirst);
    buyButton->SetOnClick({this, [onBuy = std::move(onBuy), this] { onBuy(storeProductVo); }});

    List<Ptr<StorageItemSTO>> rewards = level.GetCachedRewards();
    if (storeProductVo && storeProductVo->VIPPoints != 0)
        rewards.Add(Create<StorageItemSTO>(StorageItemSTO{GameSettings().VipPointsId(), storeProductVo->VIPPoints}));
    if (!rewards.IsEmpty()) mainReward->Populate({rewards.TakeAt(0)});
    otherRewards->Populate(rewards);
}

void ChainSalesItemTileView::ToggleTileActivation(bool isActive, bool buttonOnly) {
    buyButton->SetInteractable(isActive && storeProductVo);
    if (buttonOnly) return;
    SceneObjectExtensions::ToggleVisibility(borderGlowAnimator, isActive);
    itemTileAnimator->SetBoolIfActive("IsActive", isActive);
}

void ChainSalesShifterView::Populate(Delegate<void(int)> onComplete, Delegate<void(int)> onNext) {
    shifterAnimationEventAction = std::move(onComplete);
    shifterNextAnimationEventAction = std::move(onNext);
}

void ChainSalesShifterView::Shift() {
    if (TileView) TileView->ToggleTileActivation(shifterIndex == 1);
    MovableTileView = std::exchange(TileView, {});
    animator->SetTrigger("Shift");
}

void ChainSalesShifterView::OnShifterCompleteAnimationEvent() {
    if (shifterIndex == 0 && MovableTileView) std::exchange(MovableTileView, {})->Hide(true);
    shifterAnimationEventAction(shifterIndex);
}

}
