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

// The lobby's strip of tiles, which gives way to a game's launcher. Showing or hiding it closes the launcher.
class BaseGamesListView : public BaseViewComponent {
public:
    // Empty for a game without a launcher row.
    static Ptr<ITileInfo> GetTileInfoFromLobbyGameTO(const LobbyTileInfoTO& entry);
    static bool InExcludedList(GameMode gameMode, const Ptr<ITileInfo>& tileInfo);
    static bool InExcludedList(GameMode gameMode, const std::string& gameName);
    static bool RequiresUpdate(const std::string& gameName);

    Ref<PlayerHomeView> HomeView() const { return homeView; }
    bool IsResumed() const { return isResumed; }
    bool IsTilesLoadCompleted() const { return isTilesLoadCompleted; }
    // The list may have empty entries.
    virtual List<Ptr<ITileInfo>> OrderedGameTiles();
    virtual CasinoGameLoadSource CurrentLoadSource() const;
    // The key of the category's title; empty unless the games are listed by category.
    virtual std::string CurrentCategoryTitle() const { return {}; }
    bool IsLauncherViewVisible() const { return launcherListView->IsActiveAndEnabled(); }
    // Whether anything lies over the middle of the tiles: a launcher, a window or a popup.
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
    // The tournament of the invitational or the battle room, where a missing one is an error; elsewhere empty.
    static Ptr<TournamentListing> TournamentOfRoom();
    static bool IsInInvitational(const ITileInfo& tile, const Ptr<TournamentListing>& tournament);

    void OnComponentReady() override;
    void OnComponentDestroyed() override;
    void OnEnable() override;

    // What every fill starts with.
    void BeginFill(Ref<PlayerHomeView> home);
    void StopTilesRoutine();
    void RefreshTilesVisibility();
    // Scrolls the tile to the middle, as far as the strip's ends allow.
    void CenterOn(const SceneObject& tile);
    void ScrollTo(float x);
    void LogLobbyFpsOnce();
    void MakeRoomForLauncher();

    List<Ref<ICullible>> cullibleGameTiles;
    std::optional<Running> tilesRoutine;                            // held until it is stopped, also when it is over
    CasinoGamesEnum targetLauncherGameEnum = CasinoGamesEnum::None; // while its launcher is open
    GameMode loadedGameMode = GameMode::None;
    bool isTilesLoadCompleted = false;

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
