// Gives every player a strip with all games of the launcher table.
#include "game/lobby/games/LobbyGames.backend.h"

#include "backend/players/Account.h"
#include "game/lobby/games/LobbyGamesConfigTO.h"

namespace Com::Velquor::Server {

namespace {

using namespace Corvane::Backend;

// What the strip needs of a launcher row.
struct ListedGame {
    std::string CasinoGame, Label;
    int DisplayOrder = 0, UnlockLevel = 0;
    bool HalfSized = false;

    FIELDS(ListedGame, void, CasinoGame, Label, DisplayOrder, UnlockLevel, HalfSized)
};

const PlayerPayloadHook lobbyGames([](Call& call, Corvane::FetchPlayerServiceResponse& payload) {
    const int level = Account(call).Stats().Level;
    const auto isLocked = [&](const Ptr<ListedGame>& game) { return level < game->UnlockLevel; };
    // Locked games go last, where they part no pair of half tiles.
    auto games = call.Config().Rows<ListedGame>("GamesLauncher").Values();
    games.Sort(
        [&](const auto& a, const auto& b) { return std::pair(isLocked(a), a->DisplayOrder) < std::pair(isLocked(b), b->DisplayOrder); });

    LobbyGamesConfigTO config;
    for (const Ptr<ListedGame>& game : games) {
        config.GameTiles.Add(Create<LobbyTileInfoTO>(LobbyTileInfoTO{
            .GameName = game->CasinoGame, .Order = game->DisplayOrder, .HalfSized = game->HalfSized, .Label = game->Label}));
        if (isLocked(game)) config.LobbyExcludedGames.Add(game->CasinoGame);
    }
    config.HRRExcludedGames = config.LobbyExcludedGames;
    payload.Shares.Add(LobbyGamesShare{Create<LobbyGamesConfigTO>(config)});
});

}

List<std::string> OpenGames(Call& call) {
    const int level = Account(call).Stats().Level;
    auto games =
        call.Config().Rows<ListedGame>("GamesLauncher").Values().Where([&](const auto& game) { return game->UnlockLevel <= level; });
    games.Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });
    return games.Select([](const Ptr<ListedGame>& game) { return game->CasinoGame; });
}

}
