#include "game/lobby/screen/PlayerHomeView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Afterimage.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "framework/ui/screens/UIEvents.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/services/SlotsState.h"
#include "game/features/deeplinks/DeepLinksContract.h"
#include "game/features/pushnotifications/PushNotificationsContract.h"
#include "game/features/social/SocialContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/jackpots/BaseProgressiveView.h"
#include "game/lobby/popups/LobbyNotices.h"
#include "game/lobby/popups/TournamentResults.h"
#include "game/lobby/rooms/CurtainsView.h"
#include "game/lobby/rooms/LobbyBackground.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "game/lobby/screen/LobbyTopBarHost.h"
#include "game/lobby/tiles/SlotGameTileMysteryAddonView.h"
#include "game/lobby/whatsnew/WhatsNewPopups.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/lobby/windows/OwnProfile.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerHomeView)

namespace {

bool AreRewardsFlying() {
    const auto* doobers = GameEngine::FindService<DooberManager>();
    return doobers && doobers->AreRewardsFlying();
}

// Returns where a link was published, for the analytics. Its id begins with that place, such as "email" in "email-spring". For an id
// without a hyphen, returns "DeepLink".
std::string LoginSourceOfLink(const std::string& id) {
    const std::size_t hyphen = id.find('-');
    return id.empty() || hyphen != id.npos ? id.substr(0, hyphen) : "DeepLink";
}

}

void PlayerHomeView::OnComponentReady() {
    popupQueue = Create<LobbyPopupQueue>(*this);
    windows = Create<LobbyWindows>(*this, windowContainer, featureFUEContainer);
    notices = Create<LobbyNotices>(*this);
    whatsNew = Create<WhatsNewPopups>(*this);
    rooms = Create<SubLobbies>(*this);
    tournamentResults = Create<TournamentResults>(*this);
    ownProfile = Create<OwnProfile>(*this);
    for (const Ref<Button>& button : {highRollerBackButton, invitationalBackButton, battleBackButton, teamMiniTournamentBackButton})
        button->OnClick().Add({this, &PlayerHomeView::ExitCurtains});
    Listen(true);
}

void PlayerHomeView::Listen(bool isOn) {
    ToggleListener(isOn, PlayerHUDEvent::OnStoreDisplayed, {this, &PlayerHomeView::OnStoreDisplayedEvent});
    ToggleListener(isOn, PlayerHUDEvent::OnStoreClosed, {this, &PlayerHomeView::ContinueQueueOrShowContent});
    ToggleListener(isOn, DeepLinkEvents::OnInvitationalDeepLinkReceived, {this, &PlayerHomeView::OnInvitationalDeepLinkReceived});
    ToggleListener(isOn, DeepLinkEvents::OnDeepLinkReceived, {this, &PlayerHomeView::OnDeepLinkReceived});
    ToggleListener(isOn, CurtainsEvent::OnShowCurtainContent, {rooms.Get(), &SubLobbies::OnShowCurtainContent});
    ToggleListener(isOn, CurtainsEvent::OnHideCurtainContent, {rooms.Get(), &SubLobbies::OnHideCurtainContent});
    ToggleListener(isOn, CorvanePushNotificationsEvent::OnPushNotificationClicked, {this, &PlayerHomeView::OnPushNotificationClicked});
    ToggleListener(isOn, CorvanePushNotificationsEvent::OnLocalNotificationClicked, {this, &PlayerHomeView::OnLocalNotificationClicked});
    ToggleListener(isOn, BaseUIElementEvent::OnClosed, {this, &PlayerHomeView::OnBaseUIElementedClosed});
    ToggleListener(isOn, BasePlayerStateEvent::OnStateUpdate, {rooms.Get(), &SubLobbies::ExitEndedRoom});
    // Looks for a tournament's prize when one ends, and again when new data about the player have come, as the prize may come with them.
    for (const char* news : {TournamentEvents::OnTournamentEnded, BasePlayerStateEvent::OnStateUpdate})
        ToggleListener(isOn, news, {this, &PlayerHomeView::OnTournamentEndedEvent});
}

LobbyPopupQueue& PlayerHomeView::PopupQueue() const { return *popupQueue; }
LobbyWindows& PlayerHomeView::Windows() const { return *windows; }
LobbyNotices& PlayerHomeView::Notices() const { return *notices; }
WhatsNewPopups& PlayerHomeView::WhatsNew() const { return *whatsNew; }
SubLobbies& PlayerHomeView::Rooms() const { return *rooms; }
Ref<TopBarHostComponent> PlayerHomeView::TopBarHost() const { return topBarHost; }

void PlayerHomeView::Populate() {
    CorvaneEngine::SetGameMode(GameMode::Standard);
    lobbyBackground = ThemeHelper::InstantiateThemeAsset<LobbyBackground>(backgroundContainer, "LobbyBackground");
    notices->WithholdUnfinishedWinnings();
    topBarHost->Populate(false, GameMode::Standard);

    bottomBarContainer->RemoveAllChildren();
    bottomBarView = GetViewFromAvailableResources<HomeBottomBarView>("LobbyBottomBar");
    bottomBarView->OwnerSceneObject().SetParentAndResetTransform(bottomBarContainer);
    bottomBarView->Populate(this);

    gamesListView->Populate(this, false);
    gamesListView->Show();
    highRollerMustHitBy->Populate(nullptr, MysteryProgressiveDataSource::HighRoller);
    battleMustHitBy->Populate(nullptr, MysteryProgressiveDataSource::Battle);
    highRollerMysteryProgressiveView->Populate();
    battleProgressiveView->Populate();
    GuestOf<PlayerHomeView>::JoinAll(*this);

    ToggleMainContent(false);
    BeginVisit();
}

void PlayerHomeView::Suspend() {
    isSuspended = true;
    pause.Stop();
    windows->Leave(); // comes first, as closing a window may still change the other parts of the lobby
    const Ref<PlayerTopBarView> topBar = topBarHost->TopBarView();
    topBar->PlayerStatsView()->KillUpdateTween();
    topBar->Suspend();
    bottomBarView->Suspend();
    gamesListView->Suspend();
    lobbyBackground->Suspend();
    guests.Suspend();
    rooms->DestroyCurtains();
    popupQueue->Leave();
    notices->OnLeaving();
    Listen(false);
}

void PlayerHomeView::Resume() {
    RefreshDisplayDefinition();
    lobbyBackground->RefreshDisplayDefinition();
    isSuspended = false;
    Listen(true);
    bottomBarView->Resume();
    guests.Resume();
    SubLobbies::LeaveEndedRoom();
    notices->WithholdUnfinishedWinnings();
    ShowGameMode(false, false);
    ShowRoomControls(true);

    BeginVisit();
    if (isContentVisible) rooms->Reenter(true);
}

void PlayerHomeView::BeginVisit() {
    hasSeenGames = false;
    if (const std::string window = std::exchange(WaitingCoins::chosenWindow, {}); !window.empty())
        SetToggleMainContentAction({this, [this, window] { OpenWindow(window); }});
    popupQueue->StartLobbyPopupChecks();
    ContinueQueueOrShowContent();
}

// Shows the lobby for the present game mode. The top bar is made anew, so it shows the present balances.
void PlayerHomeView::ShowGameMode(bool attemptAutoLoadLauncher, bool reposition) {
    topBarHost->Populate(false, CorvaneEngine::GameMode());
    lobbyBackground->SetGameMode(CorvaneEngine::GameMode());
    gamesListView->RefreshContent(attemptAutoLoadLauncher, reposition);
}

void PlayerHomeView::ContinueQueueOrShowContent() {
    if (isSuspended) return; // the lobby is hidden; Resume calls this function again
    pause.Stop();
    // Popups wait until coins that fly to the player's counter have arrived there. If he has an unfinished game they don't wait, as one of
    // them must ask him about it before he can start a machine.
    const bool mustLand = AreRewardsFlying() && !SlotsState::Get().HasUnfinishedGame();
    // If the player has chosen a window, it opens at once, even while coins fly.
    if (mustLand && !executeOnToggleMainContent) return Pause(0);
    if (!mustLand && popupQueue->ContinueOrStartDefaultLobbyPopupChecks()) return;
    ShowContent(true);
    OnNothingDue();
}

void PlayerHomeView::ToggleMainContent(bool isVisible) {
    if (!isSuspended) ShowContent(isVisible);
}

bool PlayerHomeView::ShowGamesFirst(double seconds) {
    if (hasSeenGames || seconds <= 0) return false;
    Pause(seconds);
    return true;
}

void PlayerHomeView::Pause(double seconds) {
    ShowContent(true);
    rooms->Reenter(true);
    hasSeenGames = true;
    pause = Start(Pausing(seconds));
    topBarHost->HoldToasts(true); // toasts wait, as the next popup would cover them
}

// Leaves the games to the player for `seconds` before the next popup. If something covers them at the end of this time, the wait begins
// again as soon as he can use them.
Routine PlayerHomeView::Pausing(double seconds) {
    for (;; HoldToastsWhileCovered()) {
        do co_await NextFrame{};
        while (!IsFree());
        co_await Seconds{seconds};
        if (IsFree()) break;
    }
    pause = {};
    if (!popupQueue->ContinueOrStartDefaultLobbyPopupChecks()) OnNothingDue();
}

bool PlayerHomeView::IsFree() const {
    return !AreRewardsFlying() && !rooms->AreCurtainsMoving() && !windows->IsAnyOpening() && !gamesListView->IsCovered();
}

void PlayerHomeView::MakeDue(LobbyCheck check) {
    popupQueue->MakeDue(check);
    if (!pause && !isSuspended) pause = Start(Pausing(0));
}

void PlayerHomeView::OnStoreDisplayedEvent() {
    popupQueue->PutOffCurrent();
    ToggleMainContent(false);
}

void PlayerHomeView::OnTournamentEndedEvent() {
    if (TournamentResults::IsAnyWon()) MakeDue(LobbyCheck::WonTournament);
}

void PlayerHomeView::ShowContent(bool isVisible) {
    if (isContentVisible != isVisible) Afterimage::LeaveWholeScreen();
    pause.Stop();
    windows->DestroyOpenWindows();
    if (isVisible) windows->DestroyFUE();
    lobbyProfileContainer->SetActive(false);
    topBarHost->TopBarView()->CloseSettings();
    gamesListView->ToggleVisibility(isVisible);
    if (isVisible && !gamesListView->IsResumed()) gamesListView->Resume();
    ShowRoomControls(isVisible);
    isContentVisible = isVisible;
    HoldToastsWhileCovered();
}

void PlayerHomeView::HoldToastsWhileCovered() { topBarHost->HoldToasts(!isContentVisible || windows->IsAnyOpen()); }

void PlayerHomeView::ShowRoomControls(bool isContentVisible) {
    const GameMode mode = isContentVisible ? CorvaneEngine::GameMode() : GameMode::None;
    bottomBarContainer->SetActive(mode == GameMode::Standard);
    highRollerLobbyContainer->SetActive(mode == GameMode::HighRoller);
    invitationalLobbyContainer->SetActive(mode == GameMode::Invitational);
    battleLobby->SetActive(mode == GameMode::Battle);
    teamMiniTournamentContainer->SetActive(mode == GameMode::TeamMiniTournaments);
}

void PlayerHomeView::OnNothingDue() {
    if (!isContentVisible) ShowContent(true); // a popup that couldn't be shown may have hidden the content
    HoldToastsWhileCovered();
    rooms->Reenter();
    rooms->ExitEndedRoom();
    bottomBarView->ResumeHolidayFloatingText();
    blockAutoReload = false;
    if (auto* incentive = GameEngine::FindService<ISocialIncentive>()) incentive->OnLobbyContentShown();
    std::exchange(executeOnToggleMainContent, {})(this);
    if (auto* links = GameEngine::FindService<IDeepLinks>(); links && lastLoginSource.empty())
        lastLoginSource = LoginSourceOfLink(links->TakeLoginSourceId());
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
        analytics && analytics->RecordDailyLoginOncePerDay(lastLoginSource))
        lastLoginSource.clear();
}

void PlayerHomeView::ToggleRoomJackpots(bool isVisible) {
    for (const Ref<SceneObject>& jackpot : roomJackpots) jackpot->SetActive(isVisible);
}

void PlayerHomeView::ToggleLobbyBarForSdIfApplicable(bool isTopBarVisible, bool isBottomBarVisible) {
    const bool mayHide = GameEngine::IsSdPerformance();
    if (isTopBarVisible || mayHide) topBarHost->TopBarView()->ToggleVisibility(isTopBarVisible);
    if (isBottomBarVisible || mayHide) bottomBarContainer->SetActive(isBottomBarVisible);
}

bool PlayerHomeView::OpenWindow(const std::string& window, const JsonValue& parameters, Delegate<void()> onClosed) {
    return windows->Open(window, parameters, std::move(onClosed));
}

void PlayerHomeView::CloseWindow(const std::string& window, const JsonValue& result) { windows->Close(window, result); }

void PlayerHomeView::OpenPiggyBankView(bool isOpenedByUser, bool isLowCoins, bool isClanBank) {
    OpenWindow("PiggyBank",
               JsonValue::Object({{"IsOpenedByUser", isOpenedByUser}, {"IsLowCoins", isLowCoins}, {"IsClanBank", isClanBank}}));
}

void PlayerHomeView::OpenCardCollectionsView(const std::string& seasonId) {
    if (!OpenWindow("Collections", JsonValue::Object({{"CardCollectionSeason", seasonId}})))
        GameEngine::LogError("Unable to find Collections Managers");
}

void PlayerHomeView::OpenPlayerProfile(bool isCompetitive) { ownProfile->Open(isCompetitive); }

void PlayerHomeView::ClosePlayerProfile() {
    lobbyProfileContainer->RemoveAllChildren();
    ContinueQueueOrShowContent();
}

void PlayerHomeView::OnInvitationalDeepLinkReceived() { blockAutoReload = true; }

void PlayerHomeView::OnDeepLinkReceived(const DeepLinksManagerEvent& event) { SetLoginSource(LoginSourceOfLink(event.DeeplinkId)); }

void PlayerHomeView::OpenHighRollerLobby() { rooms->Open(GameMode::HighRoller); }
void PlayerHomeView::OpenInvitationalLobby() { rooms->Open(GameMode::Invitational); }
void PlayerHomeView::OpenBattleLobby() { rooms->Open(GameMode::Battle); }
void PlayerHomeView::OpenMiniTournamentTeamLobby() { rooms->Open(GameMode::TeamMiniTournaments); }
void PlayerHomeView::ExitCurtains() { rooms->ExitCurtains(); }

}
