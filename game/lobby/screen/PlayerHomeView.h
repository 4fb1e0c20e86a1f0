#pragma once
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/screens/BaseUIScreen.h"
#include "game/GameModeEnum.h"
#include "game/hud/ScreenGuests.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/windows/LobbyWindow.h"
#include "game/profile/IProfileHost.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

class BaseGamesListView;
class DeepLinksManagerEvent;
class HomeBottomBarView;
class LobbyBackground;
class LobbyNotices;
class LobbyTopBarHost;
class LobbyWindows;
class OwnProfile;
class RoomProgressiveView;
class SlotGameTileMysteryAddonView;
class SubLobbies;
class TopBarHostComponent;
class TournamentResults;
class WhatsNewPopups;

// The lobby's screen. It shows either its content, which is the games between the two bars, or a window. Whenever something that covered
// the lobby closes, it must call `ContinueQueueOrShowContent`.
class PlayerHomeView : public BaseUIScreen, public IProfileHost {
public:
    using Action = Delegate<void(Ref<PlayerHomeView>)>;

    // Creates the view from the asset. If there is no such asset, logs an error and returns null.
    template <class T> static Ref<T> GetViewFromAvailableResources(const std::string& assetId) {
        return GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<T>(assetId);
    }

    std::string ScreenName() const override { return "PlayerHomeView"; }

    void Populate();
    void Suspend();
    void Resume();
    bool IsSuspended() const { return isSuspended; }

    // Shows or hides the lobby's content, which is its games and tiles, and no more: to go on after a popup, call the next function. Either
    // way, all open windows are destroyed but those with the trait `OutlivesToggle`.
    void ToggleMainContent(bool isVisible);
    // Call this whenever something that covered the lobby has closed. If coins are still flying to the counter, popups wait for them.
    void ContinueQueueOrShowContent();
    // Holds toasts back while a window is open, as they would cover its corner.
    void HoldToastsWhileCovered();
    // Whether the player can use the games: nothing covers them, no window is opening, and no coins are flying.
    bool IsFree() const;
    // Lets the popup queue run that check again, as there may be something new to show. This happens as soon as the player is free.
    void MakeDue(LobbyCheck check);
    // Shows the games for some seconds before the next popup, but only once in each visit to the lobby. Returns whether it does so now.
    bool ShowGamesFirst(double seconds);
    // Lets `action` run once, as soon as the lobby shows its games and tiles again: for instance, to open the window that the player has
    // chosen in a popup.
    void SetToggleMainContentAction(Action action) { executeOnToggleMainContent = std::move(action); }
    bool HasToggleMainContentAction() const { return bool(executeOnToggleMainContent); }
    void ToggleBackground(bool isVisible) { backgroundContainer->SetActive(isVisible); }
    // Shows or hides the mystery jackpots in the lobby. They are hidden while the page of a game is open, as it shows a jackpot for each
    // bet.
    void ToggleRoomJackpots(bool isVisible);
    // Shows or hides the bars at the top and the bottom of the lobby. It hides them only on a weak device (IsSdPerformance), which then has
    // less to draw. On other devices they stay visible.
    void ToggleLobbyBarForSdIfApplicable(bool isTopBarVisible, bool isBottomBarVisible);

    // Windows. Opening one that isn't available does nothing and returns false.

    static bool CanOpen(std::string_view window) { return LobbyWindow::IsAvailable(window); }
    // `onClosed` runs once, when the window has closed or couldn't be opened, but not if another window takes its place.
    bool OpenWindow(const std::string& window, const JsonValue& parameters = {}, Delegate<void()> onClosed = {});
    // Closes the window, and passes `result` to the hook `closed` of its feature: see LobbyWindow.
    void CloseWindow(const std::string& window, const JsonValue& result = {});

    void OpenInvitationalView() { OpenWindow("Invitational"); }
    void OpenQuestView() { OpenWindow("Quests"); }
    void OpenTournamentsView() { OpenWindow("Tournaments"); }
    void OpenLoyaltyRewards() { OpenWindow("LoyaltyRewards"); }
    void OpenClansView() { OpenWindow("Clans"); }
    void OpenInboxView() { OpenWindow("Inbox"); }
    void OpenHolidayEventView() { OpenWindow("HolidayEvent"); }
    void OpenJourneyView() { OpenWindow("Journey"); }
    void OpenPuzzleView() { OpenWindow("Puzzle"); }
    void OpenPiggyBankView(bool isOpenedByUser, bool isLowCoins = false, bool isClanBank = false);
    void OpenCardCollectionsView(const std::string& seasonId);
    void OpenPlayerProfile(bool isCompetitive = false) override;
    void ClosePlayerProfile() override;

    // Take the player to another part of the lobby, such as that of the high rollers. ExitCurtains takes him back to the usual one.

    void OpenHighRollerLobby();
    void OpenInvitationalLobby();
    void OpenBattleLobby();
    void OpenMiniTournamentTeamLobby();
    void ExitCurtains();

    // While this is true, the game doesn't restart after a long time in the background.
    bool BlockAutoReload() const { return blockAutoReload; }
    // What has opened the game, for the analytics of the day's login: "PushNotification", "LocalNotification" or a link's source.
    void SetLoginSource(std::string_view source) { lastLoginSource = source; }

    const Ref<BaseGamesListView>& GamesListView() const { return gamesListView; }
    Ref<TopBarHostComponent> TopBarHost() const;
    const Ref<HomeBottomBarView>& BottomBar() const { return bottomBarView; }
    const Ref<SceneObject>& LobbyProfileContainer() const { return lobbyProfileContainer; }
    LobbyPopupQueue& PopupQueue() const;
    ScreenGuests& Guests() { return guests; }
    LobbyWindows& Windows() const;
    LobbyNotices& Notices() const;
    WhatsNewPopups& WhatsNew() const;
    SubLobbies& Rooms() const;
    TournamentResults& Prizes() const { return *tournamentResults; }

protected:
    void OnComponentReady() override;

private:
    friend class SubLobbies;

    void Listen(bool isOn);
    void BeginVisit();
    void ShowContent(bool isVisible);
    void Pause(double seconds);
    Routine Pausing(double seconds);
    void ShowGameMode(bool attemptAutoLoadLauncher, bool reposition);
    void ShowRoomControls(bool isContentVisible);
    void OnNothingDue();

    void OnStoreDisplayedEvent();
    void OnTournamentEndedEvent();
    void OnInvitationalDeepLinkReceived();
    void OnDeepLinkReceived(const DeepLinksManagerEvent& event);
    void OnPushNotificationClicked() { SetLoginSource("PushNotification"); }
    void OnLocalNotificationClicked() { SetLoginSource("LocalNotification"); }
    void OnBaseUIElementedClosed() { GameEngine::ChangeOrientation(GameEngine::GameOrientation::Horizontal); }

    ScreenGuests guests;
    Ptr<LobbyPopupQueue> popupQueue;
    Ptr<LobbyWindows> windows;
    Ptr<LobbyNotices> notices;
    Ptr<WhatsNewPopups> whatsNew;
    Ptr<SubLobbies> rooms;
    Ptr<TournamentResults> tournamentResults;
    Ptr<OwnProfile> ownProfile;
    Ref<LobbyBackground> lobbyBackground;
    Ref<HomeBottomBarView> bottomBarView;
    Action executeOnToggleMainContent;
    std::string lastLoginSource;
    Running pause; // runs while the next popup waits, for instance until flying coins have landed
    bool isContentVisible = false, hasSeenGames = false, isSuspended = false, blockAutoReload = false;

    Ref<LobbyTopBarHost> topBarHost;
    Ref<BaseGamesListView> gamesListView;
    Ref<SceneObject> backgroundContainer, bottomBarContainer, windowContainer, lobbyProfileContainer, featureFUEContainer;
    Ref<SceneObject> highRollerLobbyContainer, invitationalLobbyContainer, battleLobby, teamMiniTournamentContainer;
    List<Ref<SceneObject>> roomJackpots;
    Ref<Button> highRollerBackButton, invitationalBackButton, battleBackButton, teamMiniTournamentBackButton;
    Ref<SlotGameTileMysteryAddonView> highRollerMustHitBy, battleMustHitBy;
    Ref<RoomProgressiveView> highRollerMysteryProgressiveView, battleProgressiveView;

    FIELDS(PlayerHomeView, BaseUIScreen, topBarHost, gamesListView, backgroundContainer, bottomBarContainer, windowContainer,
           lobbyProfileContainer, featureFUEContainer, highRollerLobbyContainer, invitationalLobbyContainer, battleLobby,
           teamMiniTournamentContainer, roomJackpots, highRollerBackButton, invitationalBackButton, battleBackButton,
           teamMiniTournamentBackButton, highRollerMustHitBy, battleMustHitBy, highRollerMysteryProgressiveView, battleProgressiveView)
};

}
