/*
 * Builds the lobby's row of tiles anew whenever it is populated, refreshed or resumed: features'
 * tiles first in the standard mode, then a loader for each game that the mode admits. Some loaders
 * start at once, and a coroutine starts the others in turn. `loaders` finds the tile of a game,
 * while `cullibleGameTiles` also holds the split tiles. `Suspend` empties the row but notes its
 * position, to which `Resume` scrolls back.
 */
#include "game/lobby/games/light/GamesListView.h"

#include "engine/ui/layout/Layout.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/CorvaneEngine.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/games/light/GamesListTileView.h"
#include "game/lobby/games/light/GenericGameTileLoaderView.h"
#include "game/lobby/tiles/BaseLobbyTile.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(GamesListView)

void GamesListView::Populate(Ref<PlayerHomeView> home, bool) {
    BeginFill(std::move(home));
    RemoveTiles();
    if (CorvaneEngine::IsStandard()) PlaceLeadingTiles();

    const auto tournament = CorvaneEngine::IsInvitational() ? TournamentOfRoom() : nullptr;
    const int buffer = GameSettings().SlotsTilesAsyncBuffer();
    // The count is taken before the new tile is added. With a buffer of 4, the counts 0 to 4 pass,
    // so five tiles load at once; with 0 or less, all do.
    for (const Ptr<ITileInfo>& tile : OrderedGameTiles())
        if (const auto row = Cast<GameLauncherVO>(tile); KeepTile(row, tournament))
            InstantiateAndPopulateTile(row, buffer <= 0 || loaders.Count() <= buffer);
    tilesRoutine = GameEngine::ExecuteCoroutine(PopulateTilesAsync());
    // Visibility depends on where the tiles' corners are, so the layout must be settled first.
    Layout::RebuildAll();
    RefreshTilesVisibility();
}

void GamesListView::PlaceLeadingTiles() {
    const auto& settings = GameSettings();
    const auto placeSplit = [&](const Ptr<Template>& stored, bool showBottom) {
        const auto split = stored->Instantiate<SplitTileView>(tilesContainer);
        split->Populate(this, true, showBottom);
        cullibleGameTiles.Add(split);
    };
    const auto placeMenuTile = [&](const Ptr<Template>& stored, const Ptr<MenuTileInfo>& info) {
        stored->Instantiate<BaseLobbyTile>(tilesContainer)->Populate(this, info, false, false);
    };

    placeSplit(highRollerBattleTileTemplate, settings.AllowHighRollerRoom());
    // Two features share one column, but a single one gets a tile of its own.
    if (settings.AllowLoyaltyRewards() && settings.AllowBlackjack()) placeSplit(blackjackLoyaltyTileTemplate, true);
    else if (settings.AllowLoyaltyRewards()) loyaltyRewardsTileTemplate->Instantiate<GamesListTileView>(tilesContainer)->Populate(this);
    else if (settings.AllowBlackjack()) placeMenuTile(blackjackTileTemplate, MenuTileInfo::BlackjackTile());

    const auto* tournaments = GameEngine::FindService<ITournaments>();
    // Both the template and the service are optional; without either, the row simply lacks this
    // tile.
    if (invitationalTileTemplate && tournaments && tournaments->ShouldDisplayInvitationalTile())
        placeMenuTile(invitationalTileTemplate, MenuTileInfo::InvitationalTile());
}

bool GamesListView::KeepTile(const Ptr<GameLauncherVO>& row, const Ptr<TournamentListing>& tournament) const {
    // Exclusion comes before the rules of the mode, so an excluded game stays out of every mode.
    if (InExcludedList(loadedGameMode, Ptr<ITileInfo>(row))) return false;
    switch (loadedGameMode) {
    // Only games exclusive to high rollers are dropped here, so a game can appear in both this
    // mode and the next.
    case GameMode::Standard: return !row->IsHighRollerOnly();
    case GameMode::HighRoller: return row->IsHighRoller();
    case GameMode::Invitational: return IsInInvitational(*row, tournament);
    default: GameEngine::LogError("Unexpected GameMode in GamesListView"); return true;
    }
}

void GamesListView::InstantiateAndPopulateTile(const Ptr<GameLauncherVO>& row, bool startLoading) {
    // `loaders` has one entry for each game, so a game that is listed twice keeps its first tile.
    if (loaders.Contains(row->CasinoGameEnum())) return;
    const auto loader = tileLoaderTemplate->Instantiate<GenericGameTileLoaderView>(tilesContainer);
    loaders.Set(row->CasinoGameEnum(), loader);
    cullibleGameTiles.Add(loader);
    loader->Populate(this, row, startLoading, !startLoading);
}

Routine GamesListView::PopulateTilesAsync() {
    // A copy, as the loop pauses between tiles and `loaders` may be cleared meanwhile.
    const auto all = loaders.Values();
    for (const Ref<GenericGameTileLoaderView>& loader : all) {
        if (loader->LoadStarted()) continue;
        loader->StartLoading();
        const double interval = GameSettings().SlotsTilesAsyncPopulationIntervalSec();
        // `OpenGameLauncher` clears this flag, even during the loop; the remaining tiles then
        // start one per frame instead of at the interval.
        if (preferAsyncLoading) co_await Seconds{interval};
        else co_await NextFrame{};
    }
    isTilesLoadCompleted = true;
}

void GamesListView::RefreshContent(bool attemptAutoLoadLauncher, bool) {
    launcherListView->Clear(false);
    Populate(HomeView(), attemptAutoLoadLauncher);
}

void GamesListView::RemoveTiles() {
    // Both collections refer to the children removed here, so they must be emptied with them.
    tilesContainer->RemoveAllChildren();
    loaders.Clear();
    cullibleGameTiles.Clear();
}

void GamesListView::Suspend() {
    Base::Suspend();
    place = tilesContainer->AnchoredPosition().x;
    const auto& settings = GameSettings();
    // The loaders tell which assets to unload, so this must come before `RemoveTiles`.
    for (const auto& loader : loaders)
        if (settings.SlotsTilesDestroyOnTransitionOut() && loader.value->GraphicsSceneObject())
            GameEngine::AssetsManager()->UnloadAsset(loader.value->LauncherVO()->TileAssetId_);
    RemoveTiles();
    launcherListView->Clear(settings.SlotsLaunchersDestroyOnTransitionOut());
}

void GamesListView::Resume() {
    Base::Resume();
    Populate(HomeView());
    // Scrolling has to wait until the row is filled, as an empty one has no such position.
    ScrollTo(place);
}

void GamesListView::OnTileClicked(CasinoGamesEnum game) {
    LogLobbyFpsOnce();
    OpenGameLauncher(game);
}

void GamesListView::OpenGameLauncher(CasinoGamesEnum game) {
    preferAsyncLoading = false;
    Base::OpenGameLauncher(game);
}

void GamesListView::OnLauncherPageChanged(CasinoGamesEnum game) {
    // Centering goes by the tile's place, so the layout is brought up to date first. A game
    // without a tile leaves the row where it is.
    Layout::RebuildAll();
    if (const auto loader = loaders.Get(game)) CenterOn(loader->OwnerSceneObject());
}

}
