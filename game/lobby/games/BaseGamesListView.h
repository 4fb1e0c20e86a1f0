#pragma once
#include "engine/ui/controls/ScrollView.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/CasinoGameLoadEnum.h"
#include "game/GameModeEnum.h"
#include "game/lobby/launcher/GamesLauncherListView.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;
struct TournamentListing;

// The row of tiles in the lobby. A tap on a game replaces the row by the game's launcher, where the player chooses his bet. Showing or
// hiding the row closes that launcher.
class BaseGamesListView : public BaseViewComponent {
public:
    // The tile of the game that `entry` names. Null if the configuration has none.
    static Ptr<ITileInfo> GetTileInfoFromLobbyGameTO(const LobbyTileInfoTO& entry);
    static bool InExcludedList(GameMode gameMode, const Ptr<ITileInfo>& tileInfo);
    static bool InExcludedList(GameMode gameMode, const std::string& gameName);
    static bool RequiresUpdate(const std::string& gameName);

    Ref<PlayerHomeView> HomeView() const { return homeView; }
    bool IsResumed() const { return isResumed; }
    bool IsTilesLoadCompleted() const { return isTilesLoadCompleted; }
    // The games' tiles, in the order in which the lobby shows them. A null stands for a game that the server lists, but the configuration
    // doesn't know.
    virtual List<Ptr<ITileInfo>> OrderedGameTiles();
    virtual CasinoGameLoadSource CurrentLoadSource() const;
    // The key of the chosen category's title; empty if no category is chosen.
    virtual std::string CurrentCategoryTitle() const { return {}; }
    bool IsLauncherViewVisible() const { return launcherListView->IsActiveAndEnabled(); }
    // Whether a game's page, a window or a popup covers the tiles. Something small at their edge, such as a toast, doesn't count.
    bool IsCovered() const;

    virtual void Populate(Ref<PlayerHomeView> home, bool attemptAutoloadLauncher = false) = 0;
    virtual void RefreshContent(bool attemptAutoLoadLauncher, bool reposition = true) = 0;
    virtual void Suspend();
    virtual void Resume();
    virtual void HideFacebookLikeUsButton() {}
    void ToggleVisibility(bool isVisible) override;

    virtual void OpenGameLauncher(CasinoGamesEnum game);
    void ToggleLauncher(bool isVisible);
    virtual void OnLauncherPageChanged(CasinoGamesEnum game) = 0;
    void OnLaunchersPopulateCompleted();

protected:
    // Returns the running tournament that belongs to the game mode Battle or Invitational. If none is running, logs an error and returns
    // null. In all other game modes, returns null.
    static Ptr<TournamentListing> TournamentOfRoom();
    static bool IsInInvitational(const ITileInfo& tile, const Ptr<TournamentListing>& tournament);

    void OnComponentReady() override;
    void OnEnable() override;

    // Call this before the tiles are made, also when they are made anew. It forgets their old order and closes an open launcher.
    void BeginFill(Ref<PlayerHomeView> home);
    void StopTilesRoutine();
    void RefreshTilesVisibility();
    // Scrolls the lobby's tiles until this one is in the middle, or as near to it as possible.
    void CenterOn(const SceneObject& tile);
    void ScrollTo(float x);
    void LogLobbyFpsOnce();
    void MakeRoomForLauncher();

    List<Ref<ICullible>> cullibleGameTiles;
    // Makes the tiles. While this isn't empty, no second routine is started, even if the first has finished: `StopTilesRoutine` empties it.
    std::optional<Running> tilesRoutine;
    CasinoGamesEnum targetLauncherGameEnum = CasinoGamesEnum::None; // the game whose page is open
    GameMode loadedGameMode = GameMode::None;
    bool isTilesLoadCompleted = false; // whether the load of each tile has begun

    Ref<ScrollView> scrollView;
    Ref<SceneObject> tilesContainer;
    Ref<GamesLauncherListView> launcherListView;

private:
    void RefreshWhileSettling();
    void OnLevelUp() { launcherListView->RefreshBetLevelButtons(); }

    Ref<PlayerHomeView> homeView;
    std::optional<List<Ptr<ITileInfo>>> orderedTiles;
    int frameCounter = 0;
    bool isResumed = false, isFpsLogged = false;

    Ref<SceneObject> launcherLoadingIndicator;

    FIELDS(BaseGamesListView, BaseViewComponent, scrollView, tilesContainer, launcherListView, launcherLoadingIndicator)
};

}
