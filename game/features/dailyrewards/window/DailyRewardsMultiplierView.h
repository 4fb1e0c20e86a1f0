#pragma once
#include "game/features/dailyrewards/DailyRewardsEvents.h"
#include "game/features/store/StoreRecords.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

class DailyRewardsView;

// Sells a multiplier for the daily rewards. The player's current multiplier and all lower ones light up one after the other: each view
// tells the next when to start.
class DailyRewardsMultiplierView : public BaseViewComponent {
public:
    void Populate(Ref<DailyRewardsView> owner, int place, const StoreProductVO& product);
    void ShowTooltip();

private:
    void ShowPrice(bool isShown);
    void OnUpdatePurchasedMultipliers(const DailyRewardsMultiplierEvent& event);
    void OnPurchasedMultiplierExpired();
    void OnEnableAnimationComplete();

    int index = 0, multiplier = 0;

    Ref<Button> buyButton;
    Ref<Label> multiplierText, priceText, vipText;
    Ref<SceneObject> priceContainer, vipContainer;
    Ref<Animator> animator;
    Ref<BaseTooltip> tooltip;

    CALLS(DailyRewardsMultiplierView, OnEnableAnimationComplete)
    FIELDS(DailyRewardsMultiplierView, BaseViewComponent, buyButton, multiplierText, priceText, vipText, priceContainer, vipContainer,
           animator, tooltip)
};

}
