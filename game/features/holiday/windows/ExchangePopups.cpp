#include "game/features/holiday/windows/ExchangePopups.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/notifications/BaseTooltip.h"

#include <cmath>

namespace Com::Velquor::Corvane {

COMPONENT(HolidayEventPopupView)
COMPONENT(RedeemMaxHolidayEventPopup)

void HolidayEventPopupView::Fill(const JsonValue&) {
    const Ptr<HolidayEventBundlesVO> bundle = Holidays().GetBundleForCurrencyForEvent(*EventVO);
    const std::int64_t points = Holidays().Inventory().HolidayEventCurrency();
    ToggleChoices(points != 0);
    staticRewardButton->SetOnClick({this, [this] { Choose(HolidayRewardType::Static); }});
    randomRewardButton->SetOnClick({this, [this] { Choose(HolidayRewardType::Random); }});

    holidayEventCurrencyAmount->SetText(FormatCount(points));
    staticRewardInfoText->SetText(Format(GetLocalizedString("HolidayEventPopupStaticInfoText"), bundle->StaticCoinReward));
    randomRewardInfoText->SetText(Format(GetLocalizedString("HolidayEventPopupRandomInfoText"), bundle->RandomMaxCoinReward()));
    redeemHolidayCurrencyText->SetText(Format(GetLocalizedString("HolidayEventRedeemCurrency"), bundle->Cost));
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenHasCurrency, points != 0);
    infoTooltip->Populate({});
}

void HolidayEventPopupView::ToggleChoices(bool isOn) {
    staticRewardButton->SetInteractable(isOn);
    randomRewardButton->SetInteractable(isOn);
}

std::int64_t RedeemMaxHolidayEventPopup::TotalReward(const List<CatalogPurchase>& purchases) {
    std::int64_t total = 0;
    int boost = 0;
    for (const auto& [item, count] : purchases) {
        total += count * item->GetMaxCoinReward();
        boost = std::max(boost, item->CoinBoostPercent);
    }
    return boost > 0 ? std::llrint(boost / 100.0 * double(total) + double(total)) : total;
}

void RedeemMaxHolidayEventPopup::Fill(const JsonValue&) {
    infoTooltip->Populate({});
    claimButton->SetOnClick({this, [this] { onHolidayEventAction(HolidayRewardType::Max); }});

    const List<CatalogPurchase> purchases = Holidays().Inventory().CreateMaxPurchaseDictionary(*EventVO);
    for (int i = 0; i < economyItems.Count(); ++i) {
        const auto type = HolidayRewardType(int(HolidayRewardType::CatalogItem1) + i);
        const std::string costId = HolidayEventsManager::GetCatalogItemForEvent(*EventVO, type)->Cost1Item;
        const std::int64_t held = GameEngine::GetService<IStorageManager>()->GetStoredAmount(costId);
        const CatalogPurchase purchase = purchases.Find([&](const CatalogPurchase& one) { return one.item->Cost1Item == costId; });
        economyItems[i]->Populate(BaseStorageItem::FromStorageItemSTO({costId, held}, true));
        economyItemRewardTexts[i]->SetText(FormatCount(purchase.item ? purchase.count : 0));
    }
    const std::int64_t reward = TotalReward(purchases);
    claimButton->SetInteractable(reward > 0);
    totalRewardText->SetText(FormatCount(reward));
    total->SetActive(reward > 0);
    findHint->SetActive(reward == 0);
}

void RedeemMaxHolidayEventPopup::Lock() {
    claimButton->SetInteractable(false);
    if (openCalendarButton) openCalendarButton->SetInteractable(false);
}

}
