#include "game/features/store/window/StorePurchaseConfirmationView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/store/StoreSettings.h"
#include "game/features/store/window/popups/FirstPurchaseBonus.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(StorePurchaseConfirmationView)

namespace {

constexpr float BalanceRollSeconds = 2;

// The service with which the player can share his purchase, so that the other members of his clan get coins, too. Null if he has no clan.
IClanPurchaseShare* ClanToShareWith() { return IClans::HasClan() ? GameEngine::FindService<IClanPurchaseShare>() : nullptr; }

}

bool StorePurchaseConfirmationView::EligibleForClanPurchaseShare(StoreRewardSystemEnum system) {
    using enum StoreRewardSystemEnum;
    return List{Store, Offer, Bundle, WheelMultiplier, OfferWithRaffle}.Contains(system);
}

void StorePurchaseConfirmationView::OnComponentReady() {
    for (const Ref<Button>& button : {confirmButton, clanRejectButton})
        button->SetOnClick({this, &StorePurchaseConfirmationView::OnConfirmClick});
    clanShareButton->SetOnClick({this, &StorePurchaseConfirmationView::OnClanShareClick});
}

void StorePurchaseConfirmationView::Populate(const StoreManagerEvent& purchase, FirstPurchasePhase phase, Delegate<void()> whenClosed) {
    GameEngine::DebugMsg("Confirming the purchase {0}", purchase.Transaction->ToString());
    product = purchase.Product();
    transactionId = purchase.Transaction->TransactionId;
    onClosed = std::move(whenClosed);

    const PurchaseStoreProductServiceResponse& reply = *purchase.StoreProductServiceResponse;
    const std::int64_t besides = StorageItemUtils::SumOfRewards(reply.Rewards, GameSettings().RegularCurrencyId());
    std::int64_t awarded = Saturate::Add(product->PaysAmountRewarded() ? reply.AmountRewarded : 0, besides);
    std::int64_t endBalance = CorvaneEngine::PlayerStats()->RegularCurrency();
    // `OnPurchaseCanceled` with a reply means that the backend had granted the purchase earlier. The balance lacks its coins until the
    // player's data have been fetched, so this adds them.
    if (purchase.EventType() == StoreEvents::OnPurchaseCanceled && CorvaneEngine::PlayerStats()->CoinsDiffer())
        endBalance = Saturate::Add(endBalance, awarded);
    if (phase == FirstPurchasePhase::BeforeFPBWheel) {
        awarded = FirstPurchaseBonus::BasePart(reply);
        endBalance -= FirstPurchaseBonus::WheelPart(reply);
    } else if (phase == FirstPurchasePhase::AfterFPBWheel) {
        youPurchasedText->SetText(GetLocalizedString("StorePurchaseConfirmedMessageFPBWin"));
        awarded = FirstPurchaseBonus::WheelPart(reply);
    }
    if (product->RewardSystemEnum() == StoreRewardSystemEnum::OfferWithRaffle && phase != FirstPurchasePhase::AfterFPBWheel)
        youPurchasedText->SetText(GetLocalizedString("StorePurchaseConfirmedMessageRaffle"));
    const bool isEntry = product->RewardSystemEnum() == StoreRewardSystemEnum::InvitationalCode;
    purchasedAmountText->SetText(isEntry ? GetLocalizedString("StorePurchaseEntryCode") : FormatCount(awarded));

    const IClanPurchaseShare* clan = ClanToShareWith();
    const bool canShare = clan && EligibleForClanPurchaseShare(product->RewardSystemEnum()) && phase != FirstPurchasePhase::AfterFPBWheel;
    if (canShare) purchaseShareRate = clan->PurchaseShareConversionRate();
    ShowClanShare(canShare, false);
    const bool isOfWheel = phase == FirstPurchasePhase::AfterFPBWheel,
               isBundle = product->RewardSystemEnum() == StoreRewardSystemEnum::Bundle;
    ShowBundle(isBundle && !isOfWheel);
    if (isBundle || isOfWheel) extraRewards->Hide();
    else ShowExtras(reply.Rewards);

    balanceTweener.Kill();
    balanceTweener = TweenUtils::TweenNumber(endBalance - awarded, endBalance, totalBalanceText, BalanceRollSeconds);
    AudioUtils::PlayAudioClip(GameSettings<StoreSettings>().StorePurchaseSoundId());
}

void StorePurchaseConfirmationView::ShowBundle(bool isShown) {
    bundleTransform->SetActive(isShown);
    if (!isShown) return;
    const auto contents = MiscUtils::VOsIDsToVOs<StoreProductVO>(product->BundledProductIds);
    for (int i = 0; i < bundleTexts.Count(); ++i) {
        const std::string key = contents.At(i) ? contents[i]->BundledPurchaseTitle : "";
        bundleTexts[i]->OwnerSceneObject().SetActive(!key.empty());
        if (!key.empty()) bundleTexts[i]->SetText(GetLocalizedString(key));
    }
}

// Shows the items that came with the coins. Not used for bundles, whose contents `ShowBundle` lists.
void StorePurchaseConfirmationView::ShowExtras(const List<Ptr<StorageItemSTO>>& rewards) {
    List<Ptr<StorageItemSTO>> extras =
        rewards.Where([](const auto& reward) { return reward->StorageItemId != GameSettings().RegularCurrencyId(); });
    if (product->VIPPoints > 0) extras.Add(Create<StorageItemSTO>(StorageItemSTO{GameSettings().VipPointsId(), product->VIPPoints}));
    extraRewards->ToggleVisibility(!extras.IsEmpty());
    extraRewards->Populate(extras);
}

void StorePurchaseConfirmationView::ShowClanShare(bool isOffered, bool isDone) {
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhileInClan, isOffered);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhileInClanBeforeShare, isOffered && !isDone);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhileInClanAfterShare, isDone);
    confirmButton->OwnerSceneObject().SetActive(!SceneObjectExtensions::IsVisible(clanRejectButton));
}

void StorePurchaseConfirmationView::OnClanShareClick() {
    AudioUtils::PlayButtonSound();
    if (auto* clan = ClanToShareWith()) clan->RedeemClanPurchaseShare(transactionId, {this, &StorePurchaseConfirmationView::OnShared});
}

void StorePurchaseConfirmationView::OnShared(IClanPurchaseShare::Shared shared) {
    clanXPText->SetText(FormatCount(shared.ClanXp));
    clanShareAmountText->SetText(FormatCount(amountShared = shared.AmountShared));
    ShowClanShare(true, true);
}

void StorePurchaseConfirmationView::OnConfirmClick() {
    if (auto* clan = ClanToShareWith())
        clan->RecordRevenueShare(product->ProductId, product->Price, product->CoinsAt(1), purchaseShareRate * 100, amountShared);
    AudioUtils::PlayHappyButtonSound();
    Hide(true);
    std::exchange(onClosed, {})();
}

}
