#pragma once
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageEvent.h"
#include "game/features/raids/RaidsManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

// Shows the player's stash: the coins that he has won at the raid machine and not collected yet, and that others can steal. It is a number
// and a heap of gold. When he collects the coins, they fly to the top bar.
class RaidStashView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerStatsView> coinCounter);
    void UpdateStash(std::int64_t newStashAmount, float duration = 1);
    void ShowNotification(std::int64_t amount, bool showMultipliers = true);

protected:
    void OnComponentReady() override;

private:
    void OnItemStored(const BaseStorageEvent& event);
    void OnOpenStash(const RaidsEvent& event);
    Routine Collect(Ptr<OpenStashResponse> opened);
    void SetStashText(std::int64_t value);

    Ref<PlayerStatsView> statsView;
    std::int64_t tweeningStashAmount = 0;
    Tween stashTextTweener, goldImageTweener;
    Running collection;

    Ref<Label> stashAmountText, winNotificationText, loseNotificationText, energyMultiplierText, vipMultiplierText,
        amountMultiplierNotificationText;
    Ref<Animator> winNotificationAnimator, loseNotificationAnimator, labelAnimator, amountAnimator, amountMultiplierNotificationAnimator;
    Ref<BaseTooltip> tooltip;
    Ref<SceneObject> multiplierTransform, goldTransform;
    std::int64_t fullPileAmount = 2'000'000;

    FIELDS(RaidStashView, BaseViewComponent, stashAmountText, winNotificationText, loseNotificationText, energyMultiplierText,
           vipMultiplierText, amountMultiplierNotificationText, winNotificationAnimator, loseNotificationAnimator, labelAnimator,
           amountAnimator, amountMultiplierNotificationAnimator, tooltip, multiplierTransform, goldTransform, fullPileAmount)
};

}
