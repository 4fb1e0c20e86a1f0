/*
 * Declares the popups that the game pass window opens, and the first-use popup. They hold no
 * progress of the player: the opener passes in what a click should do.
 */
#pragma once
#include "game/features/gamepass/GamePassManager.h"
#include "game/firstuse/BaseFeatureFUEPopupView.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

using GamePassBuyAction = Delegate<void(Ptr<StoreProductVO>)>;

// Sells one product, chosen by `productType`.
class GamePassStoreButtonView : public BaseViewComponent {
public:
    void Populate(GamePassBuyAction onBuy);

protected:
    // A button left at None is invalid, as it would have no product to look up.
    bool IsValidComponent() override { return Base::IsValidComponent() && productType != GamePassProductType::None; }

private:
    GamePassProductType productType = GamePassProductType::None;
    Ref<Button> buyButton;
    Ref<Label> priceText, vipPointsText, levelText;

    // Labels listed as optional may be missing, so check them before use.
    OPTIONAL(levelText)
    FIELDS(GamePassStoreButtonView, BaseViewComponent, productType, buyButton, priceText, vipPointsText, levelText)
};

// The game pass's store. The template decides which products it sells.
class GamePassStoreView : public FeatureWindowView {
public:
    // Call it after opening the store; until then its buttons have no price and no click handler.
    void Populate(const GamePassBuyAction& onBuy);

private:
    List<Ref<GamePassStoreButtonView>> buyButtons;
    Ref<Label> storeDescriptionText, skipStoreFooterText;

    OPTIONAL(storeDescriptionText, skipStoreFooterText)
    FIELDS(GamePassStoreView, FeatureWindowView, buyButtons, storeDescriptionText, skipStoreFooterText)
};

// Its button only closes it. What follows the purchase belongs in the close callback that the
// opener sets.
class GamePassPurchaseSuccessView : public FeatureWindowView {
protected:
    void OnComponentReady() override;

private:
    Ref<Button> continueButton;

    FIELDS(GamePassPurchaseSuccessView, FeatureWindowView, continueButton)
};

// Explains the game pass, and tells how long a season lasts.
class GamePassFUEView : public BaseFeatureFUEPopupView {
public:
    void Populate(const std::string& fueId, CloseCallback onClose) override;

private:
    Ref<Label> limitedTimeTextField;
    // The season length to show while no season is active.
    std::int64_t defaultDays = 90;

    FIELDS(GamePassFUEView, BaseFeatureFUEPopupView, limitedTimeTextField, defaultDays)
};

}
