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

// The lobby's screen. It shows either its content, the games between the two bars, or a window. Whatever closes over it, however it
// ends, calls `ContinueQueueOrShowContent`.
class PlayerHomeView : public BaseUIScreen, public IProfileHost {
public:
    using Action = Delegate<void(Ref<PlayerHomeView>)>;

    // Empty, with an error, when there is no such asset.
    template <class T> static Ref<T> GetViewFromAvailableResources(const std::string& assetId) {
        return GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<T>(assetId);
    }

    std::string ScreenName() const override { return "PlayerHomeView"; }

    void Populate();
    void Suspend();
    void Resume();
    bool IsSuspended() const { return isSuspended; }

    // The content. Both directions destroy the open window.

    void ToggleMainContent(bool isVisible);
    // Call this whenever something that covered the lobby has closed. Coins that the player has just won land first.
    void ContinueQueueOrShowContent();
    // A toast would hide a window's corner.
    void HoldToastsWhileCovered();
    // Whether nothing lies over the games, opens, moves or lands.
    bool IsFree() const;
    // Something has come for this row of the queue's table. It shows as soon as the player is free.
    void MakeDue(LobbyCheck check);
    // Once a visit, the queue goes on only after so many seconds with his games. Answers whether they begin now.
    bool ShowGamesFirst(double seconds);
    // Runs once, when the content is next shown.
    void SetToggleMainContentAction(Action action) { executeOnToggleMainContent = std::move(action); }
    bool HasToggleMainContentAction() const { return bool(executeOnToggleMainContent); }
    void ToggleBackground(bool isVisible) { backgroundContainer->SetActive(isVisible); }
    // Off while a launcher is open, whose bets show the room's jackpot themselves.
    void ToggleRoomJackpots(bool isVisible);
    // A bar is hidden only in standard definition.
    void ToggleLobbyBarForSdIfApplicable(bool isTopBarVisible, bool isBottomBarVisible);

    // Windows. Opening one that is not available does nothing, and answers false.

    static bool CanOpen(std::string_view window) { return LobbyWindow::IsAvailable(window); }
    // `onClosed` runs once, after the window has closed or failed to open and the lobby has gone on.
    bool OpenWindow(const std::string& window, const JsonValue& parameters = {}, Delegate<void()> onClosed = {});
    // `result` is for the feature's step on closing.
    void CloseWindow(const std::string& window, const JsonValue& result = {});

    void OpenDailyRewards() { OpenWindow("DailyRewards"); }
    void OpenGamePassView() { OpenWindow("GamePass"); }
    void OpenInvitationalView() { OpenWindow("Invitational"); }
    void OpenQuestView() { OpenWindow("Quests"); }
    void OpenTournamentsView() { OpenWindow("Tournaments"); }
    void OpenLoyaltyRewards() { OpenWindow("LoyaltyRewards"); }
    void OpenClansView() { OpenWindow("Clans"); }
    void OpenLeaderboard() { OpenWindow("Leaderboard"); }
    void OpenInboxView() { OpenWindow("Inbox"); }
    void OpenHolidayEventView() { OpenWindow("HolidayEvent"); }
    void OpenJourneyView() { OpenWindow("Journey"); }
    void OpenPuzzleView() { OpenWindow("Puzzle"); }
    void OpenPiggyBankView(bool isOpenedByUser, bool isLowCoins = false, bool isClanBank = false);
    void OpenCardCollectionsView(const std::string& seasonId);
    void OpenPlayerProfile(bool isCompetitive = false) override;
    void ClosePlayerProfile() override;

    // The rooms behind the curtains.

    void OpenHighRollerLobby();
    void OpenInvitationalLobby();
    void OpenBattleLobby();
    void OpenMiniTournamentTeamLobby();
    void ExitCurtains();

    // While set, a long stay in the background does not restart the game.
    bool BlockAutoReload() const { return blockAutoReload; }
    // What opened the game, for the day's login report: "PushNotification", "LocalNotification" or a link's source.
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
    void OnComponentDestroyed() override { Listen(false); }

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
    Running pause; // until the queue goes on, which waits for the end of whatever the player opens meanwhile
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
