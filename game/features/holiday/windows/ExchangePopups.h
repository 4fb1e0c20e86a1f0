#pragma once
#include "game/features/holiday/windows/BaseHolidayEventPopup.h"

namespace Com::Velquor::Pelmont {
class BaseStorageItemView;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;

// Points for coins: the fixed amount of the best bundle that the player can pay, or a draw.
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

// Hands in all collectibles at once.
class RedeemMaxHolidayEventPopup : public BaseHolidayEventPopup {
public:
    // The most that they can pay, with the highest boost among them.
    static std::int64_t TotalReward(const List<CatalogPurchase>& purchases);

private:
    void Fill(const JsonValue&) override;
    void Lock() override;

    Ref<Button> claimButton;
    Ref<BaseTooltip> infoTooltip;
    // These lists have one entry for each of the event's three catalog items: what he holds of the main cost, and how many he redeems.
    List<Ref<BaseStorageItemView>> economyItems;
    List<Ref<Label>> economyItemRewardTexts;
    Ref<Label> totalRewardText;
    Ref<SceneObject> total, findHint; // the hint stands there until he has something to redeem

    FIELDS(RedeemMaxHolidayEventPopup, BaseHolidayEventPopup, claimButton, infoTooltip, economyItems, economyItemRewardTexts,
           totalRewardText, total, findHint)
};

}
