#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class RewardStripView;

// Confirms a purchase: what the player has got, and his new balance. If he is in a clan, he can share the purchase with it.
class StorePurchaseConfirmationView : public BaseViewComponent {
public:
    // The player's first purchase also brings a spin of a wheel that adds coins. So it is confirmed twice: before the wheel without those
    // coins, and after it with only them.
    enum class FirstPurchasePhase { None, BeforeFPBWheel, AfterFPBWheel };

    static bool EligibleForClanPurchaseShare(StoreRewardSystemEnum system);

    void Populate(const StoreManagerEvent& purchase, FirstPurchasePhase phase, Delegate<void()> whenClosed);

protected:
    void OnComponentReady() override;

private:
    void ShowBundle(bool isShown);
    void ShowExtras(const List<Ptr<StorageItemSTO>>& rewards);
    void ShowClanShare(bool isOffered, bool isDone);
    void OnClanShareClick();
    void OnShared(IClanPurchaseShare::Shared shared);
    void OnConfirmClick();

    Ptr<StoreProductVO> product;
    std::string transactionId;
    Delegate<void()> onClosed;
    Tween balanceTweener;
    std::int64_t amountShared = 0;
    float purchaseShareRate = 0;

    Ref<Button> confirmButton, clanShareButton, clanRejectButton;
    Ref<Label> youPurchasedText, purchasedAmountText, totalBalanceText, clanXPText, clanShareAmountText;
    List<Ref<SceneObject>> visibleWhileInClan, visibleWhileInClanBeforeShare, visibleWhileInClanAfterShare;
    Ref<RewardStripView> extraRewards;
    Ref<SceneObject> bundleTransform;
    List<Ref<Label>> bundleTexts;

    FIELDS(StorePurchaseConfirmationView, BaseViewComponent, confirmButton, clanShareButton, clanRejectButton, youPurchasedText,
           purchasedAmountText, totalBalanceText, clanXPText, clanShareAmountText, visibleWhileInClan, visibleWhileInClanBeforeShare,
           visibleWhileInClanAfterShare, extraRewards, bundleTransform, bundleTexts)
};

}
