/*
 * Runs the game pass window. Populating it builds one tile for each level with a reward; later
 * updates leave the strip alone, because the tiles listen for events themselves, and only redraw
 * what surrounds it. Progress is read from a new sheet each time and isn't stored here. Claiming
 * first requests the available rewards and then opens a popup that does the claiming. Purchases go
 * through PurchaseFlow, which reports back to the window through its hooks.
 */
#include "game/features/gamepass/window/GamePassView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/gamepass/GamePassManager.h"
#include "game/features/gamepass/GamePassSettings.h"
#include "game/features/gamepass/window/GamePassPopups.h"
#include "game/features/inbox/InboxRecords.h"
#include "game/features/store/StoreManager.h"
#include "game/hud/rewards/BaseClaimView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(GamePassView)

namespace {

// Populate dereferences both the sheet and the active season, so the window counts as active only
// while both exist.
bool HasPass() { return GamePassManager::Sheet() && GamePass().ActiveConfigTO(); }

const LobbyWindow window("GamePass", {.assetId = "$GamePassViewAssetId",
                                      .firstUse = {"$GamePassFUEAssetId", "$GamePassFUEKey", FirstUse::AtAnyLevel},
                                      .traits = LobbyWindow::MadeAnew,
                                      .fill = LobbyWindow::Populate<GamePassView>,
                                      .isActive = HasPass});

}

void GamePassView::Populate(Ref<PlayerHomeView>) {
    GameEngine::AddEventListener(GamePassEvents::OnGamePassStateUpdated, {this, &GamePassView::Refresh});
    // Refresh is passed on here because the buy button and the hints depend on whether the season
    // is active, which changes with time and not only with the player's record.
    ShowCountdown(GamePass().ActiveConfigTO()->Time().end, {this, &GamePassView::Refresh});
    nextSeasonHint->Populate(GamePass().ActiveConfigTO()->Time().end);
    countdownAnimator->SetBoolIfActive("IsVisible", true);
    buyButton->SetOnClick({this, &GamePassView::OnBuyClick});
    claimAllButton->SetOnClick({this, &GamePassView::OnClaimAllClick});
    buyButtonText->SetText(Store().PriceText(*GamePassManager::GetProductVO(GamePassProductType::Premium)));

    const GamePassSheet sheet = *GamePassManager::Sheet();
    GamePassSheet::Levels shown = sheet.levels.Where([](const Ptr<GamePassLevelsVO>& level) { return level->DisplayReward(); });
    // Tiles are added in this order, so the strip runs from the lowest level to the highest.
    shown.Sort([](const auto& a, const auto& b) { return a->Level < b->Level; });
    // True at the last level with nothing left to claim; the tiles then leave out the mark of the
    // current level. It is worked out once, so tiles keep it while the window is open.
    const bool isComplete = sheet.IsComplete();
    for (const Ptr<GamePassLevelsVO>& level : shown) {
        const auto tile = childrenRewardViews.Add(rewardTemplate->Instantiate<GamePassRewardView>(scrollRect->Content()));
        tile->Populate(level, isComplete);
        // Includes inactive buttons, since a cell shows and hides its objects at each refresh and
        // a hidden button may appear later. The object name "lock" decides the handler, so the
        // template must keep that name.
        for (const auto& button : tile->OwnerSceneObject().GetAllInChildren<Button>(Search::IncludeInactive))
            button->SetOnClick(
                {this, button->OwnerSceneObject().Name() == "lock" ? &GamePassView::OnLockClick : &GamePassView::OnClaimAllClick});
    }
    Start(CentreOnCurrentLevel());
    Refresh();

    // A purchase may still be pending from before this window was built. It gets the same hooks as
    // a new one, so its result is shown here too.
    if (Store().HasPendingProduct()) PurchaseFlow::AwaitPending(Selling());
}

template <class Popup> Ref<Popup> GamePassView::OpenPopup(const std::string& assetId) {
    const Ref<Popup> popup = PlayerHomeView::GetViewFromAvailableResources<Popup>(assetId);
    popup->OwnerSceneObject().SetParentAndResetTransform(&OwnerSceneObject());
    return popup;
}

Routine GamePassView::CentreOnCurrentLevel() {
    co_await NextFrame(); // the tiles have no positions before their first layout
    // The current level has no tile if it has no reward. The strip then goes to position 0.
    const auto current = childrenRewardViews.Find([](const Ref<GamePassRewardView>& tile) { return tile->IsCurrentLevel(); });
    if (!current) co_return scrollRect->SetNormalizedPosition({0, 0});
    // Moves the content so that the tile lies in the middle of the viewport: with a viewport 1000
    // wide and a tile at x = 1700, the content goes to 500 - 1700 = -1200, which puts the tile at
    // 500.
    scrollRect->SetContentPosition({scrollRect->Viewport().Width() / 2 - current->OwnerSceneObject().LocalPosition().x, 0});
    scrollRect->SetNormalizedPosition(scrollRect->NormalizedPosition());
}

void GamePassView::Refresh() {
    using SceneObjectExtensions::ToggleVisibilityForEach;
    const std::optional<GamePassSheet> sheet = GamePassManager::Sheet();
    if (!sheet) return;
    const PlayerGamePassTO& pass = sheet->record;
    const bool hasNextLevel = bool(sheet->NextLevelVO());

    claimAllButton->SetInteractable(!sheet->UnclaimedStorageItems().IsEmpty());
    currentLevelText->SetText(FormatCount(pass.Level));
    // At the last level this number has no meaning, but its container is hidden by the next line.
    nextLevelText->SetText(FormatCount(pass.Level + 1));
    nextLevelContainer->SetActive(hasNextLevel);
    // With 30 points of 120 the bar stands at 0.25. At the last level the sheet returns 1, so the
    // bar is full.
    progressBar->SetProgressWithoutAnimation(sheet->PercentageToNextLevel());
    progressText->SetText(hasNextLevel
                              ? Format(GetLocalizedString("GamePassExp"), FormatCount(pass.Exp), FormatCount(sheet->ExpToNextLevel()))
                              : GetLocalizedString("GamePassLastLevel"));
    ToggleVisibilityForEach(visibleWhenPremiumIsLocked, !pass.IsPremiumPassUnlocked);
    ToggleVisibilityForEach(visibleWhenPremiumIsUnlocked, pass.IsPremiumPassUnlocked);
    buyButton->SetInteractable(GamePass().IsSeasonActive());
    // Covers rewards still to be reached as well as those ready to claim, on both tracks.
    conversionText->SetActive(sheet->HasLockedConversions() || sheet->HasUnclaimedConversions());

    // Unlike the sheet's IsComplete, this ignores unclaimed rewards but requires the premium pass.
    const bool isComplete = sheet->LockedLevelsVOs().IsEmpty() && pass.IsPremiumPassUnlocked;
    ToggleVisibilityForEach(visibleWhenComplete, isComplete);
    ToggleVisibilityForEach(visibleWhenNotComplete, !isComplete);
    // At most one of the two hints is visible: this one while there are levels to reach, the other
    // after the last level. Outside the season both are hidden.
    earningHint->SetActive(hasNextLevel && GamePass().IsSeasonActive());
    nextSeasonHint->OwnerSceneObject().SetActive(!hasNextLevel && GamePass().IsSeasonActive());
}

// Claims nothing yet: the reply opens the popup, and that gets ClaimAllRewards as its callback.
void GamePassView::OnClaimAllClick() { GamePass().RequestAvailableRewards({this, &GamePassView::ShowClaimPopup}); }

void GamePassView::ShowClaimPopup(Ptr<AvailableRewardsResponse> rewards) {
    // If no rewards are left, another device of the player has claimed them, so his coins on this device are outdated, too.
    if (rewards->MergedRewards().IsEmpty()) return CorvaneEngine::PlayerStats()->OnCoinsDiffer();
    const auto items = rewards->CalculatedConvertedRewardsAndCoins();
    const auto gems = rewards->CalculatedConvertedGemsAndCoins();
    OpenPopup<BaseClaimView>("GamePassClaimView")
        ->Populate({.Rewards = rewards->MergedRewards(),
                    .ConvertedRewards = items.items,
                    .ConvertedCoinsFromRewards = items.coins,
                    .ConvertedGems = gems.given,
                    .ConvertedCoinsFromGems = gems.coins},
                   {&GamePass(), &GamePassManager::ClaimAllRewards});
}

void GamePassView::Close() {
    // HasPass comes first because the season is dereferenced after it. Without a pass, the window
    // closes without a question.
    const bool hasEnded = HasPass() && GamePass().ActiveConfigTO()->Time().HasEnded();
    if (!hasEnded || GamePassManager::UnclaimedRewards() < 1) return FeatureWindowView::Close();
    ShowMessageBox({.title = "GamePassUnclaimedItemsTitle",
                    .content = "GamePassUnclaimedItemsContent",
                    .confirmText = "GamePassUnclaimedItemsConfirm",
                    .cancelText = "GamePassUnclaimedItemsCancel",
                    .resultCallback = {this, &GamePassView::OnUnclaimedItemsAnswered},
                    .showCloseButton = true});
}

// Any other answer keeps the window open, so the player can still claim. Calls the base class's
// Close, because this class's own would ask the question again.
void GamePassView::OnUnclaimedItemsAnswered(int result, const JsonValue&) {
    if (result == ModalPopupResultCode::SecondaryAction) FeatureWindowView::Close();
}

// During a purchase, the window doesn't count as outdated: the lobby would open it anew, and the player wouldn't see what he has bought.
bool GamePassView::IsOutdated() const { return Base::IsOutdated() && !Store().HasTransaction(); }

void GamePassView::OnBuyClick() {
    const auto settings = GameSettings<GamePassSettings>();
    // Without the store popup, the button buys the premium pass directly.
    if (!settings.GamePassUseStorePopup()) return BuyGamePassProduct(GamePassManager::GetProductVO(GamePassProductType::Premium));
    const Ptr<PlayerGamePassTO> pass = GamePass().ActivePlayerTO();
    // A player who already has the premium pass gets the level-up store instead. The popup is
    // remembered so that BuyGamePassProduct can close it.
    storeView = OpenPopup<GamePassStoreView>(pass && pass->IsPremiumPassUnlocked ? settings.GamePassLevelUpStoreViewAssetId()
                                                                                 : settings.GamePassStoreViewAssetId());
    storeView->Populate({this, &GamePassView::BuyGamePassProduct});
}

// A tap on a locked reward opens the store, where the player can buy the premium pass.
void GamePassView::OnLockClick() {
    // Follows the buy button, so a lock does nothing while that button is disabled, as during a
    // purchase.
    if (buyButton->Interactable()) OnBuyClick();
}

void GamePassView::BuyGamePassProduct(Ptr<StoreProductVO> product) {
    const auto isUnlocked = [] { return GamePass().ActivePlayerTO()->IsPremiumPassUnlocked; };
    PurchaseFlow::Hooks selling = Selling();
    // The premium state is captured at the click and compared when the check runs. If the player
    // had no premium pass then but the record shows one now, the check returns false.
    selling.askIfDue = PurchaseFlow::OnceFetched({this, [isUnlocked, wasUnlocked = isUnlocked()] { return isUnlocked() == wasUnlocked; }});
    PurchaseFlow::Buy(product, std::move(selling));
    // Empty if the purchase didn't start from the store popup. The member is cleared before the
    // popup closes, so no reference to a closed store remains.
    if (storeView) std::exchange(storeView, {})->Close();
}

PurchaseFlow::Hooks GamePassView::Selling() {
    return {.onSuccess = {this, &GamePassView::OnBought},
            .onBusy = {this, &GamePassView::OnPurchaseBusy},
            .pendingTextKey = "StorePurchaseProcessing"};
}

void GamePassView::OnPurchaseBusy(bool isBusy) {
    // The claim button depends on whether there are rewards to claim, not on `isBusy`.
    if (const auto sheet = GamePassManager::Sheet()) claimAllButton->SetInteractable(!sheet->UnclaimedStorageItems().IsEmpty());
    for (const Ref<Button>& button : {closeButton, buyButton, infoButton}) button->SetInteractable(!isBusy);
}

void GamePassView::OnBought(const Ptr<StoreManagerEvent>& event) {
    // If the player ordered this in the previous season, he gets the rewards of that season in his inbox. Only then does the reply contain
    // an inbox.
    if (event->StoreProductServiceResponse->Slices.As<InboxSlice>()->InboxTO) {
        // Fetches the new season. The lobby then opens this window anew for it.
        CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
        return void(ShowMessageBox({.title = "GamePassBoughtLateTitle", .content = "GamePassBoughtLateContent", .confirmText = "Okay"}));
    }
    const std::int64_t coins = event->StoreProductServiceResponse->AmountRewarded; // paid in place of products that the player already had
    // Copies the coins, because it may run only when the success popup closes, after this handler
    // has returned.
    const Delegate<void()> tellOfCoins(this, [coins] {
        if (coins > 0)
            ShowMessageBox(Format(GetLocalizedString("GamePassBoughtCoinsContent"), FormatCount(coins)),
                           {.title = "GamePassBoughtCoinsTitle", .confirmText = "GamePassBoughtCoinsButton"});
    });
    const bool hadPremium = coins > 0 && GamePass().ActivePlayerTO()->IsPremiumPassUnlocked; // his record doesn't include this purchase yet
    // The success popup is for a newly bought premium pass. A player who had it already, or who
    // bought only levels, is told just of his coins, if he got some.
    if (hadPremium || event->Product()->Id == GameSettings<GamePassSettings>().GamePassLevelsProductVOId()) return tellOfCoins();
    // The coins message waits until this popup is closed, so the two don't cover each other.
    OpenPopup<GamePassPurchaseSuccessView>("GamePassModalPurchaseSuccess")->SetOnClose({this, [this, tellOfCoins] {
                                                                                            Refresh();
                                                                                            tellOfCoins();
                                                                                        }});
}

}
