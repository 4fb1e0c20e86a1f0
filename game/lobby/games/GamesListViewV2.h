#pragma once
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/games/FavoriteTiles.h"
#include "game/lobby/games/LobbyCategories.h"

namespace Com::Velquor::Corvane {

class SharedTileHolder;

// The lobby's row of tiles, with category tabs, favourites and features' tiles. The first tiles load at once, the others one by one, those
// in view first. A tab that the player opens begins at its start.
class GamesListViewV2 : public BaseGamesListView {
public:
    List<Ptr<ITileInfo>> OrderedGameTiles() override;
    CasinoGameLoadSource CurrentLoadSource() const override;
    std::string CurrentCategoryTitle() const override;
    const List<Ref<SharedTileHolder>>& SharedTileHolders() const { return sharedTileHolders; }
    // The parts that a feature must hide to show something else in place of the tiles.
    List<Ref<SceneObject>> StripParts() const { return {&scrollView->OwnerSceneObject(), arrows}; }

    void Populate(Ref<PlayerHomeView> home, bool attemptAutoloadLauncher = false) override;
    void RefreshContent(bool attemptAutoLoadLauncher, bool reposition = true) override;
    void Suspend() override;
    void Resume() override;
    void HideFacebookLikeUsButton() override;

    void OpenGameLauncher(CasinoGamesEnum game) override;
    void OnLauncherPageChanged(CasinoGamesEnum game) override { CenterOnGameTile(game); }

    bool IsFavorite(const ITileInfo& tileInfo) const { return favoriteTiles.Contains(tileInfo.FavoriteId()); }
    void ToggleFavorite(const ITileInfo& tileInfo) { favoriteTiles.Toggle(tileInfo.FavoriteId()); }

protected:
    void OnUpdate() override;
    void OnVisibilityChanged(bool isVisible) override;

private:
    using TileInfos = List<Ptr<ITileInfo>>;

    Routine PopulateNextFrame(bool attemptAutoloadLauncher);
    std::string HeaderKey() const;
    void ShowPartsOfGameMode();
    void InstantiateLobbyCategories();
    void OnCategoryClicked(const Ptr<LobbyCategoriesVO>& category);
    void RemoveHolders();

    bool KeepTile(const Ptr<ITileInfo>& tile, const Ptr<TournamentListing>& tournament) const;
    bool UseHalf() const;
    List<TileInfos> GameColumns(const TileInfos& tiles, const Ptr<TournamentListing>& tournament) const;
    void InstantiateCIVTBlackjackTile(bool attemptAutoloadLauncher);
    List<TileInfos> MenuColumns() const;
    void OnStateUpdate() { hasNews = true; }
    void TakeNews();
    DateTime NextRetirement();
    void InstantiateOrQueueTileHolder(TileInfos tileInfos);
    void InstantiateAndPopulateTileHolder(const TileInfos& tileInfos, bool startLoading);

    void StartTilesRoutineIfNeeded();
    Routine TilesRoutine();
    void ReturnToPlace();
    void CenterOnGameTile(CasinoGamesEnum game);

    List<Ref<SharedTileHolder>> sharedTileHolders;
    List<TileInfos> queuedGameTileHolders, menuColumns;
    List<Ref<LobbyCategoryTab>> lobbyCategoryTabs;
    Ptr<LobbyCategoriesVO> firstCategory, currentCategory;
    ListMode currentListMode = ListMode::None;
    FavoriteTiles favoriteTiles;
    CasinoGamesEnum centerOnTileOnceLoaded = CasinoGamesEnum::None;
    Ref<BaseLobbyTile> autoOpenedLauncher;
    Running refill;
    Dictionary<GameMode, float> places; // how far the row of tiles was last scrolled in each game mode
    bool isPlaceDue = false;            // whether the row must still be scrolled to its last position
    bool isFilled = false;              // whether tiles may load and change: not from `Suspend` until the next `Populate`
    bool hasNews = false;               // whether the player's state has changed since the tiles were made
    DateTime retirement;                // when the next game leaves the lobby

    Ref<Label> headerText;
    Ref<Velquor::Button> facebookLikeButton;
    Ref<SceneObject> favoritesTutorial, categoryTabContainer, arrows;
    Ptr<Template> categoryTabTemplate;
    List<Ref<SceneObject>> visibleInStandard, visibleInHighRoller, visibleInInvitational, visibleInBattle, visibleInTeamMiniTournament;

    OPTIONAL(visibleInStandard, visibleInHighRoller, visibleInInvitational, visibleInBattle, visibleInTeamMiniTournament)
    FIELDS(GamesListViewV2, BaseGamesListView, headerText, facebookLikeButton, favoritesTutorial, categoryTabContainer, arrows,
           categoryTabTemplate, visibleInStandard, visibleInHighRoller, visibleInInvitational, visibleInBattle, visibleInTeamMiniTournament)
};

}
