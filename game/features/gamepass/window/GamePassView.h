#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/features/gamepass/GamePassRewardView.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class GamePassStoreView;
class PlayerHomeView;

// The game pass's window: a strip with the levels of the season, and buttons to claim the rewards and to buy the premium pass. Its popups
// are its children, and are destroyed with it.
class GamePassView : public FeatureWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby);
    // Closes the window. If the season has ended and the player has left rewards unclaimed, warns him first.
    void Close() override;
    bool IsOutdated() const override;

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && rewardTemplate; }

private:
    template <class Popup> Ref<Popup> OpenPopup(const std::string& assetId);
    Routine CentreOnCurrentLevel();
    // Shows the player's present progress. Does nothing if there is no record of it.
    void Refresh();

    void OnClaimAllClick();
    void ShowClaimPopup(Ptr<AvailableRewardsResponse> rewards);
    void OnUnclaimedItemsAnswered(int result, const JsonValue&);

    void OnBuyClick();
    void OnLockClick();
    void BuyGamePassProduct(Ptr<StoreProductVO> product);
    PurchaseFlow::Hooks Selling();
    void OnPurchaseBusy(bool isBusy);
    void OnBought(const Ptr<StoreManagerEvent>& event);

    List<Ref<GamePassRewardView>> childrenRewardViews;
    Ref<GamePassStoreView> storeView;

    Ref<Animator> countdownAnimator;
    Ref<Button> infoButton, buyButton, claimAllButton;
    Ref<BaseProgressBar> progressBar;
    Ref<Label> progressText, currentLevelText, nextLevelText, buyButtonText;
    Ref<SceneObject> nextLevelContainer, conversionText, earningHint;
    Ref<SimpleCountdownTimer> nextSeasonHint; // shown when the player has reached the last level
    List<Ref<SceneObject>> visibleWhenPremiumIsLocked, visibleWhenPremiumIsUnlocked, visibleWhenComplete, visibleWhenNotComplete;
    Ref<ScrollView> scrollRect;
    Ptr<Template> rewardTemplate;

    FIELDS(GamePassView, FeatureWindowView, countdownAnimator, infoButton, buyButton, claimAllButton, progressBar, progressText,
           currentLevelText, nextLevelText, buyButtonText, nextLevelContainer, conversionText, earningHint, nextSeasonHint,
           visibleWhenPremiumIsLocked, visibleWhenPremiumIsUnlocked, visibleWhenComplete, visibleWhenNotComplete, scrollRect,
           rewardTemplate)
};

}
