#include "game/features/store/window/StoreTileView.h"

#include "engine/core/text/Markup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/AnimationAutomatedTrigger.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/store/StoreManager.h"
#include "game/hud/rewards/RewardStripView.h"

namespace Com::Velquor::Corvane {

COMPONENT(StoreTileView)

namespace {

bool LeadsToBonusSpin(const StoreProductVO& product) {
    if (StoreManager::HasStoreSale(product) || StoreManager::IsFirstPurchaseBonusAvailable() || product.UpSellProductId.empty())
        return false;
    const auto upsell = GameEngine::GetVO<StoreProductVO>(product.UpSellProductId);
    return upsell && upsell->RewardSystemEnum() == StoreRewardSystemEnum::WheelMultiplier;
}

}

void StoreTileView::Populate(const Ptr<StoreProductVO>& product, Color glowColor, float buyPopDelay, Delegate<void()> onBuy) {
    priceText->SetText(Store().PriceText(*product));
    const std::int64_t coins = product->CoinsAt(std::max(StoreManager::CurrentMultiplierForProduct(*product), Decimal(1)));
    amountText->SetText(FormatCount(coins));
    vipText->SetText(FormatCount(product->VIPPoints));
    if (oldPriceText && coins > product->Amount) oldPriceText->SetText(Markup("<s>") + FormatCount(product->Amount));
    PopulateTag(*product);
    PopulateSticker(*product);
    ImageExtension::LoadSprite(productImage, product->Icon);
    if (glow) glow->SetColor(glowColor);
    if (bonusSpinTransform) bonusSpinTransform->SetActive(LeadsToBonusSpin(*product));
    if (fpbIconTransform) fpbIconTransform->SetActive(StoreManager::IsFirstPurchaseBonusAvailable());
    buyAnimationTrigger->Populate(buyPopDelay);

    List<Ptr<StorageItemSTO>> items;
    for (const auto& [itemId, amount] : product->ActiveEventsRewardItems())
        items.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, amount}));
    economyItems->ToggleVisibility(!items.IsEmpty());
    economyItems->Populate(items);

    buyButton->SetOnClick({this, [product, onBuy] {
                               if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
                                   analytics->RecordBuyProductClick(product->ProductId);
                               AudioUtils::PlayButtonSound();
                               onBuy();
                           }});
}

void StoreTileView::StartGlow(float delay) {
    if (glowAutoTrigger) glowAutoTrigger->Populate(delay);
}

void StoreTileView::PopulateTag(const StoreProductVO& product) {
    const bool isReduced = StoreManager::DoesStoreProductHavePercentageOff(product);
    const Decimal percent = Decimal::From(StoreManager::PercentageOffStoreProduct(product)) * 100;
    percentageOffTag->SetActive(isReduced);
    percentageOffText->SetText(Format(GetLocalizedString("StorePercentageOff"), percent.Round().ToLong()));
    percentageExtraTag->SetActive(!isReduced && product.PercentageExtra >= 1);
    percentageExtraText->SetText(Format(GetLocalizedString("StorePercentageExtra"), product.PercentageExtra));
}

void StoreTileView::PopulateSticker(const StoreProductVO& product) {
    const Ptr<StoreSaleProductTO> sale = StoreManager::GetStoreSaleForProduct(product);
    const bool isInSale = sale && sale->Multiplier > 1, hasInfo = !isInSale && product.TileTypeEnum() > StoreTileTypeEnum::Normal;
    multiplierSticker->SetActive(isInSale);
    infoSticker->SetActive(hasInfo);
    if (isInSale) multiplierText->SetText(sale->GetLocalizedStickerText());
    if (hasInfo) infoText->SetText(GetLocalizedString(Format("StoreTile{0}", product.TileTypeEnum())));
}

}
