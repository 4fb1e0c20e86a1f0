#pragma once
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/games/BaseGamesListView.h"

namespace Com::Velquor::Corvane {

class GenericGameTileLoaderView;

// The row of tiles in a simpler lobby for weak devices: a few features, then a full tile for each game. It has no categories, favourites or
// battles.
class GamesListView : public BaseGamesListView {
public:
    void Populate(Ref<PlayerHomeView> home, bool attemptAutoloadLauncher = false) override;
    void RefreshContent(bool attemptAutoLoadLauncher, bool reposition = true) override;
    void Suspend() override;
    void Resume() override;

    void OnTileClicked(CasinoGamesEnum game);
    void OpenGameLauncher(CasinoGamesEnum game) override;
    void OnLauncherPageChanged(CasinoGamesEnum game) override;
    // Whether the tiles load with pauses between them, to keep the lobby smooth. They do until the player first opens a game's page.
    bool PreferAsyncLoading() const { return preferAsyncLoading; }

private:
    void PlaceLeadingTiles();
    bool KeepTile(const Ptr<GameLauncherVO>& row, const Ptr<TournamentListing>& tournament) const;
    void InstantiateAndPopulateTile(const Ptr<GameLauncherVO>& row, bool startLoading);
    Routine PopulateTilesAsync();
    void RemoveTiles();

    Dictionary<CasinoGamesEnum, Ref<GenericGameTileLoaderView>> loaders;
    bool preferAsyncLoading = true;
    float place = 0; // where the row was scrolled to when the player left for a game

    Ptr<Template> highRollerBattleTileTemplate, loyaltyRewardsTileTemplate, blackjackLoyaltyTileTemplate, blackjackTileTemplate;
    Ptr<Template> invitationalTileTemplate, tileLoaderTemplate;

    OPTIONAL(invitationalTileTemplate)
    FIELDS(GamesListView, BaseGamesListView, highRollerBattleTileTemplate, loyaltyRewardsTileTemplate, blackjackLoyaltyTileTemplate,
           blackjackTileTemplate, invitationalTileTemplate, tileLoaderTemplate)
};

}
