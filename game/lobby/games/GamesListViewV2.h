#pragma once
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/games/FavoriteTiles.h"
#include "game/lobby/games/LobbyCategories.h"

namespace Com::Velquor::Corvane {

class SharedTileHolder;

// The strip with category tabs, favourites and menu tiles. The first holders load at once, the others one by one, those in view first. A
// player who comes back from a machine or another room finds the strip where he left it; only another tab begins at its start.
class GamesListViewV2 : public BaseGamesListView {
public:
    List<Ptr<ITileInfo>> OrderedGameTiles() override;
    CasinoGameLoadSource CurrentLoadSource() const override;
    std::string CurrentCategoryTitle() const override;
    Ptr<LobbyCategoriesVO> CurrentCategoryVo() const { return currentCategory; }
    const List<Ref<SharedTileHolder>>& SharedTileHolders() const { return sharedTileHolders; }
    // The parts that a guest hides to show something in the strip's place.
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
    Dictionary<GameMode, float> places; // where each room's strip stood
    bool isPlaceDue = false;            // from a fill until it is seen
    bool isFilled = false;              // false from a suspension to the next fill
    bool hasNews = false;               // since the last fill
    DateTime retirement;                // of the next game that leaves the strip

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
