/*
 * Fills the popups of the game pass: the store with its buttons, the success message and the
 * introduction. The store passes one buy action to all its buttons, and each button calls it with
 * its own product, so the purchase itself stays with whoever opened the store.
 */
#include "game/features/gamepass/window/GamePassPopups.h"

#include "engine/ui/graphics/Label.h"
#include "game/features/gamepass/GamePassSettings.h"
#include "game/features/store/StoreManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(GamePassStoreButtonView)
COMPONENT(GamePassStoreView)
COMPONENT(GamePassPurchaseSuccessView)
COMPONENT(GamePassFUEView)

namespace {

// Does nothing without a label, as some templates leave these labels out.
void TellLevelsToSkip(const Ref<Label>& label, const char* key) {
    if (label)
        label->SetText(Format(GameEngine::GetLocalizedString(key), GameSettings<GamePassSettings>().GamePassLevelsToUnlockByPurchase()));
}

}

void GamePassStoreButtonView::Populate(GamePassBuyAction onBuy) {
    // The product must exist, since its price and points are read at once. The click handler keeps
    // it, so the player buys the product whose price he saw.
    const Ptr<StoreProductVO> product = GamePassManager::GetProductVO(productType);
    priceText->SetText(Store().PriceText(*product));
    vipPointsText->SetText(FormatCount(product->VIPPoints));
    TellLevelsToSkip(levelText, "GamePassStoreSkipLevels");
    buyButton->SetOnClick({this, [onBuy, product] { onBuy(product); }});
}

void GamePassStoreView::Populate(const GamePassBuyAction& onBuy) {
    for (const Ref<GamePassStoreButtonView>& button : buyButtons) button->Populate(onBuy);
    TellLevelsToSkip(storeDescriptionText, "GamePassStoreDescription");
    TellLevelsToSkip(skipStoreFooterText, "GamePassSkipStoreFooter");
}

void GamePassPurchaseSuccessView::OnComponentReady() {
    Base::OnComponentReady();
    continueButton->SetOnClick({this, &GamePassPurchaseSuccessView::Close});
}

void GamePassFUEView::Populate(const std::string& fueId, CloseCallback onClose) {
    Base::Populate(fueId, std::move(onClose));
    // Checks for the service before calling GamePass(). Without the service or an active season,
    // the text falls back to `defaultDays`.
    const Ptr<GamePassConfigTO> season = GameEngine::HasService<GamePassManager>() ? GamePass().ActiveConfigTO() : nullptr;
    const std::int64_t days = season ? (season->Time().end - season->Time().start).Days() : defaultDays;
    limitedTimeTextField->SetText(Format(GetLocalizedString("GamePassFueDescription3"), days));
}

}
