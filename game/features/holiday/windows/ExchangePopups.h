#pragma once
#include "game/features/holiday/windows/BaseHolidayEventPopup.h"

namespace Com::Velquor::Pelmont {
class BaseStorageItemView;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;

// The window of an event in which the player exchanges points for coins: for a fixed amount, or for a random one.
class HolidayEventPopupView : public BaseHolidayEventPopup {
private:
    void Fill(const JsonValue&) override;
    void Lock() override { ToggleChoices(false); }
    void ToggleChoices(bool isOn);
    void Choose(HolidayRewardType type) { std::exchange(onHolidayEventAction, {})(type); }

    Ref<Label> holidayEventCurrencyAmount, redeemHolidayCurrencyText, staticRewardInfoText, randomRewardInfoText;
    Ref<BaseTooltip> infoTooltip;
    Ref<Button> staticRewardButton, randomRewardButton;
    List<Ref<SceneObject>> visibleWhenHasCurrency;

    OPTIONAL(visibleWhenHasCurrency)
    FIELDS(HolidayEventPopupView, BaseHolidayEventPopup, holidayEventCurrencyAmount, redeemHolidayCurrencyText, staticRewardInfoText,
           randomRewardInfoText, infoTooltip, staticRewardButton, randomRewardButton, visibleWhenHasCurrency)
};

// The window of an event in which the player exchanges all his collectibles at once.
class RedeemMaxHolidayEventPopup : public BaseHolidayEventPopup {
public:
    // The most coins that the player can get for `purchases`. As at the backend, the highest `CoinBoostPercent` among them raises the coins
    // of all.
    static std::int64_t TotalReward(const List<CatalogPurchase>& purchases);

private:
    void Fill(const JsonValue&) override;
    void Lock() override;

    Ref<Button> claimButton;
    Ref<BaseTooltip> infoTooltip;
    // One entry for each of the event's three kinds of collectibles: how many the player has, and how many of them he can exchange.
    List<Ref<BaseStorageItemView>> economyItems;
    List<Ref<Label>> economyItemRewardTexts;
    Ref<Label> totalRewardText;
    Ref<SceneObject> total, findHint; // the hint is shown until he has something to exchange

    FIELDS(RedeemMaxHolidayEventPopup, BaseHolidayEventPopup, claimButton, infoTooltip, economyItems, economyItemRewardTexts,
           totalRewardText, total, findHint)
};

}
