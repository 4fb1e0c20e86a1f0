#include "game/features/social/prompts/FacebookFanPage.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialSettings.h"
#include "game/features/social/accounts/FacebookManager.h"
#include "game/features/social/prompts/FacebookFollowPopupView.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const LobbyPopupCheck follow(LobbyCheck::FBFollowPopupDefault, [](PlayerHomeView& lobby) {
    return FacebookManager::IsLoginAllowed() &&
           GameEngine::GetService<FacebookFanPage>()->CheckFollowPopup(lobby, FBFollowPopupCheckMode::AfterFBIncentivePopup);
});

}

bool FacebookFanPage::ShouldHideFBLikeButton() const { return GameEngine::LocalPlayerDataManager()->GetBool(FBPageLikedKey); }

void FacebookFanPage::OnLikeButtonClicked() {
    AudioUtils::PlayHappyButtonSound();
    GameEngine::LocalPlayerDataManager()->SetBool(FBPageLikedKey, true);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordFacebookLikeButtonClick();
    PlayerHomeController::CurrentHomeView()->GamesListView()->HideFacebookLikeUsButton();
    OpenFBPageExternally();
}

void FacebookFanPage::OpenFBPageExternally() {
    // Once the player has opened the page, he isn't asked again to follow it.
    for (const auto mode : {FBFollowPopupCheckMode::AfterFirstFBLogin, FBFollowPopupCheckMode::AfterFBIncentivePopup})
        GameEngine::LocalPlayerDataManager()->SetBool(GetFollowPopupCheckKey(mode), true);
    if (!pageOpening) pageOpening = Start(OpenPage());
}

// Opens the page in the network's app, or in the browser if the device doesn't have that app. The game stands still while the app is open,
// so if hardly any time has passed, the app hasn't opened.
Routine FacebookFanPage::OpenPage() {
    co_await Seconds{0.183};
    const DateTime openTime = DateTime::Now();
    Device::OpenAddress("fb://page/" + GameSettings<SocialSettings>().FacebookFanpageID());
    co_await Seconds{0.1};
    if (DateTime::Now() - openTime < TimeSpan::FromSeconds(2)) Device::OpenAddress(GameSettings<SocialSettings>().FacebookFanpageLink());
}

std::string FacebookFanPage::GetFollowPopupCheckKey(FBFollowPopupCheckMode mode) {
    if (mode == FBFollowPopupCheckMode::AfterFirstFBLogin) return AfterFirstFBLoginKey;
    return Format("{0}_{1}", AfterFbIncentivePopupKey, Text::Replace(GameEngine::GameVersion(), ".", "_"));
}

bool FacebookFanPage::CheckIfFBFollowPopupValidByKey(const std::string& key) {
    return GameSettings().AllowFacebookFollowCheck() && !GameEngine::LocalPlayerDataManager()->GetBool(key) &&
           CorvaneEngine::PlayerStats()->AgeInDaysWithoutUtcOffset() >= 1;
}

bool FacebookFanPage::CheckFollowPopup(PlayerHomeView& lobby, FBFollowPopupCheckMode mode) {
    const std::string key = GetFollowPopupCheckKey(mode);
    if (!CheckIfFBFollowPopupValidByKey(key)) return false;
    Start(OpenFBFollowPopup(&lobby, key));
    return true;
}

void FacebookFanPage::OnFacebookWelcomeBackClosed() {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    if (!lobby || lobby->IsSuspended()) return;
    if (!CheckFollowPopup(*lobby, FBFollowPopupCheckMode::AfterFirstFBLogin)) lobby->ContinueQueueOrShowContent();
}

Routine FacebookFanPage::OpenFBFollowPopup(Ref<PlayerHomeView> lobby, std::string key) {
    const List<std::string> assetIds{FacebookFollowPopupView::AssetId};
    if (Answer<bool> loaded; !lobby->Windows().CheckIfAssetsAreLoaded(assetIds, loaded)) {
        co_await loaded;
        if (!loaded.value) co_return lobby->Windows().SkipCurrent();
    }
    GameEngine::LocalPlayerDataManager()->SetBool(key, true);
    Answer<bool> isAccepted;
    PlayerHomeView::GetViewFromAvailableResources<FacebookFollowPopupView>(assetIds.First())->Populate(isAccepted);
    co_await isAccepted;
    if (!isAccepted.HasCome()) co_return;

    if (isAccepted.value) OpenFBPageExternally();
    lobby->ContinueQueueOrShowContent();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordFacebookFollowPopup(isAccepted.value);
}

}
