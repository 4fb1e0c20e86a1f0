#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/dailyrewards/DailyRewardsEvents.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class DailyRewardsBaseTileView;
class DailyRewardsFreeMultiplierView;
class DailyRewardsMultiplierView;
class DailyRewardsWheelView;
class PlayerHomeView;

// The window of the daily rewards: a tile for each reward, below the multipliers. While a reward is being collected and shown, nothing else
// can be pressed.
class DailyRewardsView : public FeatureWindowView {
public:
    static List<Ptr<DailyRewardVO>> SortedRewards();

    void Populate(Ref<PlayerHomeView> lobby);

    void OnMultiplierButtonClick(int index);
    void OnRewardCollected(Ref<DailyRewardsBaseTileView> tile, const DailyRewardsManagerEvent& collect);
    // Lets the coins fly from `origin`, or else from the middle of the screen.
    void OnRewardsDisplayed(const Ref<SceneObject>& origin = {});

protected:
    void OnComponentDestroyed() override;

private:
    static List<Ptr<StoreProductVO>> MultiplierProducts();

    void PopulateMultipliers();
    void PopulateTiles();
    void OnPauseChange(const GameEngineEvent& event);

    PurchaseFlow::Hooks Selling();
    void OnPurchaseSuccess();
    void ShowRunningMultiplierTooltip();
    void StartMultiplierCountdown();
    void OnMultiplierExpired();

    void OnCollectRewardRequest();
    void PayRewardWithoutTile(const DailyRewardsManagerEvent& collect);
    void ShowWheel(const DailyRewardsManagerEvent& collect);
    void OnWheelSpinsCompleted();

    Ref<PlayerHomeView> homeView;
    List<Ref<DailyRewardsBaseTileView>> tiles;
    Ref<BaseViewComponent> wheelView; // the wheel or the login bonus that is shown on top of this window
    std::optional<Payout> payout;
    bool wasPurchasedRunning = false;

    List<Ref<DailyRewardsMultiplierView>> multipliers;
    Ref<DailyRewardsFreeMultiplierView> freeMultiplier;
    Ref<Label> multiplierText, multiplierTimeLabelText;
    Ref<BaseCountdownTimer> multiplierTimeText;
    Ref<Animator> multiplierTimeAnimator;
    Ref<SceneObject> tileContainer;
    Ref<CanvasGroup> canvasGroup;
    Ptr<Template> wheelViewTemplate;

    FIELDS(DailyRewardsView, FeatureWindowView, multipliers, freeMultiplier, multiplierText, multiplierTimeLabelText, multiplierTimeText,
           multiplierTimeAnimator, tileContainer, canvasGroup, wheelViewTemplate)
};

}
