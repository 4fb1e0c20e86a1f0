/*
 * Fills the store's offer popups and hands the player's answer to the code that opened them. Each
 * subclass first calls the base `Populate`, which keeps the product, the offer and the callbacks,
 * and then sets its own texts and images. A click on the buy or close button ends in `Finish`,
 * which records the answer and passes it on. `OfferRewardsView` lists what the product brings
 * besides coins, for those popups whose template has such a view.
 */
#include "game/features/store/window/popups/OfferPopups.h"

#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(OfferRewardsView)
COMPONENT(SpecialOfferPopupView)
COMPONENT(GenericOfferUpsellPopupView)

void OfferRewardsView::SetupActiveEventRewards(const StoreProductVO& product, bool isFirstPurchase) {
    const auto settings = GameSettings<StoreSettings>();
    const StoreProductVO::Items items = product.ActiveEventsRewardItems();
    // Without a running holiday event, the label and the objects in `visibleWhenHasEventPoints`
    // stay as they were.
    if (const auto* holiday = GameEngine::FindService<IHoliday>(); holiday && holiday->ActiveEvent()) {
        const std::int64_t points = items.Get(settings.HolidayEventPointsId());
        if (holidayEventPoints) holidayEventPoints->SetText(FormatCount(points));
        SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenHasEventPoints, points > 0);
    }

    // Removes the items of an earlier call, which would otherwise stay beside the new ones.
    economyItemParent->RemoveAllChildren();
    const auto add = [&](const Ptr<BaseStorageItem>& item, const StorageItemViewOptions& options) {
        economyItemTemplate->Instantiate<BaseStorageItemView>(economyItemParent)->Populate(item, {}, options);
    };
    if (showVIPEconomyItem && product.VIPPoints > 0)
        add(BaseStorageItem::FromStorageItemSTO({settings.VipPointsId(), product.VIPPoints}), {});
    // With a label of their own, the holiday points are left out here, so that they don't show
    // twice.
    for (const auto& [itemId, amount] : items)
        if (!holidayEventPoints || itemId != settings.HolidayEventPointsId())
            add(BaseStorageItem::FromStorageItemSTO({itemId, amount}),
                {.addCommas = false, .iconOnly = showEconomyIconOnly, .shortNumbers = true});
    // A first purchase also brings a bonus wheel, but not at the raid machine, which can't show one.
    const bool hasWheel = product.RewardSystemEnum() != StoreRewardSystemEnum::Raid;
    // The bonus is no real storage item: it has an empty id and an amount of 0, and shows only its
    // icon.
    if (isFirstPurchase && hasWheel && settings.AllowFirstPurchaseBonus())
        add(Create<BaseStorageItem>("", 0, settings.FirstPurchaseBonusIconAssetId()), {.iconOnly = true, .shortNumbers = true});
    // Counts only the items of the events. A product that brings just VIP points or the bonus
    // wheel leaves these objects hidden, even though the list above has an entry.
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenHasEconomyItem, !items.IsEmpty());
}

void BaseOfferPopupView::Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                                  Delegate<void()> onAnimationComplete) {
    ProductVO = product;
    OfferVO = offer;
    Amount = amount;
    OnPopupAction = std::move(action);
    OnAnimationComplete = std::move(onAnimationComplete);
    if (amountText) amountText->SetText(IntegerExtensions::FormatWithCommas(amount, true));
    if (vipText) vipText->SetText(FormatCount(product->VIPPoints));
    priceText->SetText(Store().PriceText(*product));
    buyButton->SetOnClick({this, [this] { AudioUtils::PlayButtonSound(), Finish(true); }});
    if (closeButton) closeButton->SetOnClick({this, [this] { AudioUtils::PlayClosePopupSound(), Finish(false); }});
}

// Both buttons end here, with true for a purchase and false for a dismissal. The action comes
// last, because its receiver may close or destroy the popup.
void BaseOfferPopupView::Finish(bool isBought) {
    RecordAnswer(isBought);
    // A popup with an animation must stay visible until the animation is over. The others
    // disappear at once.
    ToggleVisibility(HasAnimation());
    // Prevents a second click from sending another answer. A popup that stays open must switch the
    // buttons on again itself if the player may retry.
    SetButtonsInteractable(false);
    OnPopupAction(ProductVO, isBought);
}

void BaseOfferPopupView::SetButtonsInteractable(bool isOn) {
    buyButton->SetInteractable(isOn);
    if (closeButton) closeButton->SetInteractable(isOn);
}

void BaseOfferPopupView::RecordDisplayAnalyticsEvent() const {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    if (OfferVO) analytics->RecordSpecialOfferDisplayed(OfferVO->Id);
    else analytics->RecordProductOfferDisplayed(ProductVO->Id);
}

void BaseOfferPopupView::RecordAnswer(bool isBought) const {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    // An offer is reported by its own id, and a purchase from it also names the product, as an
    // offer can hold several. Without an offer, the product's id stands alone.
    if (OfferVO && isBought) analytics->RecordSpecialOfferBuyClick(OfferVO->Id, ProductVO->Id);
    else if (OfferVO) analytics->RecordSpecialOfferDismissClick(OfferVO->Id);
    else if (isBought) analytics->RecordProductOfferBuyClick(ProductVO->Id);
    else analytics->RecordProductOfferDismissClick(ProductVO->Id);
}

void SpecialOfferPopupView::Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                                     Delegate<void()> onAnimationComplete) {
    Base::Populate(product, offer, amount, std::move(action), std::move(onAnimationComplete));
    percentageText->SetText(Format("{0}%", product->PercentageExtra));
    // `Amount` already includes the extra coins. For example, an amount of 1,500,000 with 500,000
    // extra shows 1,000,000 as the original.
    originalAmountText->SetText(IntegerExtensions::FormatWithCommas(std::int64_t(product->Amount) - product->AmountExtra, true));
    if (image && !product->Icon.empty()) ImageExtension::LoadSprite(image, product->Icon);
    if (rewards) rewards->SetupActiveEventRewards(*product, StoreManager::IsFirstPurchaseValid());
}

void SpecialOfferPopupView::SetColor(Color color) {
    for (const Ref<Image>& tinted : tileColorImages) tinted->SetColor({color.r, color.g, color.b, tinted->GetColor().a});
}

void GenericOfferUpsellPopupView::Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount,
                                           Action action, Delegate<void()> onAnimationComplete) {
    Base::Populate(product, offer, amount, std::move(action), std::move(onAnimationComplete));
    if (!product->Icon.empty()) ImageExtension::LoadSprite(pack, product->Icon);
    // This popup follows a purchase, so the bonus for a first purchase is never listed.
    if (rewards) rewards->SetupActiveEventRewards(*product, false);
}

// Call this after `Populate`, which writes its own amount into the same field and label and would
// overwrite the one set here.
void GenericOfferUpsellPopupView::SetUpsellParams(std::int64_t amount, std::int64_t percentage, bool hasWheelSpin, bool isFirstUpsell) {
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenHasWheelSpin, hasWheelSpin);
    titleText->SetText(GetLocalizedString(isFirstUpsell ? "OfferUpsellTitle1" : "OfferUpsellTitle2"));
    // The first upsell has one description, with or without a spin. Only later ones choose their
    // text by `hasWheelSpin`.
    descText->SetText(GetLocalizedString(isFirstUpsell  ? "OfferUpsellDescription1"
                                         : hasWheelSpin ? "OfferUpsellDescription2"
                                                        : "OfferUpsellDescription2WithoutWheelspin"));
    amountText->SetText(FormatCount(Amount = amount));
    // `percentage` is what comes on top of the normal coins, while the label shows the whole: 50
    // becomes "150%".
    percentageText->SetText(Format("{0}%", percentage + 100));
}

}
