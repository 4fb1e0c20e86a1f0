#include "game/features/social/prompts/FacebookIncentive.h"

#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialSettings.h"
#include "game/features/social/accounts/FacebookManager.h"
#include "game/features/social/signin/FacebookSignInView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/profile/SignInBonus.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Reason = IncentivePopupReason;

Ref<ILocalPlayerDataManager> Storage() { return GameEngine::LocalPlayerDataManager(); }
std::int64_t Coins() { return CorvaneEngine::PlayerStats()->RegularCurrency(); }

const LobbyPopupCheck incentiveCheck(LobbyCheck::FacebookIncentive, [](PlayerHomeView& lobby) {
    return GameEngine::GetService<FacebookIncentive>()->CheckForFacebookIncentive(lobby);
});

}

FacebookIncentive::FacebookIncentive() {
    if (!Storage()->HasEntry(FB_INCENTIVE_CHECK_LARGE_CURRENCY))
        Storage()->SetBool(FB_INCENTIVE_CHECK_LARGE_CURRENCY,
                           Coins() < GameSettings<SocialSettings>().FacebookIncentiveDisplayOverBalance());
}

bool FacebookIncentive::HasFacebookId() { return CorvaneEngine::PlayerStats()->PlayerStatsTO()->FacebookId != 0; }

bool FacebookIncentive::IsCoolingDown() {
    return DateTimeExtensions::TimeSince(FB_INCENTIVE_LAST_SEEN) <
           TimeSpan::FromHours(double(GameSettings<SocialSettings>().FacebookIncentiveCooldownInHours()));
}

bool FacebookIncentive::IsBelowMaxCount() {
    return Storage()->GetInt(NON_LOAD_INCENTIVE_POPUP_COUNTER) < GameSettings<SocialSettings>().FacebookIncentiveOfferDismissMaxCount();
}

Reason FacebookIncentive::ShouldDisplayFacebookPromoOnLobbyLoad() const {
    if (HasFacebookId() || IsCoolingDown()) return Reason::None;
    if (Storage()->GetBool(FB_INCENTIVE_CHECK_LARGE_CURRENCY) &&
        Coins() > GameSettings<SocialSettings>().FacebookIncentiveDisplayOverBalance())
        return Reason::HighCoins;
    return hadBigWin && IsBelowMaxCount() ? Reason::BigWin : Reason::None;
}

// Whether to invite the player to sign in to the social network after a login bonus. The game stops this some days after the first such
// invitation.
bool FacebookIncentive::ShouldDisplayFacebookIncentiveAfterDailyLoginBonus() const {
    const TimeSpan days = TimeSpan::FromDays(double(GameSettings<SocialSettings>().FacebookIncentiveDailyLoginCount()));
    return !HasFacebookId() && (!Storage()->HasEntry(FB_INCENTIVE_DAILY_LOGIN_BONUS_FIRST_APPEAR) ||
                                DateTimeExtensions::TimeSince(FB_INCENTIVE_DAILY_LOGIN_BONUS_FIRST_APPEAR) < days);
}

bool FacebookIncentive::ShouldDisplayFacebookIncentiveAfterCoinOffer() const {
    return !HasFacebookId() && !IsCoolingDown() && Coins() <= GameSettings<SocialSettings>().FacebookIncentiveDisplayUnderBalance() &&
           IsBelowMaxCount();
}

void FacebookIncentive::OnFacebookIncentiveDisplayed(Reason reason) {
    if (reason != Reason::DailyLoginBonus) DateTimeExtensions::StoreNow(FB_INCENTIVE_LAST_SEEN);
    DateTimeExtensions::StoreNow(Format("{0}{1}", FB_INCENTIVE_LAST_SEEN, reason));
    if (reason == Reason::BigWin || reason == Reason::LowCoins) {
        Storage()->IncInt(NON_LOAD_INCENTIVE_POPUP_COUNTER);
        hadBigWin = false;
    }
    if (reason == Reason::DailyLoginBonus && !Storage()->HasEntry(FB_INCENTIVE_DAILY_LOGIN_BONUS_FIRST_APPEAR))
        DateTimeExtensions::StoreNow(FB_INCENTIVE_DAILY_LOGIN_BONUS_FIRST_APPEAR);
    if (reason == Reason::HighCoins) Storage()->SetBool(FB_INCENTIVE_CHECK_LARGE_CURRENCY, false);
}

void FacebookIncentive::OnDailyLoginBonusShown() {
    if (ShouldDisplayFacebookIncentiveAfterDailyLoginBonus()) pendingPopupIncentive = Reason::DailyLoginBonus;
}

void FacebookIncentive::OnCoinOfferClosed() {
    if (ShouldDisplayFacebookIncentiveAfterCoinOffer()) pendingPopupIncentive = Reason::LowCoins;
}

void FacebookIncentive::OnBigWin() {
    if (!IsCoolingDown()) hadBigWin = true;
}

void FacebookIncentive::OnLobbyContentShown() {
    if (pendingPopupIncentive == Reason::DailyLoginBonus) pendingPopupIncentive = Reason::None;
}

// Opens the popup that invites the player to sign in to the social network, if there is a reason to, such as a big win. Returns whether the
// popup is open or about to open.
bool FacebookIncentive::CheckForFacebookIncentive(PlayerHomeView& lobby) {
    if (!FacebookManager::IsLoginAllowed() || !GameSettings<SocialSettings>().FacebookIncentiveEnabled() || HasFacebookId()) return false;
    // If he has signed in with his device, his progress is already safe, so only coins are a reason to sign in to the social network as
    // well.
    if (!CorvaneEngine::PlayerStats()->PlayerStatsTO()->AppleId.empty() && !TemptingSignInBonus()) return false;
    if (opening || popup) return true;
    if (pendingPopupIncentive == Reason::None) pendingPopupIncentive = ShouldDisplayFacebookPromoOnLobbyLoad();
    if (pendingPopupIncentive == Reason::None) return false;
    GameEngine::LogEntry("Displaying Facebook Incentive due to {0}", pendingPopupIncentive);
    opening = Start(OpenFacebookIncentive(&lobby, pendingPopupIncentive));
    return true;
}

Routine FacebookIncentive::OpenFacebookIncentive(Ref<PlayerHomeView> lobby, Reason reason) {
    const List<std::string> assetIds{"FacebookIncentivePopup"};
    if (Answer<bool> loaded; !lobby->Windows().CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return lobby->Windows().SkipCurrent();
    }
    const auto report = [](bool isSignedIn, std::int64_t amount) {
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordFacebookIncentivePopup(isSignedIn, amount);
    };
    popup = PlayerHomeView::GetViewFromAvailableResources<FacebookSignInView>(assetIds.First());
    popup->Populate({this, [this, lobby](bool isSignedIn) { FacebookIncentivePopupCallback(*lobby, isSignedIn); }},
                    {this, [this, lobby, reason] { OnFacebookIncentiveClosed(*lobby, reason); }}, {this, report});
}

void FacebookIncentive::OnFacebookIncentiveClosed(PlayerHomeView& lobby, Reason reason) {
    popup = nullptr;
    OnFacebookIncentiveDisplayed(reason);
    pendingPopupIncentive = Reason::None;
    lobby.ContinueQueueOrShowContent();
}

// Called when the player has tried to sign in. If he is signed in, the lobby goes on to its next popup. Otherwise this popup stays open,
// and the lobby goes on when he closes it.
void FacebookIncentive::FacebookIncentivePopupCallback(PlayerHomeView& lobby, bool isSignedIn) {
    if (isSignedIn) lobby.ContinueQueueOrShowContent();
}

}
